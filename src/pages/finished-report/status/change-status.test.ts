import { expect, test, vi } from "vitest";
import { HttpError } from "../../../api/http-error.ts";
import { changeReportStatus } from "./change-status.ts";

// The two known refusals are told apart by their message. "Failed to fetch" matches neither, so it
// becomes unknown and is the one case that is reported.
test.each([
  // online, the server's id of the report, its refusal, why nothing changed, whether that is reported
  [true, 7, null, null, 0],
  [false, 7, null, { type: "offline", requestedStatusId: 3 }, 0],
  [true, null, null, { type: "report-not-uploaded", requestedStatusId: 3 }, 0],
  [true, 7, "Report does not exist", { type: "report-deleted" }, 0],
  [true, 7, "Report status does not exist", { type: "status-deleted" }, 0],
  [true, 7, "Failed to fetch", { type: "unknown" }, 1],
])("online %s, report %s, refused with %s: %j", async (online, reportId, refusal, expected, reports) => {
  const report = vi.fn();
  const editReportStatus = vi.fn(async () => {
    if (refusal) throw new HttpError(refusal);
  });
  const change = { requestedStatusId: 3, reportWorkflowId: 1, getReportOnlineId: () => reportId };
  const collaborators = { online: async () => online, editReportStatus, report };
  expect(await changeReportStatus(change, collaborators)).toEqual(expected);
  // Nothing may be sent while offline or without a server id; otherwise exactly one call goes out,
  // with report 7 and status 3.
  expect(editReportStatus.mock.calls).toEqual(online && reportId ? [[7, 3]] : []);
  expect(report).toHaveBeenCalledTimes(reports);
});
