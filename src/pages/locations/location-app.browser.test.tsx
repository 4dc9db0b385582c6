/*
 * Checks in a browser how the location pages and the creation of locations behave when something
 * fails or comes late: a full device, a half-written note, a busy device, a server that gives no
 * answer. The pages run against the device's databases, which are opened once and given one
 * location, while the stores and the address are set anew before each test. Nothing here empties
 * the databases in between, so a note or fact that a test leaves there is still there for the next
 * ones. Creation gets its server as a function, which the tests replace.
 */
import { beforeAll, beforeEach, expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { cleanup, render } from "vitest-browser-react";
import { confirm } from "../../../test/confirm.tsx";
import { putAway } from "../../../test/put-away.ts";
import { openDatabases } from "../../../test/signed-in-device.ts";
import { RootContext } from "../../app-core/base-component.tsx";
import { dataSubscribe, dataUnsubscribe } from "../../base/store/data-store.ts";
import { DS_getData } from "../../base/store/get-data.ts";
import { locationCreator } from "../../domain/locations/create-location.ts";
import { Loca_dispatch, LocationStore } from "../../domain/locations/location-store.ts";
import { Loca_getLocations } from "../../domain/locations/own-locations.ts";
import { SD_fetchLocationSmartData, SD_fetchSmartData } from "../../domain/smart-data/fetch-smart-data.ts";
import { SD_addLocalItem } from "../../domain/smart-data/local-changes.ts";
import { SmartDataStore } from "../../domain/smart-data/smart-data-store.ts";
import { hashHistory } from "../../router/history.ts";
import {
  IDB_locationsWrite,
  IDB_locationTimelineEventsRead,
  IDB_smartDatasReadAll,
} from "../../storage/legacy-db/repositories.ts";
import { store } from "../../storage/legacy-state/state-store.ts";
import { DB_lookup } from "../../storage/main-db/lookup.ts";
import { Loca_AddLocation } from "./add-location.tsx";
import { LocationApp } from "./location-app.tsx";

const shop = {
  ...{ id: 12, locationId: 12, name: "Shop", address1: "1 Quay", address2: "", city: "Town" },
  ...{ postCode: "AB1", xCoord: 1, yCoord: 1 },
};

beforeAll(async () => {
  await openDatabases();
  await IDB_locationsWrite([shop]);
});
// The replace makes the list the entry beneath, and the push puts the page of notes on top of it.
// Tests hand the route to the page themselves, so the address stays /location/addnote whichever
// page they open, and a change to /location shows that the page has led there.
beforeEach(() => {
  LocationStore.reset();
  SmartDataStore.reset();
  hashHistory.replace("/location");
  hashHistory.push("/location/addnote");
});

const open = (pattern: string) => render(<LocationApp route={{ pattern }} params={{ id: "12" }} />);

// After the reset no location is selected. The page therefore waits until the device has been
// read, and then goes to the list.
test("a page about a location gives way to the list when there is none", async () => {
  await open("/location/addnote");
  await expect.poll(() => hashHistory.current()).toBe("/location");
});

/**
 * The pages of notes and facts take their location from the selection in the store and not from
 * the address, so it has to be selected before they are rendered.
 */
async function openForShop(pattern: string) {
  await Loca_getLocations();
  Loca_dispatch("SELECT_LOCATION", 12);
  await open(pattern);
}

test("a note that the device cannot keep stays on its page", async () => {
  await openForShop("/location/addnote");
  await userEvent.type(page.getByRole("textbox"), "Lights are out");
  // Replaced on the prototype, so every put of the page fails from here on, whichever table it is
  // for, until the mock is restored.
  const put = vi.spyOn(IDBObjectStore.prototype, "put").mockImplementation(() => {
    throw new DOMException("no room", "QuotaExceededError");
  });
  await page.getByRole("button", { name: "Confirm" }).click();
  await expect.poll(() => DS_getData().snackbarMessages).toContain("Saving failed. Please try again.");
  await expect.element(page.getByRole("textbox")).toHaveValue("Lights are out");
  put.mockRestore();

  await page.getByRole("button", { name: "Confirm" }).click();
  // One event and not two: the failed try has left nothing behind.
  await expect.poll(async () => (await IDB_locationTimelineEventsRead(12))?.events.length).toBe(1);
  await expect.poll(() => hashHistory.current()).toBe("/location");
});

test.each([
  ["the page of notes leads back to", "/location/addnote", 5],
  ["the page of facts leads back to", "/location/editinfo", 5],
  ["the location's own page leads away from", "/location/:id/timeline", undefined],
])("the arrow of %s the planned visit for which somebody came", async (_, pattern, reportEvent) => {
  // Has to come after the reset of the stores, which would otherwise take the planned visit away
  // again.
  LocationStore.change({ reportEvent: 5 });
  await openForShop(pattern);
  await page.getByRole("button", { name: "Back" }).first().click();
  await expect.poll(() => hashHistory.current()).toBe("/location");
  expect(LocationStore.get().reportEvent).toBe(reportEvent);
});

test("the arrow of the page asks before a half-written note is lost", async () => {
  await openForShop("/location/addnote");
  await userEvent.type(page.getByRole("textbox"), "Lights are");
  await page.getByRole("button", { name: "Back" }).first().click();
  await confirm("Keep editing");
  await expect.element(page.getByRole("textbox")).toHaveValue("Lights are");
  expect(hashHistory.current()).toBe("/location/addnote");
});

test("a half-written note about a location outlives the end of the app, until people leave it", async () => {
  const text = page.getByRole("textbox");
  // Looks the text up anew at each poll. Begun notes are kept by the id of their location.
  const begun = async () => (await DB_lookup("begunNotes").get())?.[12];
  await openForShop("/location/addnote");
  await text.fill("Gate is op");
  putAway();
  await expect.poll(begun).toBe("Gate is op");
  await cleanup();
  await openForShop("/location/addnote");
  await expect.element(text).toHaveValue("Gate is op");
  // The address has to change before the page goes. The first cleanup took the page away while the
  // address still named it, and the text was kept; this one comes after people have left, and the
  // text is dropped.
  hashHistory.replace("/location");
  await cleanup();
  await expect.poll(begun).toBeUndefined();
});

test("what people know about a location is added, changed and deleted", async () => {
  // Whether this fetch succeeds does not matter here, so a rejection is swallowed.
  await SD_fetchLocationSmartData(12).catch(() => {});
  await openForShop("/location/editinfo");
  await page.getByRole("button", { name: "Add" }).click();
  await userEvent.type(page.getByLabelText("Title"), "Owner");
  await page.getByRole("button", { name: "Save" }).click(); // does nothing without a description
  await userEvent.type(page.getByLabelText("Description"), "Maria");
  await page.getByRole("button", { name: "Save" }).click();
  await page.getByRole("button", { name: /^Owner\s*Maria$/ }).click();
  // Typing goes on after the text that is there: "Maria" becomes "Maria Jensen".
  await userEvent.type(page.getByLabelText("Description"), " Jensen");
  await page.getByRole("button", { name: "Save" }).click();
  await page.getByRole("button", { name: /^Owner\s*Maria Jensen$/ }).click();
  // The whole table is compared. One row means that the save without a description stored nothing
  // and that the change replaced the first text. It also means that no earlier test may leave a
  // fact behind.
  expect(await IDB_smartDatasReadAll()).toEqual([
    expect.objectContaining({ key: "Owner", value: "Maria Jensen", source: "user", type: "text" }),
  ]);
  await page.getByRole("button", { name: "delete" }).click();
  await confirm("Yes, delete");
  await expect.poll(IDB_smartDatasReadAll).toEqual([]);
});

/** The device is busy for as long as the test says so, and pages wait for it. */
function keepBusy() {
  const waiting: IdleRequestCallback[] = [];
  // The new length that push returns serves as the handle, which has to be a number.
  const idle = vi.spyOn(globalThis, "requestIdleCallback").mockImplementation((goOn) => waiting.push(goOn));
  return () => {
    // Restored before the loop: what the waiting callbacks request in turn then goes to the
    // browser, and not into the list that is being walked.
    idle.mockRestore();
    for (const goOn of waiting) goOn({ didTimeout: false, timeRemaining: () => 50 });
  };
}

test("what is known about a location shows also when somebody is quick to edit it", async () => {
  const fact = { key: "Owner", value: "Maria", type: "text", source: "user", date: new Date() };
  await SD_addLocalItem([{ target: "locations", id: 12 }], fact);
  await Loca_getLocations();
  // The locations are read by now, so the page has something to show and waits for an idle moment.
  // The switch to the other page falls into that wait: the first page's reading then stops, and
  // the page of facts has to fetch them itself.
  const end = keepBusy();
  const { rerender } = await open("/location/:id/timeline");
  await rerender(<LocationApp route={{ pattern: "/location/editinfo" }} params={{}} />);
  end();
  await expect.element(page.getByRole("button", { name: /^Owner\s*Maria$/ })).toBeVisible();
});

test("the page of a machine that somebody opens soon after a location's keeps its facts", async () => {
  await Loca_getLocations();
  const end = keepBusy();
  const { unmount } = await open("/location/:id/timeline");
  await unmount();
  const machine = [{ spec: [{ target: "units", id: 3 }] }];
  await SD_fetchSmartData(machine);
  // Counted before the wait ends. A higher count proves that the page that was left has gone on
  // and read its locations; without it, the last check could pass before the late code had run at
  // all.
  const { changes } = LocationStore;
  end();
  await expect.poll(() => LocationStore.changes).toBeGreaterThan(changes);
  expect(SmartDataStore.get().details).toEqual(machine);
});

test("a location that could not be created keeps its form, and is created once with the next try", async () => {
  const focusLists = [{ id: 4, name: "North" } as any];
  const address = { name: "Kiosk", street: "2 Quay", city: "Town", postcode: "AB1", state: "North" };
  // The first call fails, and later ones give the id 31, which is then in the address.
  const create = vi.fn(async () => 31).mockRejectedValueOnce(new Error("no answer"));
  const operations: any = { getBus: () => null };
  const given = {
    findAddress: async () => false,
    sync: async () => Promise.reject(new Error("late")),
    sleep: async () => {},
  };
  const context = { data: DS_getData(), dataSubscribe, dataUnsubscribe, operations };
  await render(
    <RootContext value={context}>
      <Loca_AddLocation {...{ address, focusLists, create }} {...given} />
    </RootContext>,
  );
  await expect.element(page.getByText("Could not retrieve your address", { exact: false })).toBeVisible();
  await page.getByRole("button", { name: "Add Location" }).click();
  await expect.element(page.getByRole("alert")).toHaveTextContent("Please try again");
  await page.getByRole("button", { name: "Add Location" }).click();
  await expect.poll(() => hashHistory.current()).toBe("/location/31/timeline"); // also after a failed sync
  expect(create).toHaveBeenLastCalledWith(address, 4);
});

test("a location whose address was not found stands where the device is", async () => {
  // The latitude is expected as xCoord and the longitude as yCoord, 51.5 and -0.12. The reset
  // before each test does not touch this position.
  store.dispatch({ type: "common_COORDINATES_SET", lat: 51.5, lon: -0.12 });
  const send = vi.fn(
    async (method: string): Promise<any> =>
      method === "locations.getAll" ? { countries: [] } : { location: { id: 13 } },
  );
  const address = { name: "Kiosk", street: "2 Quay", city: "Town", postcode: "AB1", state: "Kent" };
  await locationCreator({ send })(address, 4);
  const location = expect.objectContaining({ name: "Kiosk", xCoord: 51.5, yCoord: -0.12 });
  expect(send).toHaveBeenLastCalledWith("locations.addWithFocusLists", { location, focusLists: [4] });
});

test("a location that the server has created without an answer is not created again", async () => {
  const locations: any[] = [];
  const send = async (method: string, { location }: any): Promise<any> => {
    if (method === "locations.getAll") return { countries: [] };
    if (method === "locations.search") return { locations };
    // The location is stored before the error is thrown, as when an answer gets lost on its way.
    // The second try can find it by the search, so it gives 14 and the list still has one entry.
    locations.push({ ...location, id: 14 });
    throw new Error("The request got no answer");
  };
  const create = locationCreator({ send });
  const address = { name: "Kiosk", street: "2 Quay", city: "Town", postcode: "AB1", state: "Kent" };
  await expect(create(address, 4)).rejects.toThrow("no answer");
  expect(await create(address, 4)).toBe(14);
  expect(locations).toHaveLength(1);
});
