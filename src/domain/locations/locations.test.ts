/*
 * Checks the location store and the functions around it by dispatching actions or calling them,
 * then reading LocationStore or what they return. Storage, geocoding, shell and window are
 * replaced by functions passed in as options. LocationStore is shared by all tests here and set
 * back before each; inside a test the steps build on one another, so their order matters.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { createLegacyEntityStore } from "../../storage/legacy-state/state-store.ts";
import { Loca_setTimeline } from "./current-timeline.ts";
import { Loca_getLocalAddress } from "./local-address.ts";
import { Loca_compareByWorthThenName, Loca_matchesSearch } from "./location-order.ts";
import { Loca_dispatch, LocationStore } from "./location-store.ts";
import { Loca_openNavigation } from "./open-navigation.ts";
import { Loca_withDistances } from "./with-distance.ts";

/**
 * The spread of own comes last, so a test can replace the coordinates of 0 or add a worth.
 */
const place = (id: number, name: string, own = {}) => ({
  ...{
    id,
    locationId: id,
    name,
    address1: `${id} High Street`,
    address2: "",
    city: "Northtown",
    postCode: "",
  },
  ...{ xCoord: 0, yCoord: 0, ...own },
});

beforeEach(() => LocationStore.reset());

test("pages hear of what they show, and find the rest when they do", () => {
  const onChange = vi.fn();
  LocationStore.addChangeListener(onChange);
  Loca_dispatch("SET_LOCATIONS", Loca_withDistances([place(1, "Shop")], null, null));
  Loca_dispatch("SELECT_LOCATION", 1);
  Loca_dispatch("SET_DIALOG_EVENTS", [{ id: "planned" } as any]);
  // The one call comes from SET_LOCATIONS; the other two actions are on the store's quiet list, so
  // they change it without telling listeners.
  expect(onChange).toHaveBeenCalledTimes(1);
  expect(LocationStore.get().selectedLocation).toMatchObject({ mapAddress: "Shop,1 High Street,Northtown" });

  Loca_dispatch("SELECT_LOCATION", 2); // somebody else's
  // Id 2 is not in the list, so the earlier selection is cleared, not kept.
  expect(LocationStore.get().selectedLocation).toBeUndefined();
  Loca_dispatch("SET_DIALOG_OPEN", false);
  expect(LocationStore.get().dialogEvents).toEqual([]);
  LocationStore.removeChangeListener(onChange);
});

test("the nearest come first once the position is known; else what is worth more, and then by name", () => {
  const places = [
    place(1, "B", { yCoord: 9 }),
    place(2, "A", { yCoord: 1, worth: 3 }),
    place(3, "C", { worth: 5 }),
  ];
  const ids = (list: { id: number }[]) => list.map(({ id }) => id);
  // Places 2 and 3 both lie half a degree of longitude away and place 1 lies 8.5 degrees away; the
  // higher worth of 3 does not bring it ahead of 2.
  expect(ids(Loca_withDistances(places, 0.001, 0.5))).toEqual([2, 3, 1]);
  // A latitude of 0 counts as an unknown position here, and the list comes back in the order
  // given.
  expect(ids(Loca_withDistances(places, 0, 0.5))).toEqual([1, 2, 3]);
  expect(ids(places.slice(1).sort(Loca_compareByWorthThenName))).toEqual([3, 2]);
  // Place 1 has no worth, so the names decide: A before B.
  expect(ids(places.slice(0, 2).sort(Loca_compareByWorthThenName))).toEqual([2, 1]);
  const found = Loca_withDistances(places, null, null).filter((one) => Loca_matchesSearch("2 HIGH", one));
  expect(ids(found)).toEqual([2]);
  // The first text needs the accent and case ignored, the second needs its closing space trimmed.
  for (const text of ["cafe m", "MERIDIAN "])
    expect(Loca_matchesSearch(text, { name: "Café Meridian", address: "" })).toBe(true);
});

test("the timeline that was asked for last is shown, and stays while it is read again", async () => {
  let answerFirst = (_: any) => {};
  // The read starts before the first await inside, so answerFirst is already the real resolver
  // when this line ends.
  const first = Loca_setTimeline(1, { read: () => new Promise((resolve) => (answerFirst = resolve)) });
  // About 17 minutes ahead of now; withAge caps a future date at the present, hence "a few seconds
  // ago" below.
  const later = { type: "text", id: "a", date: new Date(Date.now() + 1e6).toISOString() };
  await Loca_setTimeline(2, { read: async () => ({ id: 2, events: [later] }) });
  // The question about location 1 is answered last but was asked first, so its empty timeline must
  // not replace that of location 2.
  answerFirst(undefined);
  await first;
  const shown = { location: 2, status: "success", events: [{ ...later, timeAgo: "a few seconds ago" }] };
  expect(LocationStore.get().timeline).toEqual(shown);

  const again = Loca_setTimeline(2, { read: () => Promise.reject(new Error("gone")) });
  // Looked at before awaiting: a second read of the same location dispatches no loading state.
  expect(LocationStore.get().timeline).toEqual(shown);
  await again;
  // A failed read does empty the list, but the location stays named.
  expect(LocationStore.get().timeline).toEqual({ location: 2, status: "failure", events: [] });
});

test("the form of a new location begins with the address of where the device is", async () => {
  const state = createLegacyEntityStore(() => (next) => next);
  const locations = [{ street: "1 Quay", postalCode: "AB1", adminArea5: "Town", adminArea3: "State" }];
  const fetchJson = vi.fn(async () => ({ results: [{ locations }] }));
  const look = (own = {}) => Loca_getLocalAddress({ fetchJson, geocodingUrl: "http://maps", ...own });
  expect(await look()).toBe(false);
  expect(fetchJson).not.toHaveBeenCalled(); // nobody knows where the device is

  state.dispatch({ type: "common_COORDINATES_SET", lat: 51.5, lon: -0.12 });
  expect(await look()).toBe(true);
  expect(LocationStore.get().address).toEqual({
    ...{ name: "", street: "1 Quay", city: "Town", postcode: "AB1", state: "State" },
    ...{ xCoord: 51.5, yCoord: -0.12 },
  });

  state.dispatch({ type: "common_COORDINATES_SET", lat: 48.9, lon: 2.35 });
  // This request never settles, so the wait of 0 milliseconds is what ends it.
  fetchJson.mockImplementationOnce(() => new Promise(() => {}));
  expect(await look({ longestWait: 0, report: vi.fn() })).toBe(false);
  // Without a found address the old street stays, while the coordinates already follow the device.
  expect(LocationStore.get().address).toMatchObject({ street: "1 Quay", xCoord: 48.9, yCoord: 2.35 });
});

test("a device leads to a place itself; elsewhere a map opens", () => {
  const openWindow = vi.fn();
  const mapSearchUrl = "http://maps/search";
  Loca_openNavigation("Shop & Co,1 Quay", { shell: undefined, openWindow, mapSearchUrl });
  // The address is encoded as one query value, so its "&" cannot begin another parameter.
  expect(openWindow).toHaveBeenCalledWith("http://maps/search?z=12&t=m&q=loc%3AShop+%26+Co%2C1+Quay");
  const navigate = vi.fn(async () => {});
  Loca_openNavigation("51.5,-0.12", { shell: { navigate } as any, openWindow });
  expect(navigate).toHaveBeenCalledWith("51.5,-0.12");
  // Still the one call from the first half: with a shell, no window opens.
  expect(openWindow).toHaveBeenCalledTimes(1);
});
