/*
 * Stores two workflows and two reports in opened databases, then reads the sub-task through
 * fetchReport to see which name its parent gets.
 */
import { expect, test } from "vitest";
import { openDatabases } from "../../../../test/signed-in-device.ts";
import { QuietClientLogger } from "../../../base/log/logger.ts";
import { section, start } from "../../../engine/test-flow.ts";
import { IDB_workflowsWrite } from "../../../storage/legacy-db/repositories.ts";
import { flowReports } from "../../../storage/main-db/main-db.ts";
import type { FlowReport } from "../../../storage/rows/flow-report.ts";
import { fetchReport } from "./fetch-report.ts";

test("a sub-task names the report above it, also when that one's version of the workflow is late", async () => {
  await openDatabases();
  const flow = section("root", []);
  await IDB_workflowsWrite(new QuietClientLogger(), [
    { id: 4, name: "Round", type: "task", numberOfVersions: 3, flow },
    { id: 5, name: "Repair", type: "task", numberOfVersions: 1, flow },
  ]);
  // Without a title, the parent has to be named after its workflow.
  const report = { status: "open", startDate: start, title: null, procedure: { id: 5, name: "Harbour" } };
  // The parent asks for version 2 while the stored workflow counts 3, so its name has to come from
  // the newest version. The sub-task's own version matches.
  await flowReports().bulkPut([
    { ...report, id: "round", workflow: { id: 4, version: 2 } },
    { ...report, id: "repair", workflow: { id: 5, version: 1 }, parentClientId: "round" },
  ] as FlowReport[]);
  expect(await fetchReport("repair")).toMatchObject({ workflowName: "Repair", parentReportTitle: "Round" });
});
