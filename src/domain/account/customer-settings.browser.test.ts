/*
 * Runs the fetch of server preferences and the refresh of feature flags against a fake send. The
 * known flags live in the shared data store, so tests put them there before a sync and the hook
 * empties them afterwards. The table of flag changes replaces the storage collaborators with spies
 * and counts their calls. One test opens the databases instead and keeps the default
 * collaborators, to see which workflow rows are left.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { openDatabases } from "../../../test/signed-in-device.ts";
import { Cust_hasFeature } from "../../base/config/feature-flags.ts";
import { QuietClientLogger } from "../../base/log/logger.ts";
import { DS_setData } from "../../base/store/data-store.ts";
import { DS_getData } from "../../base/store/get-data.ts";
import type { FlowSection } from "../../engine/model.ts";
import { IDB_workflowsReadAll, IDB_workflowsWrite } from "../../storage/legacy-db/repositories.ts";
import { Cust_fetchServerPreferences, Cust_sync } from "./customer-settings.ts";

beforeEach(() => {
  for (const channel of ["log", "error"] as const) vi.spyOn(console, channel).mockImplementation(() => {});
});

const set = (featureFlags: string[]) => DS_setData("LoginDataReset", () => ({ featureFlags }));

afterEach(() => set([]));

// The list becomes an object by type. Where a type comes twice the later entry wins, so 2 replaces
// 1, and an answer without a list counts as no preferences.
test.each([
  { answer: { preferences: [] }, prefs: {} },
  {
    answer: {
      preferences: [
        { type: "minSpaceForReport", data: 1 },
        { type: "location", data: { single: true } },
        { type: "minSpaceForReport", data: 2 },
      ],
    },
    prefs: { minSpaceForReport: 2, location: { single: true } },
  },
  { answer: { other: "form" }, prefs: {} },
])("server preferences by type: $prefs", async ({ answer, prefs }) => {
  expect(await Cust_fetchServerPreferences({ send: async () => answer as any })).toEqual(prefs);
});

test("a lost request for preferences is a failure, not a customer without any", async () => {
  const lost = new Error("lost");
  const send = () => Promise.reject(lost);
  await expect(Cust_fetchServerPreferences({ send })).rejects.toBe(lost);
});

// In the first row the server no longer names "b", but nothing is new, so the sync ends early and
// the old flags stay. In the second "c" is new, so the whole list is replaced and "a" goes.
test.each([
  { known: ["a", "b"], server: ["a"], kept: ["a", "b"], resets: 0, clears: 0 },
  { known: ["a", "b"], server: ["b", "c"], resets: 0, clears: 0 },
  { known: [], server: ["workflow.versions"], resets: 1, clears: 1 },
  { known: ["workflow.versions"], server: ["workflow.versions", "a"], resets: 0, clears: 0 },
  { known: ["a"], server: ["workflow.unitSubjectType"], resets: 1, clears: 0 },
])(
  "knowing $known, the server's $server are taken up",
  async ({ known, server, kept = server, resets, clears }) => {
    set(known);
    const reset = vi.fn(async () => {});
    const clear = vi.fn(async () => {});
    const store = vi.fn(async () => {});
    await Cust_sync({
      send: async () => ({ features: server }) as any,
      // The real function returns another one that does the clearing, so the fake returns the spy:
      // it counts only when that second function is run.
      clearWorkflows: () => clear,
      flowWorkflows: { reset } as any,
      stored: { set: store } as any,
    });
    expect(DS_getData().featureFlags).toEqual(kept);
    expect(Cust_hasFeature("workflow.versions")).toBe(kept.includes("workflow.versions"));
    expect([reset, clear].map(({ mock }) => mock.calls.length)).toEqual([resets, clears]);
    // Compared by identity: kept defaults to the server's own array, so only the row that names
    // its own kept expects nothing to be stored.
    expect(store.mock.calls).toEqual(kept === server ? [[server]] : []);
  },
);

test("when the server begins to count versions, the workflows that it has counted already stay", async () => {
  await openDatabases();
  const flow = { id: "root" } as FlowSection;
  // Only the first row is to go. The second has a version number already, and the third, without a
  // flow, is left alone too.
  await IDB_workflowsWrite(new QuietClientLogger(), [
    { id: 1, name: "Round", type: "task", flow },
    { id: 2, name: "Repair", type: "task", flow, numberOfVersions: 1 },
    { id: 3, name: "Visit", type: "task" },
  ]);
  vi.spyOn(console, "warn").mockImplementation(() => {});
  await Cust_sync({ send: async () => ({ features: ["workflow.versions"] }) as any });
  expect((await IDB_workflowsReadAll()).map(({ id }) => id)).toEqual([2, 3]);
});

test("a failed refresh of the flags leaves them as they were", async () => {
  set(["a"]);
  // The rejection is caught inside Cust_sync, so this await ends normally. Flags are set only
  // after an answer.
  await Cust_sync({ send: () => Promise.reject(new Error("offline")) });
  expect(DS_getData().featureFlags).toEqual(["a"]);
});
