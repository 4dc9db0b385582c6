/*
 * Runs the sync of both kinds of workflows, location visits and flows, against real browser
 * databases with made-up server answers. It checks which versions remain in the current and the
 * old table, which times the next requests carry, and which pictures are fetched. The helper that
 * runs a sync returns the recorded requests and the picture mock.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { openDatabases } from "../../../test/signed-in-device.ts";
import { QuietClientLogger } from "../../base/log/logger.ts";
import { DS_setData } from "../../base/store/data-store.ts";
import { IDB_workflowsReadAll, IDB_workflowsWrite } from "../../storage/legacy-db/repositories.ts";
import { DB_syncParams } from "../../storage/main-db/lookup.ts";
import { flowReports, oldWorkflows } from "../../storage/main-db/main-db.ts";
import type { Workflow } from "../../storage/rows/workflow.ts";
import { Sync_incremental } from "../../sync/incremental.ts";
import { WF_syncWorkflows } from "./workflow-sync.ts";

const logger = new QuietClientLogger();
/**
 * The visits' cursor comes first and the flows' second; a test below picks the second by its
 * index.
 */
const cursors = [DB_syncParams("syncParamsActivityWorkflows"), DB_syncParams("syncParamsFlowWorkflows")];
const syncTime = new Date(Date.UTC(2026, 0, 2));

const picture = (url: string) =>
  ({ steps: [{ elements: [{ id: "a", type: "image-content", url }] }] }) as any;
/**
 * The picture's name contains id and version, so workflow 8 in version 1 shows "8.1.png".
 */
const flow = (id: number, numberOfVersions: number, own: Partial<Workflow> = {}): Workflow => ({
  id,
  name: `Workflow ${id}`,
  type: "task",
  numberOfVersions,
  flow: picture(`${id}.${numberOfVersions}.png`),
  ...own,
});
/**
 * Having no flow is what makes a workflow count as a visit.
 */
const visit = (id: number, own: Partial<Workflow> = {}) =>
  flow(id, 1, { flow: undefined, activities: [], ...own });

beforeEach(async () => {
  await openDatabases();
  for (const cursor of cursors) await cursor.reset();
});

async function run(visits: Workflow[], flows: Workflow[], online = true) {
  const report = vi.fn();
  // Both kinds write into this one list, so it also shows the order of the requests.
  const requests: unknown[] = [];
  const cacheImages = vi.fn(async () => {});
  await WF_syncWorkflows(logger, {
    incremental: (spec) => Sync_incremental(spec, { online: async () => online, report }),
    send: async (method: string, parameters: object): Promise<any> => {
      requests.push([method, parameters]);
      return { workflows: visits, syncTime: syncTime.toISOString() };
    },
    syncFlowWorkflows: () => async (cursor) => {
      requests.push(cursor);
      return { workflows: flows, syncTime, teams: [4] };
    },
    cacheImages,
  });
  // Holds for every run here, including the one that is offline.
  expect(report).not.toHaveBeenCalled();
  return { requests, cacheImages };
}

/**
 * Rows are written as id and version: "1.3" is version 3 of workflow 1.
 */
const versions = async () => {
  const current = (await IDB_workflowsReadAll()).map((row) => `${row.id}.${row.numberOfVersions}`);
  const old = (await oldWorkflows().toArray()).map((row) => `${row.id}.${row.numberOfVersions}`);
  return { current, old };
};

test("old versions stay as long as a report runs them", async () => {
  const report = (id: string, workflow: object) => flowReports().put({ id, workflow } as any);
  await IDB_workflowsWrite(logger, [flow(1, 2), flow(2, 1), visit(3), flow(4, 1)]);
  await oldWorkflows().bulkPut([flow(1, 1), flow(2, 0), flow(5, 1)]);
  await report("one", { id: 1, version: 1 });
  // This report carries workflow 5 itself, so it does not keep the stored version 5.1 alive.
  await report("with its own copy", flow(5, 1, { adHoc: true }));

  await run([], [flow(1, 3), flow(2, 1), flow(3, 2), flow(6, 1)]);
  // Version 1.2 has just been displaced by 1.3 and moves to the old table, next to 1.1, which a
  // report runs. Versions 2.0 and 5.1 go, as no report refers to them. The displaced visit 3.1 is
  // not kept, and 4.1 stays although the server did not mention it.
  expect(await versions()).toEqual({ current: ["1.3", "2.1", "3.2", "4.1", "6.1"], old: ["1.1", "1.2"] });

  await run([], []); // nobody has started a report with the displaced version
  // The displaced version is spared only in the run that displaces it; by the next one a report
  // must refer to it.
  expect((await versions()).old).toEqual(["1.1"]);
});

test("each kind goes on from its last time, and offline nothing happens", async () => {
  await run([], [], false);
  // The offline run leaves the cursor at its starting point, so nothing would be skipped later.
  expect(await cursors[1]!.get()).toEqual({ lastSyncTime: new Date(0), teams: [] });

  await run([visit(7, { adHoc: false })], []);
  // The server said false here, yet a visit is stored as one that can be started ad hoc.
  expect((await IDB_workflowsReadAll()).find(({ id }) => id === 7)).toMatchObject({ adHoc: true });
  const { requests } = await run([], []);
  // The times come from the run before: visits send theirs as text, while flows get a date
  // together with the teams of the last answer.
  expect(requests).toEqual([
    ["workflows.sync", { lastSyncTime: syncTime.toISOString() }],
    { lastSyncTime: syncTime, teams: [4] },
  ]);
});

test("the pictures of workflows in use are fetched where the customer wants it", async () => {
  const serverPrefs = { location: { single: true }, cache: { flowImages: { enabled: true } } };
  DS_setData("ServerPrefsFetched", () => ({ serverPrefs }));
  // Workflow 9 arrives deleted, so its picture is not asked for.
  const { cacheImages } = await run([], [flow(8, 1), flow(9, 1, { isDeleted: true })]);
  expect(cacheImages).toHaveBeenCalledExactlyOnceWith(["8.1.png"]);
});
