/*
 * Compares how fast the location pages work with 5,000 locations and with 100: the list, a search
 * in it, a site's page, the map's pins and moves of the map. Each measurement replaces the stored
 * locations, resets the location store and mounts the pages one after another, waiting for each to
 * come to rest before it is removed. The server never answers, so what is shown comes from the
 * device. Both sizes take turns under a slowed CPU, and the ratios of their medians are reported.
 */
import type { Map as LeafletMap } from "leaflet";
import { createElement } from "react";
import { flushSync } from "react-dom";
import { createRoot } from "react-dom/client";
import { test, vi } from "vitest";
import { cdp } from "vitest/browser";
import { AppCore_waitForIdle } from "../src/app-core/ui/waits.ts";
import { LocationStore } from "../src/domain/locations/location-store.ts";
import { Loca_getLocations } from "../src/domain/locations/own-locations.ts";
import { LocationApp } from "../src/pages/locations/location-app.tsx";
import { Loca_LocationMap } from "../src/pages/locations/map/location-map.tsx";
import { IDB_locationsDelete, IDB_locationsWrite } from "../src/storage/legacy-db/repositories.ts";
import { store } from "../src/storage/legacy-state/state-store.ts";
import type { Location } from "../src/storage/rows/location.ts";
import { acme, ann, openDatabases, setSignIn } from "../test/signed-in-device.ts";
import { median, reportRatio, timed } from "./measure.ts";

const rounds = 5;

/** Spread over a country, each in one of a hundred towns. */
const location = (id: number): Location => ({
  ...{
    id,
    locationId: id,
    name: `Shop ${String(id).padStart(4, "0")}`,
    address1: `${id} High Street`,
    address2: "",
  },
  ...{ city: `Town ${id % 100}`, postCode: `AB${id}` },
  ...{ xCoord: 50 + ((id * 37) % 1000) / 200, yCoord: -4 + ((id * 91) % 1000) / 200 },
});

async function fill(count: number): Promise<void> {
  // Removes ids 1 to 5,000 whatever the last count was, as a round with 100 follows one with
  // 5,000.
  await IDB_locationsDelete(Array.from({ length: 5000 }, (_, id) => id + 1));
  const data = Array.from({ length: count }, (_, id) => location(id + 1));
  await IDB_locationsWrite(data);
  store.dispatch({ type: "RECEIVE_LOCATIONS", data }); // read when the app starts
  // The store must forget the earlier locations before the page below reads the new ones.
  LocationStore.reset();
  await open("/location", {}, (place) => !!place.querySelector("li .title")); // lets the storage come to rest
}

/** Milliseconds from the first drawing until the page is there, and those that `then` takes on the page at rest. */
async function open(
  pattern: string,
  params: Record<string, string>,
  isThere: (place: HTMLElement) => boolean,
  then?: (place: HTMLElement) => Promise<unknown>,
) {
  const place = document.body.appendChild(document.createElement("div"));
  place.style.cssText = "position: fixed; inset: 0";
  const root = createRoot(place);
  const opening = await timed(async () => {
    // Rendered synchronously, so that the first drawing is inside the measured time and the
    // polling starts with a page that exists.
    flushSync(() => root.render(createElement(LocationApp, { route: { pattern }, params })));
    await shown(() => isThere(place));
  });
  await AppCore_waitForIdle(); // then the page reads the locations again
  await Loca_getLocations(); // answered after the page's own reading
  // Waits once more, for the drawing that the second reading may cause. Only then is the follow-up
  // action timed, so that it does not compete with this work.
  await AppCore_waitForIdle();
  const after = then ? await timed(() => then(place)) : 0;
  root.unmount();
  place.remove();
  return { opening, after };
}

/**
 * The main part is there and no Pulse is left in it.
 */
const isDrawn = (place: HTMLElement) =>
  !!place.querySelector("main") && !place.querySelector(".AppCore__ui__Pulse");

/**
 * Looks once a frame and gives up after 20 seconds, so that a page which never appears fails with
 * the condition in the message instead of hanging.
 */
async function shown(isThere: () => boolean): Promise<void> {
  const end = Date.now() + 20_000;
  while (!isThere()) {
    if (Date.now() > end) throw new Error(`Never shown: ${isThere}`);
    await new Promise(requestAnimationFrame);
  }
}

async function typeLetter(place: HTMLElement): Promise<void> {
  const input = place.querySelector("input")!;
  // React keeps track of the value through a property on the input itself and ignores an input
  // event if the value seems unchanged. The setter of the prototype goes round that, so the event
  // counts as typing.
  Object.getOwnPropertyDescriptor(HTMLInputElement.prototype, "value")!.set!.call(input, "shop 0077");
  input.dispatchEvent(new Event("input", { bubbles: true }));
  // Location 77 exists among 100 as well as among 5,000, so both sizes wait for the same first
  // row.
  await shown(() => place.querySelector("li .title")?.textContent === "Shop 0077");
}

/** Moves the map at once, without the time that its glide takes. */
async function moveMap(): Promise<number> {
  const place = document.body.appendChild(document.createElement("div"));
  place.style.cssText = "position: fixed; inset: 0; display: flex";
  const root = createRoot(place);
  let map: LeafletMap | undefined;
  const ownLocations = LocationStore.get().locations;
  const props = {
    ...{ ownLocations, ownLocationIds: new Set<number>(), selectedLocation: null },
    ...{ onMarkerClick: () => {}, dismissLocation: () => {} },
    // The map component hands its Leaflet map to this function, which is the way to get hold of it
    // here.
    search: async (moved: any) => {
      map = moved;
    },
  };
  flushSync(() => root.render(createElement(Loca_LocationMap, props)));
  await shown(() => !!place.querySelector(".leaflet-marker-icon"));
  // Zooming in makes the component search, and that delivers the map.
  place.querySelector<HTMLElement>(".leaflet-control-zoom-in")!.click();
  await shown(() => !!map);
  const time = await timed(async () => {
    // Two moves to one side and two back: the sum is 0, so the map ends where it began. Without
    // animation each move is done when panBy returns.
    for (const x of [150, 150, -150, -150]) {
      map!.panBy([x, 0], { animate: false });
      // Forces the layout after each move; otherwise the browser could put the four together into
      // one.
      void place.offsetHeight;
    }
  });
  root.unmount();
  place.remove();
  return time;
}

async function measure(count: number) {
  await fill(count);
  // Filling has opened the list once and so loaded the store again.
  LocationStore.reset(); // as after a restart
  const isListed = (place: HTMLElement) => !!place.querySelector("li .title");
  const list = await open("/location", {}, isListed, typeLetter);
  // Clears what typeLetter has searched for, so that it does not narrow down the pages that
  // follow.
  LocationStore.change({ searchText: "" });
  const site = await open("/location/:id/timeline", { id: "77" }, isDrawn);
  const map = await open("/location/map", {}, (place) => !!place.querySelector(".leaflet-marker-icon"));
  // The map is moved only now, when the other pages have been removed.
  return {
    "first rows": list.opening,
    "a letter": list.after,
    "a site's page": site.opening,
    "first pins": map.opening,
    "a move of the map": await moveMap(),
  };
}

test("locations show about as fast among 5,000 as among 100", async () => {
  vi.spyOn(console, "log").mockImplementation(() => {});
  vi.spyOn(XMLHttpRequest.prototype, "send").mockImplementation(() => {}); // the server never answers
  await openDatabases();
  setSignIn({ status: "complete" }, { accessToken: "token", customer: acme, user: ann });
  // Read once before the CPU is slowed, so that the first round does not bear the cost of the
  // first call.
  await Loca_getLocations();
  const session = cdp() as any;
  await session.send("Emulation.setCPUThrottlingRate", { rate: 4 });
  const few: Awaited<ReturnType<typeof measure>>[] = [];
  const many: typeof few = [];
  for (let round = 0; round < rounds; round++) {
    few.push(await measure(100));
    many.push(await measure(5000));
  }
  await session.send("Emulation.setCPUThrottlingRate", { rate: 1 });
  vi.restoreAllMocks();
  // Logs the medians of all the measurements before the first ratio is reported below.
  const ratios = (Object.keys(few[0]!) as (keyof (typeof few)[0])[]).map((name) => {
    const times = [few, many].map((runs) => median(runs.map((run) => run[name])));
    console.log(name, "medians in ms", times);
    return [name, times[1]! / times[0]!] as const;
  });
  for (const [name, ratio] of ratios)
    reportRatio(`${name} with 5,000 locations`, ratio, name === "first pins" ? 5 : 3);
});
