/*
 * Feeds hand-made legacy states to the memoized selectors and compares what they derive. The
 * states come from the real reducer, so whatever a test leaves out has its initial value.
 */
import { expect, test } from "vitest";
import {
  type LegacyEntities,
  type LegacyState,
  legacyRootReducer,
} from "../../storage/legacy-state/state.ts";
import { selectCoordinates } from "../../storage/legacy-state/state-store.ts";
import {
  getProcessedCalendarEvents,
  getProcessedFocusLists,
  getProcessedLocations,
} from "./processed-selectors.ts";

const state = (entities: Partial<Record<keyof LegacyEntities, any[]>>): LegacyState => {
  const initial = legacyRootReducer(undefined, { type: "common_CLEAR_DATA" });
  return { ...initial, entities: { ...initial.entities, ...entities } };
};

test("calendar events know of their reports", () => {
  const events = [{ id: "a", onlineId: 1 }, { id: "b" }, { id: 3 }, { id: 4 }];
  // Event "a" is named by its onlineId and 3 by a nested id. The two reports without an event must
  // not match events that lack an onlineId.
  const reports = [{ event: 1 }, { event: { id: 3 } }, {}, { event: null }];
  const processed = getProcessedCalendarEvents({
    ...state({ calendarEvents: events, reports }),
    activity: { reportEvent: { id: "b" } as any },
  });
  expect(processed.map(({ hasLocalReport, hasOpenReport }) => [hasLocalReport, hasOpenReport])).toEqual([
    [true, false],
    [false, true],
    [true, false],
    [false, false],
  ]);
});

test("focus lists hold the reports dated inside their range, each once", () => {
  const range = { startDate: "2020-01-01T00:00:00Z", endDate: "2020-02-01T00:00:00Z" };
  const focusLists = [{ id: 1, range, locations: [{ id: 7, reports: [{ id: 100 }, { id: 101 }] }] }];
  // Report 2 is the server's 100 and must not appear twice, 3 has a date in place of a startDate,
  // 4 lies exactly on the start, which is outside, and 5 belongs to another location.
  const reports = [
    { reportId: 1, location: 7, startDate: "2020-01-02T00:00:00Z", uploaded: false },
    { reportId: 2, location: 7, startDate: "2020-01-02T00:00:00Z", uploaded: true, onlineId: 100 },
    { reportId: 3, location: 7, date: "2020-01-03T00:00:00Z", onlineId: 102 },
    { reportId: 4, location: 7, startDate: range.startDate, uploaded: false },
    { reportId: 5, location: 8, startDate: "2020-01-02T00:00:00Z", uploaded: false },
  ];
  // Online ids of stored reports come first (100, 102), then what the list adds (101), then
  // reports not yet uploaded under their reportId.
  expect(getProcessedFocusLists(state({ focusLists, reports }))[0]!.locations[0]!.reports).toEqual([
    { id: 100, uploaded: true },
    { id: 102, uploaded: true },
    { id: 101, uploaded: true },
    { id: 1, uploaded: false },
  ]);
});

test("locations are processed again only when they or the position change", () => {
  const locations = [
    { id: 1, name: "Shop", address1: "High Street 4", city: "Northtown", xCoord: 0, yCoord: 0 },
  ];
  const before = state({ locations });
  const processed = getProcessedLocations(before);
  expect(processed[0]).toMatchObject({
    address: "High Street 4, Northtown",
    mapAddress: "Shop,High Street 4,Northtown",
    visible: true,
  });
  expect(processed[0]).not.toHaveProperty("distance");
  const after = legacyRootReducer(before, { type: "common_SET_CURRENTLY_SYNCING", syncing: true });
  // The same array, not an equal one: syncing touches none of the selector's three inputs.
  expect(getProcessedLocations(after)).toBe(processed);
  const moved = legacyRootReducer(after, { type: "common_COORDINATES_SET", lat: 1, lon: 1 });
  expect(selectCoordinates(moved)).toEqual({ lat: 1, lon: 1 });
  // One degree north and one east of the shop at 0, 0 is about 157 kilometres.
  expect(getProcessedLocations(moved)[0]!.distance).toBe(157.25);
});
