/*
 * Describes the calls to the customer's server as data and turns them into functions that send
 * them. An entry of `operations` sends nothing: it returns the route, the arguments, and the rules
 * for reading the reply. `ApiService` wraps the entries, so that calling one builds its
 * description, passes it to the given request function, checks the reply for its required fields
 * and returns the body alone. The service's type is derived from the same table, so a new entry
 * needs no second declaration.
 */
import type { FileMeta } from "../storage/rows/file-meta.ts";
import type { ReportedInstance } from "../storage/rows/flow-report.ts";
import { HttpError } from "./http-error.ts";
import type { ApiRoute, RequestArgs, RequestFunction } from "./request.ts";
import { pingPatience, watchedPatience } from "./silence.ts";
import type * as Wire from "./wire.ts";

type Args<Field extends string = string> = RequestArgs & {
  /** Fields of the reply that people write: a time that somebody typed there stays text. */
  textFields?: readonly string[];
  /** Fields that every reply has. A gateway may answer with an empty page, which would read as "nothing left". */
  required?: readonly Field[];
};

/** One call of an operation: what is sent, and what comes back. */
type Call<Reply = void> = Args<keyof Reply & string> & { route: ApiRoute; reply?: Reply };

type Id = number | string;

/** The routes of a file sent in parts. The upload client sends them itself, with progress. */
export const uploadRoutes = {
  startMultipartUpload: { method: "POST", pattern: "/api/files/multipartUpload/start" },
  generateUploadPartUrl: { method: "POST", pattern: "/api/files/multipartUpload/generatePartUrl" },
  completeMultipartUpload: { method: "POST", pattern: "/api/files/multipartUpload/complete" },
} as const satisfies Record<string, ApiRoute>;

type Pattern = ApiRoute["pattern"];
/**
 * The route is set after the spread, so the arguments cannot replace it. `Field` is inferred from
 * `required`, which lets the return type `Call` refuse a field name that the reply does not have.
 */
const call = <Field extends string>(method: ApiRoute["method"], pattern: Pattern, args: Args<Field>) => ({
  ...args,
  route: { method, pattern },
});
const get = <Field extends string>(pattern: Pattern, args: Args<Field> = {}) => call("GET", pattern, args);
/**
 * The body may be undefined, in which case the request is sent without one.
 */
const post = <Field extends string>(pattern: Pattern, body: unknown, args: Args<Field> = {}) =>
  call("POST", pattern, { ...args, body });

/** Somebody waits for the answer. Asked again, the server does nothing twice. */
const watched = { patience: watchedPatience };

/** What people write into workflows, procedures and schedules. */
const written = ["name", "title", "text", "description", "label", "value"];

/**
 * Required of the syncs that send a cursor. If a reply lacked `syncTime`, there would be no time
 * to start the next sync from.
 */
const teamSync = ["syncTime", "teams"] as const;

/** Every REST operation of the customer's server: its arguments, where each goes, and what it answers. */
const operations = {
  // The patience is a parameter because a sync pings with a different one than a plain check does.
  ping: (patience = pingPatience): Call => get("/api/ping", { patience }),
  // An absent or empty `batchId` is left out of the body altogether.
  addLogs: (metadata: unknown, logs: unknown[], batchId?: string): Call =>
    post("/api/logs", { metadata, logs, ...(batchId && { batchId }) }),

  getFile: (
    fileId: string,
    query: { thumbnail?: boolean | string; doNotRedirect?: boolean } = {},
    patience = watchedPatience,
  ): Call<string> => get("/api/files/:fileId", { params: { fileId }, query, patience }),
  // A file may be named like a time, such as "2026-01-01T10:00Z"; as a text field its name is not
  // made a date.
  getFileMeta: (fileId: string): Call<FileMeta> =>
    get("/api/files/:fileId/meta", {
      params: { fileId },
      textFields: ["fileName"],
      required: ["fileId"],
      ...watched,
    }),
  // An empty `fileMeta` list is a valid reply; only a missing one is refused.
  getFileMetaBulk: (
    body: { fileIds: string[] },
    patience = watchedPatience,
  ): Call<{ fileMeta: FileMeta[] }> =>
    post("/api/files/meta/bulk", body, { textFields: ["fileName"], required: ["fileMeta"], patience }),
  generateUploadUrl: (body: unknown): Call => post("/api/files/generateUploadUrl", body),
  // Takes its route from `uploadRoutes`, so this call and the upload client cannot come to use
  // different addresses.
  startMultipartUpload: (body: { fileId: string; mimeType: string }): Call<{ uploadId: string }> => ({
    route: uploadRoutes.startMultipartUpload,
    body,
  }),
  generateUploadPartUrl: (body: {
    part: number;
    fileId: string;
    uploadId: string;
  }): Call<{ uploadUrl: string }> => ({ route: uploadRoutes.generateUploadPartUrl, body }),
  // With `shouldTranscode` false the query is undefined, so the address carries no such value
  // instead of "false".
  completeMultipartUpload: (body: Wire.UploadedParts, shouldTranscode = false): Call => ({
    route: uploadRoutes.completeMultipartUpload,
    body,
    query: onlyIf(shouldTranscode, { shouldTranscode }),
  }),

  // A total of 0 passes the check, since only null and undefined count as missing.
  awardPoints: (pointsAwardedEvents: unknown[]): Call<{ totalPoints: number }> =>
    post("/api/gamification/awardPoints", { pointsAwardedEvents }, { required: ["totalPoints"] }),

  deleteAction: (id: Id): Call => call("DELETE", "/api/actions/:id", { params: { id }, ...watched }),
  editAction: (id: Id, body: Wire.ActionEdit): Call =>
    call("PATCH", "/api/actions/:id", { params: { id }, body, ...watched }),

  addSchedule: (body: Wire.ServerRow): Call => post("/api/schedules", body, watched),
  createSchedule: (body: unknown): Call => post("/api/schedules/create", body),
  // The pattern has no params, so both numbers go into the query:
  // "/api/schedules?procedure=3&workflow=4".
  getSchedule: (procedure: number, workflow: number): Call =>
    get("/api/schedules", { query: { procedure, workflow } }),
  // `sendWorkflowActions` goes into the body beside the cursor, not into the query.
  syncTodo: (cursor: Wire.Cursor): Call<Wire.TodoSync> =>
    post(
      "/api/schedules/syncTodo",
      { ...syncBody(cursor), sendWorkflowActions: true },
      { textFields: written, required: ["scheduledInstances", ...teamSync] },
    ),

  // A reply without `doneReports` fails, while an empty list means that there is nothing new.
  syncDone: (cursor: Wire.Cursor): Call<Wire.DoneSync> =>
    post("/api/reports/syncDone", syncBody(cursor), {
      textFields: written,
      required: ["doneReports", ...teamSync],
    }),
  confirmAction: (body: Wire.ActionConfirmation): Call => post("/api/reports/confirmAction", body),

  createProcedure: (body: unknown): Call => post("/api/procedures", body),
  getProcedure: (id: number): Call => get("/api/procedures/:id", { params: { id } }),
  // `includeDeleted` is sent only when true, unlike in `getWorkflow`, which sends it either way.
  syncProcedures: (cursor: Wire.Cursor, includeDeleted = false): Call<Wire.ProcedureSync> =>
    post("/api/procedures/sync", syncBody(cursor), {
      query: onlyIf(includeDeleted, { includeDeleted }),
      textFields: written,
      required: ["procedures", ...teamSync],
    }),

  addWorkflow: (procedure: number, body: unknown): Call =>
    post("/api/procedures/:procedure/workflows", body, { params: { procedure } }),
  editWorkflow: (procedure: number, workflow: number, body: unknown): Call =>
    call("PUT", "/api/procedures/:procedure/workflows/:workflow", { params: { procedure, workflow }, body }),
  // An undefined version drops out of the query, but `includeDeleted` is sent even when false:
  // `getWorkflow(3)` asks for "/api/workflows/3?includeDeleted=false".
  getWorkflow: (
    id: number,
    workflowVersion?: number,
    includeDeleted = false,
    patience = watchedPatience,
  ): Call<{ workflow: Wire.ServerRow }> =>
    get("/api/workflows/:id", {
      params: { id },
      query: { workflowVersion, includeDeleted },
      textFields: written,
      required: ["workflow"],
      patience,
    }),
  // The two switches travel apart: `sendAll` in the body, `includeUnitSubjectType` in the query,
  // where it is left out when false.
  syncFlowWorkflows: (cursor: Wire.Cursor, includeUnitSubjectType = true): Call<Wire.WorkflowSync> =>
    post(
      "/api/workflows/sync",
      { ...syncBody(cursor), sendAll: true },
      {
        query: onlyIf(includeUnitSubjectType, { includeUnitSubjectType }),
        textFields: written,
        required: ["workflows", ...teamSync],
      },
    ),

  // The time goes into the query here, where `requestPath` writes it as ISO text. It needs no
  // `syncBody`, as there is no body and no list of teams.
  syncUnits: (lastSyncTime: Date): Call<Wire.UnitSync> =>
    get("/api/units", {
      query: { lastSyncTime },
      textFields: ["name", "data"],
      required: ["units", "syncTime"],
    }),
  getAllUnitTypesWithNames: (): Call => get("/api/unitsTypesWithNames"),

  // Version 1 is expressed by sending no version; from 2 on it is added. `richText` is sent in
  // both cases.
  getCommentTimeline: (id: Id, version: number, richText: boolean): Call<{ timeline: Wire.ServerRow[] }> =>
    get("/api/posts/:id/timeline", {
      params: { id },
      query: { richText, ...onlyIf(version > 1, { version }) },
      textFields: written,
      required: ["timeline"],
      ...watched,
    }),
  editComment: (id: Id, text: unknown): Call =>
    call("PATCH", "/api/posts/comments/:id", { params: { id }, body: { text }, ...watched }),
  removeComment: (id: Id): Call => call("DELETE", "/api/posts/comments/:id", { params: { id }, ...watched }),

  markNotificationsAsRead: (postComments: Id[], postEvents: Id[]): Call =>
    post("/api/notifications/markAsRead", { postComments, postEvents }),
  // The list of notifications in the body is always empty. `lastSyncTime` may stay a `Date`,
  // because writing the body as JSON makes it ISO text.
  syncNotifications: (lastSyncTime: Date, version: number): Call<Wire.NotificationSync> =>
    post(
      "/api/notifications/syncNotifications",
      { notifications: [], lastSyncTime },
      {
        query: onlyIf(version > 1, { version }),
        textFields: written,
        required: ["notifications", "syncTime"],
      },
    ),

  // `deletions` is required too, so a reply without it is not taken to mean that no team was
  // deleted.
  syncTeams: (lastSyncTime: Date): Call<Wire.TeamListSync> =>
    get("/api/teams/syncTeams", {
      query: { lastSyncTime },
      textFields: ["name"],
      required: ["teams", "deletions", "syncTime"],
    }),
  syncReportStatuses: (lastSyncTime: Date): Call<Wire.ReportStatusSync> =>
    get("/api/reportStatuses", {
      query: { lastSyncTime },
      textFields: ["name"],
      required: ["reportStatuses", "syncTime"],
    }),

  startReport: (ongoingReport: Wire.OngoingReportStart): Call<{ ongoingReportId: number }> =>
    post("/api/report", { ongoingReport }, { required: ["ongoingReportId"] }),
  streamAnswers: (clientId: string, answers: unknown[]): Call =>
    post("/api/reports/answer", { clientId, answers }),
  // An undefined `doSendNotifications` drops out of the query, whereas false is sent as "false",
  // so the two are different requests.
  finalizeReport: (reportClientId: string, doSendNotifications?: boolean): Call =>
    post("/api/reports/:reportClientId/finalize", undefined, {
      params: { reportClientId },
      query: { doSendNotifications },
    }),
  cancelReport: (reportClientId: string): Call =>
    call("DELETE", "/api/reports/:reportClientId/cancel", { params: { reportClientId } }),
  // The report's id goes into the body, since this pattern has no place for it.
  addReportCollaborators: (
    reportClientId: string,
    collaborators: readonly number[],
  ): Call<{ collaborators: number[] }> =>
    call("PUT", "/api/reports/collaborators", {
      body: { reportClientId, collaborators },
      required: ["collaborators"],
    }),
  getCollaborativeReports: (): Call<{ ongoingReports: string[] }> =>
    get("/api/reports/collaborative", { required: ["ongoingReports"] }),
  // `scheduledInstance` may rightly be null. Listing it under `required` would refuse such
  // replies, because the check treats null as missing.
  getOngoingReport: (
    reportClientId: string,
  ): Call<{ report: Wire.OngoingReport; scheduledInstance: ReportedInstance | null }> =>
    get("/api/reports/ongoing", {
      query: { reportClientId },
      textFields: [...written, "subjectUnitData"],
      required: ["report"],
    }),
  // Only `syncTime` is required, so a reply in which nothing else is present is accepted.
  getOngoingReportChanges: (reportClientId: string, lastSyncTime: Date): Call<Wire.OngoingReportChanges> =>
    get("/api/reports/:reportClientId/ongoingChanges", {
      params: { reportClientId },
      query: { lastSyncTime },
      textFields: written,
      required: ["syncTime"],
    }),
  // Both fields may be null, so neither can be required. Both are written by people and therefore
  // stay text.
  getReportTitle: (id: Id): Call<{ title: string | null; workflowName: string | null }> =>
    get("/api/reports/:id/title", { params: { id }, textFields: ["title", "workflowName"], ...watched }),
  getUnfinalizedReports: (): Call => get("/api/reports/unfinalized"),
  removeReport: (id: number): Call => call("DELETE", "/api/reports/:id", { params: { id } }),
} satisfies Record<string, (...args: any[]) => Call<any>>;

type Operations = typeof operations;
/**
 * Takes the reply type out of the `Call` that an operation returns.
 */
type ReplyOf<Operation> = Operation extends (...args: any[]) => Call<infer Reply> ? Reply : never;

/**
 * Has the same names and parameters as `operations`, but each function gives a promise of the
 * reply instead of a description of the call.
 */
export type ApiService = {
  [Name in keyof Operations]: (...args: Parameters<Operations[Name]>) => Promise<ReplyOf<Operations[Name]>>;
};

/** The operations, sent by the given request function. */
export function ApiService(request: RequestFunction): ApiService {
  const bind =
    (name: string, operation: (...args: any[]) => Args & { route: ApiRoute }) =>
    async (...args: unknown[]) => {
      // Takes off the rules for reading the reply, so that `requestArgs` holds only what concerns
      // the request. The operation runs inside the async function, so an error while building the
      // call becomes a rejected promise.
      const { route, textFields, required = [], ...requestArgs } = operation(...args);
      const { body } = await request(route, requestArgs, textFields);
      // `body?.` also covers a null body. Null and undefined count as missing, while 0, an empty
      // text and an empty list pass: `{ totalPoints: 0 }` is a full answer, `{}` is not.
      if (required.some((field) => body?.[field] == null)) {
        throw new HttpError(`The answer to ${name} lacks its content`);
      }
      return body;
    };
  return Object.fromEntries(
    Object.entries(operations).map(([name, operation]) => [name, bind(name, operation)]),
  ) as ApiService;
}

/**
 * Picks the two fields by name, so anything else a cursor object carries is not sent. An invalid
 * date makes `toISOString` throw, and then no request goes out.
 */
function syncBody({ lastSyncTime, teams }: Wire.Cursor) {
  return { lastSyncTime: lastSyncTime.toISOString(), teams };
}

/**
 * Gives undefined when the condition fails. That adds nothing, whether it is used as a whole query
 * or spread into one.
 */
function onlyIf<Part extends object>(condition: boolean, part: Part): Part | undefined {
  return condition ? part : undefined;
}
