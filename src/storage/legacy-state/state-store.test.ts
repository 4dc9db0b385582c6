/*
 * Plays out overlapping reloads by holding every read until the test answers it, so the order of
 * the answers does not depend on timing. The last test covers the lookup of a campaign.
 */
import { afterEach, expect, test, vi } from "vitest";
import { reloadLists } from "./reloads.ts";
import { type LegacyEntities, type LegacyState, legacyRootReducer, listActions } from "./state.ts";
import { createLegacyEntityStore, selectReportEventCampaign } from "./state-store.ts";

afterEach(() => vi.restoreAllMocks());

/** Reads that end when the test says so, in the order in which they began. */
function heldReads() {
  // All lists share one `read`, so an index here tells when a read began, not which list it was
  // for.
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

/**
 * A timer fires after the promise callbacks already waiting, so by then an answer has passed
 * through the middleware.
 */
const settled = () => new Promise((resolve) => setTimeout(resolve));
const state = (entities: Partial<Record<keyof LegacyEntities, any[]>>): LegacyState => {
  const initial = legacyRootReducer(undefined, { type: "common_CLEAR_DATA" });
  return { ...initial, entities: { ...initial.entities, ...entities } };
};

// The coordinates outlive the clearing, while the sync time and the search text fall back to their
// initial values.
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

// The second read is answered first and fills the list; the late answer of the first is dropped.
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
  // Two reads from before, and one for each of the 11 lists.
  expect(answers).toHaveLength(2 + 11);
  // Skips the two reads already answered. Each failure is reported once, and the locations end up
  // empty.
  for (const answer of answers.slice(2)) answer(new Error("closed"));
  await settled();
  expect(store.getState().entities.locations).toEqual([]);
  expect(reportError).toHaveBeenCalledTimes(11);
});

// No campaign gives null without a log entry; an id that is not in the list, here 2, gives
// undefined and is logged.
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
