/*
 * Checks what the start dialog offers, with made-up readers in place of the device's storage. The
 * first test feeds three campaigns and seven done reports through the function and looks at the
 * order, the gaps and the cut to three. The second one only looks at how an open visit is named.
 */
import { expect, test } from "vitest";
import type { ClientLogger } from "../../base/log/logger.ts";
import { WF_startChoices } from "./start-choices.ts";

const logger = {} as ClientLogger;
const workflow = (id: number, name: string) => ({ id, name, type: "task" as const, adHoc: true });
const stored = [workflow(1, "Shelf check"), workflow(2, "Audit"), workflow(3, "Chiller check")];

const collaborators = {
  readOpenReport: async () => undefined,
  getCampaigns: async () => [
    { id: 10, name: "Autumn", activityTemplates: [1, 2, 99] },
    { id: 20, name: "Winter", activityTemplates: [3, 1] },
    { id: 30, name: "Empty" },
  ],
  // Gives null for an id that is not stored, here 99, so the test also shows that such gaps are
  // dropped.
  getWorkflows: async (_: unknown, ids: readonly number[]) =>
    ids.map((id) => stored.find((known) => known.id === id) ?? null),
  readDoneReports: async () => [] as { procedure: number; workflow: number }[],
};

test("offers each procedure's workflows by name, and the last three pairs that are still assigned", async () => {
  // Newest first. 20/3 is kept and its repeat skipped, 20/2 is not among Winter's workflows, 77 is
  // no campaign, then 10/1 and 20/1 fill the three places, so 10/2 is not reached.
  const done = [
    [20, 3],
    [20, 3],
    [20, 2],
    [77, 1],
    [10, 1],
    [20, 1],
    [10, 2],
  ].map(([procedure, workflow]) => ({ procedure: procedure!, workflow: workflow! }));
  const choices = await WF_startChoices(logger, { ...collaborators, readDoneReports: async () => done });

  expect(choices.openWorkflow).toBeNull();
  expect(choices.procedures.map(({ name, workflows }) => [name, workflows.map(({ id }) => id)])).toEqual([
    ["Autumn", [2, 1]],
    ["Winter", [3, 1]],
    ["Empty", []],
  ]);
  expect(choices.recentlyUsedWorkflows).toEqual([
    {
      procedureId: 20,
      procedureName: "Winter",
      workflowId: 3,
      workflowName: "Chiller check",
      workflowType: "task",
      adHoc: true,
    },
    expect.objectContaining({ procedureId: 10, workflowId: 1 }),
    expect.objectContaining({ procedureId: 20, workflowId: 1 }),
  ]);
});

test("names the visit in progress", async () => {
  const visit = { procedure: { name: "Autumn" }, workflow: workflow(1, "Shelf check") };
  const readOpenReport = async () => visit as any;
  const choices = await WF_startChoices(logger, { ...collaborators, readOpenReport });
  expect(choices.openWorkflow).toEqual({
    procedureName: "Autumn",
    workflowName: "Shelf check",
    workflowType: "task",
  });
});
