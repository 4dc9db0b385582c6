/*
 * Saves an answer twice for a sub-task in different states, and checks its stored status and what
 * this tab's bus hears. Each case writes both reports anew, so none inherits the status left by
 * the one before.
 */
import { beforeAll, expect, test } from "vitest";
import { answer } from "../../engine/test-flow.ts";
import { deviceDBInitialise } from "../../storage/device-db/device-db.ts";
import { DB_open, flowReports } from "../../storage/main-db/main-db.ts";
import type { FlowReport, FlowReportStatus } from "../../storage/rows/flow-report.ts";
import { type ReportUpdate, ReportUpdateBus } from "./report-updates.ts";
import { Flow_saveAnswer } from "./save-answer.ts";

beforeAll(() => {
  DB_open();
  deviceDBInitialise();
});

// Only a completed sub-task under an open root reopens; a finished root or a cancelled sub-task
// leaves the status alone.
test.each<[status: FlowReportStatus, root: FlowReportStatus, after: FlowReportStatus]>([
  ["completed", "open", "open"],
  ["completed", "completed", "completed"],
  ["cancelled", "open", "cancelled"],
])("after an answer a %s sub-task, its root %s, is %s", async (status, root, after) => {
  await flowReports().bulkPut([
    { id: "root", status: root },
    { id: "report", status, progenitorClientId: "root" },
  ] as FlowReport[]);
  const updates: ReportUpdate[] = [];
  const follow = (update: ReportUpdate) => void updates.push(update);
  ReportUpdateBus.subscribe(follow);
  // The second save finds the sub-task open already and must publish nothing, so two saves give
  // one update. The new answers themselves go to other tabs only and do not show up here.
  for (const _ of ["changes it", "finds it so"])
    await Flow_saveAnswer(answer("name", "text-capture", "Pier"));
  ReportUpdateBus.unsubscribe(follow, () => {});
  expect((await flowReports().get("report"))!.status).toBe(after);
  const isReopened = status !== after;
  expect(updates).toMatchObject(isReopened ? [{ reportId: "report", openState: "open" }] : []);
});
