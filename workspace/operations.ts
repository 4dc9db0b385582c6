/**
 * Everything that the customer's server can be asked, with the fields that each request carries.
 * A name that ends in "?" may be missing; a field that isn't listed is refused.
 * Routing, validation and the handlers' types all come from here.
 */

const syncBody = ["lastSyncTime", "teams"] as const;
/**
 * Shared by calendar.add, which puts data before and createdDate after these fields, and
 * calendar.update, which puts id and data before them. A field added here without "?" becomes
 * required in both.
 */
const calendarEvent = ["startDate", "endDate", "recurring", "location?", "campaign?", "template"] as const;

/**
 * Each route is a verb, one space and a path, in which a part such as :fileId stands for a value.
 * An entry without a body or query accepts no fields there, while the body "any" has no list to be
 * held against. The constant assertion keeps every name as a literal, which the types below need
 * to see the "?". The test of the operations expects the app's service to ask for each of these
 * except addFileMeta, so a new entry here needs its counterpart there.
 */
const restOperations = {
  ping: { route: "GET /api/ping" },
  addLogs: { route: "POST /api/logs", body: ["metadata", "logs", "batchId?"] },

  getFile: { route: "GET /api/files/:fileId", query: ["thumbnail?", "doNotRedirect?"] },
  getFileMeta: { route: "GET /api/files/:fileId/meta" },
  getFileMetaBulk: { route: "POST /api/files/meta/bulk", body: ["fileIds"] },
  addFileMeta: {
    route: "POST /api/files/meta",
    body: ["fileId", "extension", "createdAt", "fileName", "fileSizeInBytes"],
  },
  generateUploadUrl: { route: "POST /api/files/generateUploadUrl", body: "any" },
  startMultipartUpload: { route: "POST /api/files/multipartUpload/start", body: ["fileId", "mimeType"] },
  generateUploadPartUrl: {
    route: "POST /api/files/multipartUpload/generatePartUrl",
    body: ["part", "fileId", "uploadId"],
  },
  completeMultipartUpload: {
    route: "POST /api/files/multipartUpload/complete",
    body: ["eTags", "uploadId", "fileId"],
    query: ["shouldTranscode?"],
  },

  awardPoints: { route: "POST /api/gamification/awardPoints", body: ["pointsAwardedEvents"] },

  deleteAction: { route: "DELETE /api/actions/:id" },
  editAction: { route: "PATCH /api/actions/:id", body: ["dueDate", "description", "users", "teams"] },
  addSchedule: {
    route: "POST /api/schedules",
    body: [
      ...["startDate", "dueDate", "oncePer", "timezone", "showOverdue", "description", "origin"],
      ...["users", "teams", "workflow?", "procedure?"],
    ],
  },
  createSchedule: { route: "POST /api/schedules/create", body: "any" },
  getSchedule: { route: "GET /api/schedules", query: ["procedure", "workflow"] },
  syncTodo: { route: "POST /api/schedules/syncTodo", body: [...syncBody, "sendWorkflowActions"] },
  syncDone: { route: "POST /api/reports/syncDone", body: syncBody },
  confirmAction: {
    route: "POST /api/reports/confirmAction",
    body: [
      "clientId",
      "coordinates",
      "scheduledInstance",
      "startDate",
      "endDate",
      "answers?",
      "teamDoneFor?",
    ],
  },

  createProcedure: { route: "POST /api/procedures", body: "any" },
  getProcedure: { route: "GET /api/procedures/:id" },
  syncProcedures: { route: "POST /api/procedures/sync", body: syncBody, query: ["includeDeleted?"] },
  addWorkflow: { route: "POST /api/procedures/:procedure/workflows", body: "any" },
  editWorkflow: { route: "PUT /api/procedures/:procedure/workflows/:workflow", body: "any" },
  getWorkflow: { route: "GET /api/workflows/:id", query: ["workflowVersion?", "includeDeleted"] },
  syncFlowWorkflows: {
    route: "POST /api/workflows/sync",
    body: [...syncBody, "sendAll"],
    query: ["includeUnitSubjectType?"],
  },
  syncUnits: { route: "GET /api/units", query: ["lastSyncTime"] },
  getAllUnitTypesWithNames: { route: "GET /api/unitsTypesWithNames" },

  getCommentTimeline: { route: "GET /api/posts/:id/timeline", query: ["richText", "version?"] },
  editComment: { route: "PATCH /api/posts/comments/:id", body: ["text"] },
  removeComment: { route: "DELETE /api/posts/comments/:id" },
  markNotificationsAsRead: {
    route: "POST /api/notifications/markAsRead",
    body: ["postComments", "postEvents"],
  },
  syncNotifications: {
    route: "POST /api/notifications/syncNotifications",
    body: ["notifications", "lastSyncTime"],
    query: ["version?"],
  },

  syncTeams: { route: "GET /api/teams/syncTeams", query: ["lastSyncTime"] },
  syncReportStatuses: { route: "GET /api/reportStatuses", query: ["lastSyncTime"] },

  startReport: { route: "POST /api/report", body: ["ongoingReport"] },
  streamAnswers: { route: "POST /api/reports/answer", body: ["clientId", "answers"] },
  finalizeReport: { route: "POST /api/reports/:reportClientId/finalize", query: ["doSendNotifications?"] },
  cancelReport: { route: "DELETE /api/reports/:reportClientId/cancel" },
  addReportCollaborators: {
    route: "PUT /api/reports/collaborators",
    body: ["reportClientId", "collaborators"],
  },
  getCollaborativeReports: { route: "GET /api/reports/collaborative" },
  getOngoingReport: { route: "GET /api/reports/ongoing", query: ["reportClientId"] },
  getOngoingReportChanges: {
    route: "GET /api/reports/:reportClientId/ongoingChanges",
    query: ["lastSyncTime"],
  },
  getReportTitle: { route: "GET /api/reports/:id/title" },
  getUnfinalizedReports: { route: "GET /api/reports/unfinalized" },
  removeReport: { route: "DELETE /api/reports/:id" },
} as const;

/** Server methods are all posted to /api/websocket/<name>; the list is the body's. */
const serverMethods = {
  "user.get": [],
  "user.update": ["prefs?", "language?", "name?", "nickname?", "jobTitle?"],
  "user.syncProfiles": ["lastSyncTime"],
  info: [],
  "serverPreferences.get": [],
  "invites.recommendUser": ["email"],

  "sync.v2": ["since", "shouldFilterUnitListItemsByDate"],
  "sync.info": ["deviceId", "os", "pendingReports", "currentVersion"],
  "forms.getAll": ["since", "shouldFilterQuestionsOnDate"],
  "buzz.getFixes": ["since"],
  "workflows.sync": ["lastSyncTime"],
  "v2.processFlow.getAll": ["since"],

  "v2.calendar.get": [],
  "calendar.add": ["data", ...calendarEvent, "createdDate"],
  "calendar.update": ["id", "data", ...calendarEvent],
  "calendar.delete": ["id"],

  "v2.timeline.getAll": ["spec", "locations"],
  "timeline.set": ["date", "type", "item", "location"],

  "locations.getAll": [],
  "locations.addWithFocusLists": ["location", "focusLists"],
  "locations.addStore": ["location"],
  "locations.removeStore": ["location"],
  "locations.search": ["locationName"],
  "locations.getLocationsInRadius": ["lat", "lng", "radius"],
  "v2.locations.getOwnerships": [],

  "v2.reports.add": [
    ...["clientId", "createPost", "event", "startDate", "endDate", "coordinates", "answers"],
    ...["reportedActionList", "parentClientId?", "scheduledInstance?", "location?", "subjectUnitId?"],
    ...["subjectUnitVersion?", "teamDoneFor?", "workflowVersion?", "flowUnitIds?", "title?", "post?"],
  ],
  "v2.reports.get": ["id"],
  "v2.reports.editStatus": ["id", "status"],
  "file.put": ["fileName", "file", "type"],

  "v2.smartData.add": ["key", "value", "type", "source", "targets"],
  "v2.smartData.edit": ["id", "key", "value"],
  "v2.smartData.delete": ["id"],
  "v2.smartData.get": ["spec"],

  "posts.sync": ["posts", "lastSyncTime", "teams", "includeNewPostTypes"],
  "posts.get": ["posts"],
  "posts.getContentPageOrder": ["target"],
  "postComments.add": ["id", "post", "text"],

  "leaderboard.refreshV2": [],
  "debug.dump": ["chunkIndex?", "dump"],
} as const;

type RestOperation = keyof typeof restOperations;
type ServerMethod = keyof typeof serverMethods;
/**
 * Both halves are taken from the keys of the lists, so a new entry extends this type by itself.
 */
export type OperationName = RestOperation | ServerMethod;

/**
 * One shape for both kinds of operation. The names in body and query still carry their "?", and
 * path still has its placeholders. Only a body can be "any"; a query is always a list.
 */
export type Operation = {
  name: OperationName;
  verb: "GET" | "POST" | "PUT" | "PATCH" | "DELETE";
  path: string;
  body: readonly string[] | "any";
  query: readonly string[];
};

/**
 * Gives all REST entries a common shape in which body and query may be missing, so that the
 * defaults can be filled in below.
 */
type ListedOperation = { route: string; body?: Operation["body"]; query?: readonly string[] };

/**
 * Flattens both lists into one, REST operations first. ping becomes GET /api/ping with an empty
 * body and query list, and file.put becomes POST /api/websocket/file.put with fileName, file and
 * type as its body. Server methods have no query fields.
 */
export const operations: Operation[] = [
  ...Object.entries(restOperations).map(([name, listed]) => {
    // A missing list becomes an empty one, not "any", so leaving out the body in an entry means
    // that no field is expected.
    const { route, body = [], query = [] }: ListedOperation = listed;
    // split only promises strings, so the cast vouches for the verb and the compiler won't notice
    // a misspelt one. A second space in a route would cut off the rest of its path.
    const [verb, path] = route.split(" ") as [Operation["verb"], string];
    return { name: name as RestOperation, verb, path, body, query };
  }),
  ...Object.entries(serverMethods).map(([name, body]) => ({
    name: name as ServerMethod,
    verb: "POST" as const,
    path: `/api/websocket/${name}`,
    body,
    query: [],
  })),
];

/**
 * Turns a list of names into an object type. Names without "?" become required keys; the others go
 * into the second half as optional ones. The body of addLogs, for example, becomes { metadata:
 * any; logs: any } & { batchId?: any }. Something that isn't a list, which here is "any", gives an
 * object with whatever keys. Only the names are checked, since each value is any.
 */
type Fields<List> = List extends readonly (infer Name extends string)[]
  ? { [Key in Name as Key extends `${string}?` ? never : Key]: any } & {
      /**
       * Takes the "?" off the name, so that the key is batchId and not "batchId?". Mapping a key
       * to never drops it, which is how each half leaves out the names of the other.
       */
      [Key in Name as Key extends `${infer Bare}?` ? Bare : never]?: any;
    }
  : Record<string, any>;

/**
 * Finds the type of a request's body from the operation's name, at compile time only. Server
 * methods are asked about first, because their entry is the list itself, while a REST entry holds
 * it under body. BodyOf<"calendar.delete"> is an object with id, BodyOf<"createSchedule"> takes
 * any keys, and BodyOf<"ping"> has no body listed and so becomes Record<string, never>, which
 * allows no field with a value.
 */
export type BodyOf<Name extends OperationName> = Name extends ServerMethod
  ? Fields<(typeof serverMethods)[Name]>
  : Name extends RestOperation
    ? (typeof restOperations)[Name] extends { body: infer List }
      ? Fields<List>
      : Record<string, never>
    : never;
