/*
 * Runs the real map component in a browser, with a signed-in user, local databases and a fake
 * server call. It checks when a search is sent, which pins follow from it, and that nothing is
 * searched once the map is gone. Zooming by the map's own buttons drives the component as a person
 * would. The last table checks the choice of the first view without a map.
 */
import { beforeAll, expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { acme, ann, openDatabases, setSignIn } from "../../../../test/signed-in-device.ts";
import { Loca_withDistance } from "../../../domain/locations/with-distance.ts";
import type { Location } from "../../../storage/rows/location.ts";
import { firstView } from "./first-view.ts";
import { Loca_LocationMap } from "./location-map.tsx";
import { Loca_searchMapBounds } from "./search-bounds.ts";
import "../../../css/icons.css";
import "./location-map.css";

const place = (id: number, name: string, xCoord: number, yCoord: number): Location => ({
  ...{ id, locationId: id, name, xCoord, yCoord },
  ...{ address1: "1 Quay", address2: "", city: "Town", postCode: "AB1" },
});
// On a map of 400 pixels they show together at zoom 9.
const own = [place(1, "<b>West</b>", 51.5, -0.3), place(2, "East", 51.5, 0.3), place(3, "Unknown", 0, 0)];
/**
 * Belongs to nobody's own list here, so its pin can only come from a search.
 */
const found = place(8, "Middle", 51.5, 0);

beforeAll(openDatabases);

/**
 * Privileges are the one thing that differs between the tests. The fake `send` notes each request
 * and answers with Middle and West but not East, so a missing East shows that found locations have
 * replaced the own ones.
 */
async function open(privileges: string[]) {
  const user: any = { ...ann, privs: { app: privileges } };
  setSignIn({ status: "complete" }, { accessToken: "token", customer: acme, user });
  const requests: any[] = [];
  const send: any = async (_: string, body: unknown) => {
    requests.push(body);
    return { locations: [found, own[0]] };
  };
  const onMarkerClick = vi.fn();
  // Wraps the real search so that its calls can be counted even when it sends nothing.
  const search = vi.fn<typeof Loca_searchMapBounds>((map) => Loca_searchMapBounds(map, { send }));
  // The size fixes the first zoom. With 48 pixels of padding on both sides 304 are left; the 0.6
  // degrees between West and East take about 218 at zoom 9 and 437 at zoom 10, so the map begins
  // at 9.
  const { unmount } = await render(
    <div style={{ display: "flex", width: 400, height: 400 }}>
      <Loca_LocationMap
        ownLocations={own.map(Loca_withDistance(null, null))}
        ownLocationIds={new Set([1, 2, 3])}
        selectedLocation={null}
        onMarkerClick={onMarkerClick}
        dismissLocation={() => {}}
        search={search}
      />
    </div>,
  );
  return { requests, search, onMarkerClick, unmount };
}

/**
 * Reads titles, so a name with tags in it has to come out as plain text. Clusters have another
 * class and are not counted.
 */
const pins = () => [...document.querySelectorAll<HTMLElement>(".pin")].map(({ title }) => title).sort();
const zoom = (name: string) => page.getByRole("button", { name }).click();

test("the map asks for everybody's locations from zoom 10 on, once for each move", async () => {
  const { requests, onMarkerClick } = await open(["manageLocations"]);
  expect(pins()).toEqual(["<b>West</b>", "East"]);

  // From 9 to 10, the lowest zoom that is searched.
  await zoom("Zoom in");
  await expect.poll(pins).toEqual(["<b>West</b>", "Middle"]);
  expect(requests).toEqual([
    { lat: expect.closeTo(51.5, 2), lng: expect.closeTo(0, 2), radius: expect.any(Number) },
  ]);
  // At zoom 10 and this latitude a pixel is about 95 metres, so 200 pixels are 19 km, and the
  // diagonal is 19 times the root of 2.
  expect(requests[0].radius / 1000).toBeCloseTo(26.9, 0); // from the middle to a corner

  // Leads through the pin's key handler instead of a click.
  (document.querySelector('[title="Middle"]') as HTMLElement).focus();
  await userEvent.keyboard("{Enter}");
  expect(onMarkerClick).toHaveBeenCalledWith(
    expect.objectContaining({ id: 8, address: "1 Quay, AB1, Town" }),
  );

  // Back at zoom 9 the search empties the results without a request, and the own locations return.
  const asked = requests.length;
  await zoom("Zoom out");
  await expect.poll(pins).toEqual(["<b>West</b>", "East"]);
  expect(requests.length).toBe(asked);
});

test("who does not manage locations sees their own, and asks for none", async () => {
  const { requests, search } = await open([]);
  await zoom("Zoom in");
  // The search is called but ends at the privilege check; waiting for the call makes the empty
  // list of requests mean something.
  await expect.poll(() => search.mock.calls.length).toBe(1);
  expect(requests).toEqual([]);
  expect(pins()).toEqual(["<b>West</b>", "East"]);
});

test("a map that was left asks for nothing more", async () => {
  const { unmount, search } = await open(["manageLocations"]);
  // Leaflet reports the end of a resize after a timeout. Holding the timers lets the map be
  // removed while that report is still due; running them afterwards shows that it no longer
  // arrives.
  vi.useFakeTimers({ toFake: ["setTimeout"] });
  (document.querySelector(".Loca_LocationMap") as HTMLElement).style.flex = "0 0 200px";
  dispatchEvent(new Event("resize"));
  // Two frames give Leaflet time to handle the resize before the map goes.
  await new Promise((resolve) => requestAnimationFrame(() => requestAnimationFrame(resolve)));
  await unmount();
  vi.runAllTimers();
  vi.useRealTimers();
  expect(search).not.toHaveBeenCalled();
});

// The rows cover a latitude of 0 as a real position, a lone location without coordinates, one
// usable location out of two, and two out of three.
test.each([
  ["where the device is", 0, 12, own, { center: [0, 12], zoom: 17 }],
  ["the whole world", null, null, [own[2]!], { center: [0, 0], zoom: 2 }],
  ["the only location", null, null, own.slice(1), { center: [51.5, 0.3], zoom: 17 }],
  [
    ...(["all locations", null, null, own] as const),
    {
      bounds: [
        [51.5, -0.3],
        [51.5, 0.3],
      ],
    },
  ],
])("the map begins with %s", (_, lat, lon, locations, view) => {
  expect(firstView(lat, lon, locations)).toEqual(view);
});
