import { afterEach, expect, test, vi } from "vitest";
import {
  getProcessedCalendarEvents,
  getProcessedFocusLists,
  getProcessedLocations,
} from "../../locations/processed-selectors.ts";
import { reloadLists } from "./reloads.ts";
import { type LegacyEntities, type LegacyState, legacyRootReducer, listActions } from "./state.ts";
import { createLegacyEntityStore, selectCoordinates, selectReportEventCampaign } from "./state-store.ts";

afterEach(() => vi.restoreAllMocks());

/** Reads that end when the test says so, in the order in which they began. */
function heldReads() {
  const answers: ((rows: unknown[] | Error) => void)[] = [];
  const read = () =>
    new Promise<any[]>((resolve, reject) => {
      answers.push((rows) => (rows instanceof Error ? reject(rows) : resolve(rows)));
    });
  const reads = Object.fromEntries(Object.keys(listActions).map((list) => [list, read]));
  const reportError = vi.fn();
  const store = createLegacyEntityStore(reloadLists({ reads: reads as any, reportError }));
  return { store, answers, reportError };
}

const settled = () => new Promise((resolve) => setTimeout(resolve));
const state = (entities: Partial<Record<keyof LegacyEntities, any[]>>): LegacyState => {
  const initial = legacyRootReducer(undefined, { type: "common_CLEAR_DATA" });
  return { ...initial, entities: { ...initial.entities, ...entities } };
};

test("a reload that the clearing of the lists has overtaken leaves them empty", async () => {
  const { store, answers } = heldReads();
  store.dispatch({ type: "common_COORDINATES_SET", lat: 51.5, lon: -0.1 });
  store.dispatch({ type: "common_SET_LAST_SYNC_TIME", time: 7 });
  store.dispatch({ type: "planner_SET_VIEW_SCHEDULE_SEARCH", searchText: "shop" });
  store.dispatch({ type: "SYNC_LOCATIONS" });
  store.dispatch({ type: "common_CLEAR_DATA" });
  answers[0]!([{ id: 1 }]);
  await settled();
  expect(store.getState()).toEqual({
    ...state({}),
    common: { currentlySyncing: false, lastSyncTime: 0, lat: 51.5, lon: -0.1 },
  });
});

test("a list ends as the reload that began last read it", async () => {
  const { store, answers, reportError } = heldReads();
  store.dispatch({ type: "SYNC_LOCATIONS" });
  store.dispatch({ type: "SYNC_LOCATIONS" });
  answers[1]!([{ id: 2 }]);
  await settled();
  answers[0]!([{ id: 1 }]);
  await settled();
  expect(store.getState().entities.locations).toEqual([{ id: 2 }]);

  store.dispatch({ type: "SYNC_ALL" });
  expect(answers).toHaveLength(2 + 11);
  for (const answer of answers.slice(2)) answer(new Error("closed"));
  await settled();
  expect(store.getState().entities.locations).toEqual([]);
  expect(reportError).toHaveBeenCalledTimes(11);
});

test("the campaign of the reported event is looked up", () => {
  const log = vi.spyOn(console, "log").mockImplementation(() => {});
  const event = (campaign?: number) => ({
    ...state({ campaigns: [{ id: 1, name: "Spring" }] }),
    activity: { reportEvent: campaign && ({ id: 5, campaign } as any) },
  });
  expect(selectReportEventCampaign(event())).toBeNull();
  expect(selectReportEventCampaign(event(1))).toEqual({ id: 1, name: "Spring" });
  expect(log).not.toHaveBeenCalled();
  expect(selectReportEventCampaign(event(2))).toBeUndefined();
  expect(log).toHaveBeenCalledWith("failed to find entity", "campaigns", 2, expect.anything());
});

test("calendar events know of their reports", () => {
  const events = [{ id: "a", onlineId: 1 }, { id: "b" }, { id: 3 }, { id: 4 }];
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
  const reports = [
    { reportId: 1, location: 7, startDate: "2020-01-02T00:00:00Z", uploaded: false },
    { reportId: 2, location: 7, startDate: "2020-01-02T00:00:00Z", uploaded: true, onlineId: 100 },
    { reportId: 3, location: 7, date: "2020-01-03T00:00:00Z", onlineId: 102 },
    { reportId: 4, location: 7, startDate: range.startDate, uploaded: false },
    { reportId: 5, location: 8, startDate: "2020-01-02T00:00:00Z", uploaded: false },
  ];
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
  expect(getProcessedLocations(after)).toBe(processed);
  const moved = legacyRootReducer(after, { type: "common_COORDINATES_SET", lat: 1, lon: 1 });
  expect(selectCoordinates(moved)).toEqual({ lat: 1, lon: 1 });
  expect(getProcessedLocations(moved)[0]!.distance).toBe(157.25);
});
