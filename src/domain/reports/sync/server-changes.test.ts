/*
 * Tests how a stored report is merged with what the server tells of it, without a database. One
 * helper builds the report and the circumstances, so each case names only what differs: the
 * status, the changes, and whether answers wait or a sub-task was taken up again.
 */
import { expect, test } from "vitest";
import type { OngoingReportChanges } from "../../../api/wire.ts";
import type { FlowReport, FlowReportStatus } from "../../../storage/rows/flow-report.ts";
import { withServerChanges } from "./server-changes.ts";

/**
 * The two dates differ, so that a mix-up of the device's clock and the server's sync time would
 * show.
 */
const now = new Date(2);
const syncTime = new Date(3);
const report = (status: FlowReportStatus) =>
  ({
    ...{ status, uploadState: "uploaded", reportStatusId: 4 },
    collaborators: { invited: [8], accepted: [1] },
  }) as FlowReport;

const change = (
  status: FlowReportStatus,
  changes: Partial<OngoingReportChanges>,
  { hasPendingAnswers = false, isTakenUpAgain = false } = {},
) => {
  // The user is 1, the one in the report's accepted list. With canEndAgain false, a completed
  // report that is open on the server either opens again or stays as it is.
  const circumstances = { userId: 1, now, hasPendingAnswers, isTakenUpAgain, canEndAgain: false };
  return withServerChanges(report(status), { syncTime, ...changes }, circumstances);
};

// The user list decides only while the state is neither completed nor cancelled: [2] lacks user 1,
// so the report becomes unassigned, and without a list nothing changes.
test.each<[FlowReportStatus, Partial<OngoingReportChanges>, Partial<FlowReport>]>([
  ["open", { state: "completed", userCollaborators: [] }, { status: "completed", completedDate: now }],
  ["open", { state: "cancelled" }, { status: "cancelled", cancelledDate: now }],
  ["open", { state: "open", userCollaborators: [2] }, { status: "unassigned", unassignedDate: now }],
  ["unassigned", { state: "open", userCollaborators: [1, 2] }, { status: "open", unassignedDate: null }],
  ["open", { state: "open" }, { status: "open" }],
  ["unassigned", { state: "completed" }, { status: "unassigned" }],
  ["completed", { state: "cancelled" }, { status: "completed" }],
  ["cancelled", { state: "open", userCollaborators: [1] }, { status: "cancelled" }],
])("a report that is %s, and on the server %o, becomes %o", (status, changes, expected) => {
  const { status: after, completedDate, cancelledDate, unassignedDate } = change(status, changes);
  const found = { status: after, completedDate, cancelledDate, unassignedDate };
  // The round trip through JSON drops undefined fields but keeps null, so unassignedDate has to be
  // cleared and not just left out.
  expect(JSON.parse(JSON.stringify(found))).toEqual(JSON.parse(JSON.stringify(expected)));
});

test("a report with an answer of this moment stays as it is until the server has decided about that", () => {
  const waits = { hasPendingAnswers: true };
  expect(change("open", { state: "completed" }, waits).status).toBe("open");
  // Waiting answers hold back a completion, but not a cancellation.
  expect(change("open", { state: "cancelled" }, waits).status).toBe("cancelled");
  const opened: Partial<OngoingReportChanges> = { state: "open", userCollaborators: [1] };
  expect(change("completed", opened, { isTakenUpAgain: true })).toMatchObject({
    status: "open",
    completedDate: null,
  });
  // The same change that opened the report above has no effect while an answer waits.
  expect(change("completed", opened, { ...waits, isTakenUpAgain: true }).status).toBe("completed");
  expect(change("completed", opened).status).toBe("completed");
});

test("who is invited stays invited, and what the server leaves out stays as it was", () => {
  // The status in the changes is the report status id, not the state that ends or opens a report.
  expect(change("open", { userCollaborators: [1, 2], status: 5 })).toMatchObject({
    lastSyncTime: syncTime,
    reportStatusId: 5,
    collaborators: { invited: [8], accepted: [1, 2] },
  });
  expect(change("open", {})).toMatchObject({ reportStatusId: 4, collaborators: { accepted: [1] } });
});
