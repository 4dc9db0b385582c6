/*
 * Checks what the operations send and which replies they accept, with a small request function in
 * place of the HTTP client. The first table compares method, address and body; the second compares
 * empty replies with the smallest one that passes.
 */
import { expect, test } from "vitest";
import { requestPath } from "./address.ts";
import { ApiService } from "./operations.ts";
import type { OngoingReportStart } from "./wire.ts";

/**
 * The cursor holds a `Date`, while `syncBody` has the ISO text that must be sent for it.
 */
const cursor = { lastSyncTime: new Date(0), teams: [] };
const syncBody = { lastSyncTime: "1970-01-01T00:00:00.000Z", teams: [] };
/**
 * Has the required fields of all operations in the first table, so one reply serves for every row.
 */
const reply = {
  ...{ timeline: [], notifications: [], workflow: {}, workflows: [], scheduledInstances: [] },
  ...{ syncTime: new Date(0), teams: [] },
};
const parts = { eTags: [], uploadId: "u", fileId: "f" };

test.each<[(api: ApiService) => Promise<unknown>, request: string, body?: object]>([
  [(api) => api.addLogs("m", []), "POST /api/logs", { metadata: "m", logs: [] }],
  [(api) => api.addLogs("m", [], "b"), "POST /api/logs", { metadata: "m", logs: [], batchId: "b" }],
  [(api) => api.finalizeReport("r"), "POST /api/reports/r/finalize"],
  [(api) => api.getCommentTimeline("p", 1, true), "GET /api/posts/p/timeline?richText=true"],
  [(api) => api.getCommentTimeline("p", 2, true), "GET /api/posts/p/timeline?richText=true&version=2"],
  [
    (api) => api.syncNotifications(new Date(0), 1),
    "POST /api/notifications/syncNotifications",
    { notifications: [], lastSyncTime: syncBody.lastSyncTime },
  ],
  [(api) => api.getWorkflow(3), "GET /api/workflows/3?includeDeleted=false"],
  [(api) => api.getWorkflow(3, 4, true), "GET /api/workflows/3?workflowVersion=4&includeDeleted=true"],
  [
    (api) => api.syncFlowWorkflows(cursor),
    "POST /api/workflows/sync?includeUnitSubjectType=true",
    { ...syncBody, sendAll: true },
  ],
  [(api) => api.syncFlowWorkflows(cursor, false), "POST /api/workflows/sync", { ...syncBody, sendAll: true }],
  [(api) => api.syncTodo(cursor), "POST /api/schedules/syncTodo", { ...syncBody, sendWorkflowActions: true }],
  [(api) => api.completeMultipartUpload(parts), "POST /api/files/multipartUpload/complete", parts],
])("%s", async (call, request, body) => {
  let sent: unknown;
  const api = ApiService(async (route, args) => {
    // Uses the real `requestPath`, so absent query values drop out as they do in use. The trip
    // through JSON turns dates into text and removes undefined fields.
    sent = [
      `${route.method} ${requestPath(route.pattern, args)}`,
      args.body && JSON.parse(JSON.stringify(args.body)),
    ];
    return { body: reply, status: 200 };
  });
  // The very same object must come back: the service neither copies the body nor returns the
  // status with it.
  expect(await call(api)).toBe(reply);
  expect(sent).toEqual([request, body]);
});

// `least` is the smallest reply that passes. It shows that 0 and an empty list count as content,
// and that `scheduledInstance` may be null because only `report` is required.
test.each<[(api: ApiService) => Promise<unknown>, least: object]>([
  [(api) => api.startReport({} as OngoingReportStart), { ongoingReportId: 0 }],
  [(api) => api.addReportCollaborators("r", [2]), { collaborators: [] }],
  [(api) => api.getOngoingReportChanges("r", new Date(0)), { syncTime: new Date(0) }],
  [(api) => api.getOngoingReport("r"), { report: {}, scheduledInstance: null }],
  [(api) => api.awardPoints([]), { totalPoints: 0 }],
])("an empty page is no answer to %s", async (call, least) => {
  const answering = (body: unknown) => ApiService(async () => ({ body, status: 200 }));
  // An empty text and an empty object both lack the fields, and neither may be read as "nothing
  // new".
  await expect(call(answering(""))).rejects.toThrow("lacks its content");
  await expect(call(answering({}))).rejects.toThrow("lacks its content");
  expect(await call(answering(least))).toBe(least);
});
