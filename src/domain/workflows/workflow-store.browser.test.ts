/*
 * Checks how a workflow version is found: in the table of current workflows, in the one of old
 * versions, or from a server that the tests imitate. Every test starts from the same rows, written
 * before it. Names are stored as "Round" and expected as "Tour", which tells a translated result
 * from a raw one.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { openDatabases } from "../../../test/signed-in-device.ts";
import { QuietClientLogger } from "../../base/log/logger.ts";
import { DS_setData } from "../../base/store/data-store.ts";
import {
  IDB_campaignsWrite,
  IDB_workflowRead,
  IDB_workflowsWrite,
} from "../../storage/legacy-db/repositories.ts";
import { oldWorkflows } from "../../storage/main-db/main-db.ts";
import type { Workflow } from "../../storage/rows/workflow.ts";
import { WF_listProcedureWorkflows } from "./procedure-workflows.ts";
import {
  WF_fetchWorkflowVersion,
  WF_getWorkflow,
  WF_getWorkflows,
  WF_resolveWorkflow,
} from "./workflow-store.ts";

const logger = new QuietClientLogger();

const workflow = (id: number, numberOfVersions: number, own: Partial<Workflow> = {}): Workflow => ({
  id,
  name: "Round",
  type: "task",
  adHoc: true,
  numberOfVersions,
  flow: { id: "root", type: "section", title: "", steps: [] } as any,
  ...own,
});

beforeEach(async () => {
  await openDatabases();
  // "Tour" has a translation too, so a name that is translated twice comes out as "wrong".
  DS_setData("LanguageInitialized", () => ({ slugs: { Round: "Tour", Tour: "wrong" } }));
  await IDB_workflowsWrite(logger, [
    workflow(1, 3),
    workflow(2, 1, { isDeleted: true }),
    workflow(3, 1, { flow: undefined, name: "Alpha" }),
  ]);
  // Workflow 1 is now on the device as version 3 and as version 2, while 6 exists only as an old
  // version.
  await oldWorkflows().bulkPut([workflow(1, 2), workflow(6, 2)]);
});

test("workflows are read in the customer's words, deleted ones on request", async () => {
  expect(await WF_getWorkflow(logger, 1)).toMatchObject({ name: "Tour" });
  expect(await WF_getWorkflow(logger, 2)).toBeNull();
  // A list includes deleted workflows by default, unlike the single read above, and the missing 9
  // keeps its place as null.
  expect((await WF_getWorkflows(logger, [9, 2, 1])).map((found) => found?.id)).toEqual([undefined, 2, 1]);
});

/**
 * Any version that is not on the device makes the resolver throw before it asks the server.
 */
const offline = { online: async () => false };

// The whole workflow 7 is stored nowhere and comes back as it was passed in, so its name stays
// "Round". Workflow 3 is found, but gives null for want of a flow.
test.each([
  ["the current version", { id: 1, version: 3 }, { name: "Tour", numberOfVersions: 3 }],
  ["an old version", { id: 1, version: 2 }, { name: "Tour", numberOfVersions: 2 }],
  ["an old version alone", { id: 6, version: 2 }, { name: "Tour", numberOfVersions: 2 }],
  ["a deleted workflow", { id: 2, version: 1 }, { name: "Tour" }],
  ["a whole workflow", workflow(7, 1), { name: "Round", id: 7 }],
  ["one without a flow", { id: 3, version: 1 }, null],
])("%s is found on the device", async (_, reference, found) => {
  const resolved = await WF_resolveWorkflow(logger, reference, offline);
  if (found) expect(resolved).toMatchObject(found);
  else expect(resolved).toBeNull();
});

test("a version that cannot be had fails", async () => {
  // The device has versions 3 and 2 of this workflow, not 1. Offline the search ends there; online
  // it ends after the fetch and a second look at the tables both give nothing.
  const missing = { id: 1, version: 1 };
  await expect(WF_resolveWorkflow(logger, missing, offline)).rejects.toThrow("cannot find workflow");
  const online = { online: async () => true, fetchVersion: async () => null };
  await expect(WF_resolveWorkflow(logger, missing, online)).rejects.toThrow(
    "failed to find missing workflow version",
  );
});

test("a version that a sync brings while the server is asked for it is found", async () => {
  // The resolver calls this after its first look at the tables, so the row arrives just in
  // between. The fetch then finds version 4 present and returns null, and only the second look
  // gives the workflow.
  const online = async () => {
    await oldWorkflows().put(workflow(2, 4));
    return true;
  };
  expect(await WF_resolveWorkflow(logger, { id: 2, version: 4 }, { online })).toMatchObject({ name: "Tour" });
});

test("a missing version is fetched once, beside the newest one", async () => {
  // The answer carries its name as an object and has no version number; the fetch has to fill in
  // both from the text and the reference.
  const getWorkflow = vi.fn(async (id: number, version?: number) => ({
    workflow: { ...workflow(id, version!), numberOfVersions: undefined, name: { text: "Round" } },
  }));
  const deps = {
    online: async () => true,
    fetchVersion: (...[log, reference]: Parameters<typeof WF_fetchWorkflowVersion>) =>
      WF_fetchWorkflowVersion(log, reference, { api: { getWorkflow } as any }),
  };
  // Workflow 1 has a newer current row, so its version 1 goes to the old table. Workflow 5 has
  // none, so its version 4 becomes the current row.
  for (const reference of [
    { id: 1, version: 1 },
    { id: 5, version: 4 },
  ]) {
    const found = { id: reference.id, name: "Tour", adHoc: false, numberOfVersions: reference.version };
    expect(await WF_resolveWorkflow(logger, reference, deps)).toMatchObject(found);
    // Offline, this succeeds only if the step before has stored the version.
    expect(await WF_resolveWorkflow(logger, reference, offline)).toMatchObject(found);
  }
  expect(getWorkflow.mock.calls).toEqual([
    [1, 1, true],
    [5, 4, true],
  ]);
  expect((await IDB_workflowRead(1))?.numberOfVersions).toBe(3);
  // The row keeps the untranslated name, as translation happens on reading.
  expect(await oldWorkflows().get([1, 1])).toMatchObject({ name: "Round" });
});

test("each workflow is listed with each procedure that offers it", async () => {
  await IDB_campaignsWrite([
    { id: 20, name: "Winter", activityTemplates: [1, 2, 3] },
    { id: 10, name: "Autumn", activityTemplates: [1] },
  ]);
  // Pairs are sorted by workflow and then by procedure, though Winter was written first. The
  // deleted workflow 2 is left out, whereas 3 is listed even without a flow.
  const pairs = await WF_listProcedureWorkflows();
  expect(pairs.map((pair) => `${pair.workflow.name} ${pair.procedure.name}`)).toEqual([
    "Alpha Winter",
    "Tour Autumn",
    "Tour Winter",
  ]);
});
