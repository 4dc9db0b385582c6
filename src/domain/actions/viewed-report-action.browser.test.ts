/*
 * Checks how the server's view of an action is combined with what the device knows. Each case
 * starts from the same scheduled work and varies the server's action and the rows on the device,
 * then looks at whether the action is complete, since when, and whether this person may change it.
 */
import { beforeAll, beforeEach, expect, test, vi } from "vitest";
import { acme, ann, openDatabases, setSignIn } from "../../../test/signed-in-device.ts";
import { QuietClientLogger } from "../../base/log/logger.ts";
import { doneReports, flowReports, scheduledInstances } from "../../storage/main-db/main-db.ts";
import type { ReportAction, ServerReport } from "../reports/server-report.ts";
import { fetchReportAction } from "./viewed-report-action.ts";

beforeAll(async () => {
  vi.spyOn(console, "error").mockImplementation(() => {});
  await openDatabases();
  setSignIn({ status: "complete" }, { customer: acme, user: ann });
});
beforeEach(() =>
  Promise.all([scheduledInstances(), doneReports(), flowReports()].map((table) => table.clear())),
);

/**
 * Report 60 is not among those the server below hands out, so the details of the completion cannot
 * be loaded although the action counts as complete.
 */
const byReport = { workflow: 3, reports: [{ id: 60, doneAt: new Date(), author: 2 }] };

/** The server has the report from which the action was raised, and no other. */
function view(own: Partial<ReportAction> = {}) {
  // The case's own fields come last and replace the defaults of an open action raised by the
  // signed-in person.
  const action = { actionId: "oil", createdBy: ann.id, users: [], teams: [], reports: [], ...own };
  const fetchReport = async (id: number) =>
    id === 57 ? ({ id, actions: [action] } as any as ServerReport) : null;
  const address = { reportId: "57", scheduledInstanceId: "oil" };
  return fetchReportAction(new QuietClientLogger(), address, { fetchReport });
}

test.each<
  [
    string,
    own: Partial<ReportAction>,
    here: "done" | "begun" | "",
    isComplete: boolean,
    canBeChanged: boolean,
  ]
>([
  ["an open one", {}, "", false, true],
  ["an open one of somebody else", { createdBy: 2 }, "", false, false],
  ["one that is begun here", {}, "begun", false, true],
  ["one whose completion the server does not have yet", {}, "done", true, false],
  ["one that was completed by a report that cannot be had", byReport, "", true, false],
])("%s", async (_, own, here, isComplete, canBeChanged) => {
  await scheduledInstances().put({ id: "oil", workflow: -1, oncePer: "onlyOnce" } as any);
  const endDate = Date.now();
  if (here === "done") await doneReports().put({ clientId: "a", scheduledInstance: "oil", endDate } as any);
  // A begun report without a done row: the action must still count as open and stay changeable.
  if (here === "begun") {
    await flowReports().put({ id: "a", status: "open", scheduledInstance: { id: "oil" } } as any);
  }
  // Only the done row supplies a date here. With report 60 missing and nothing listed on the
  // device, the action is complete without a known time.
  const completedAt = here === "done" ? new Date(endDate) : undefined;
  expect(await view(own)).toMatchObject({ isComplete, completedAt, canBeChanged });
});
