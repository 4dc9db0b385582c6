import type { Table } from "dexie";
import type { FlowSection } from "../src/engine/model.ts";
import type * as legacy from "../src/storage/legacy-db/repositories.ts";
import type * as main from "../src/storage/main-db/main-db.ts";
import type { UnitInstanceId } from "../src/storage/rows/unit-report.ts";
import type { Workflow } from "../src/storage/rows/workflow.ts";

type Legacy = typeof legacy;
type RowOf<Read> = Read extends () => Promise<(infer Row)[]> ? Row : never;

/** What the app takes for granted of the rows that it finds. */
export type Rows = {
  main: {
    [Store in keyof typeof main]: (typeof main)[Store] extends () => Table<infer Row, any> ? Row : never;
  };
  legacy: {
    activities: RowOf<Legacy["IDB_workflowsReadAll"]>;
    activities_tasks: RowOf<Legacy["IDB_actionTypesReadAll"]>;
    activity_overwrite: RowOf<Legacy["IDB_activityOverwritesReadAll"]>;
    calendar_events: RowOf<Legacy["IDB_calendarEventsReadAll"]>;
    campaigns: RowOf<Legacy["IDB_campaignsReadAll"]>;
    files: RowOf<Legacy["IDB_filesReadAll"]>;
    fixes: RowOf<Legacy["IDB_fixesReadAll"]>;
    forms: RowOf<Legacy["IDB_formsReadAll"]>;
    issues: RowOf<Legacy["IDB_issuesReadAll"]>;
    locationFocusLists: RowOf<Legacy["IDB_locationFocusListsReadAll"]>;
    location_ownerships: RowOf<Legacy["IDB_locationOwnershipsReadAll"]>;
    location_timeline_events: RowOf<Legacy["IDB_locationTimelineEventsReadAll"]>;
    locations: RowOf<Legacy["IDB_locationsReadAll"]>;
    process_flows: RowOf<Legacy["IDB_processFlowsReadAll"]>;
    report_status_updates: RowOf<Legacy["IDB_reportStatusUpdatesReadAll"]>;
    reports: RowOf<Legacy["IDB_reportsReadAll"]>;
    routed_units: RowOf<Legacy["IDB_routedUnitsReadAll"]>;
    smart_data: RowOf<Legacy["IDB_smartDatasReadAll"]>;
    smart_data_ordering: RowOf<Legacy["IDB_smartDataOrderingsReadAll"]>;
    smart_data_references: RowOf<Legacy["IDB_smartDataReferencesReadAll"]>;
    task_report: RowOf<Legacy["IDB_taskReportsReadAll"]>;
    unit_lists: RowOf<Legacy["IDB_unitListsReadAll"]>;
    unit_types: RowOf<Legacy["IDB_unitTypesReadAll"]>;
    units: RowOf<Legacy["IDB_unitsReadAll"]>;
  };
};

type Incomplete<Value> = Value extends Date | ((...args: any) => any)
  ? Value
  : Value extends object
    ? { [Key in keyof Value]?: Incomplete<Value[Key]> }
    : Value;

const noon = new Date("2026-12-01T12:00:00Z");
const nowhere = { lat: null, lon: null };
const flow = {
  id: "root",
  type: "section",
  steps: [{ id: "step", elements: [], conditionalRoutes: [], defaultRoute: "Step.EndOfSection" }],
} satisfies Incomplete<FlowSection>;
const procedure = { id: 3, name: "Harbour round" };
const activity = { id: 4, name: "Count the boats", type: "simple" };
const visited = {
  id: 5,
  locationId: 5,
  name: "North pier",
  address1: "1 Quay",
  address2: "",
  city: "Port",
  postCode: "P1",
  xCoord: 0,
  yCoord: 0,
};
const visitWorkflow = {
  id: 6,
  name: "Visit",
  type: "task",
  activities: [{ id: 4, position: 1, dependencies: [] }],
} satisfies Incomplete<Workflow>;
const instance = { description: "", teams: [{ id: 8, name: "Crew" }], showOverdue: true };
const unitInstance = {
  instanceId: "9" as UnitInstanceId,
  unit: { id: 9 },
  unitListItem: { id: 9 },
  reportedIssues: [],
  forms: [],
  infoPills: [],
  processFlow: [],
};

/**
 * The releases, each with its versions of the main, the device and the old database. The last one is in the making; the
 * line of one that has shipped never changes.
 */
export const releases: [number: string, versions: string][] = [
  ["earlier", "36/6/780"],
  ["70.2", "36/6/780"],
];

/**
 * A row of each store as the last release that shipped has left it on devices, in its versions of the databases. What
 * the next release adds does not belong here before that has shipped, too: devices lack it.
 */
export const leftOnDevices = {
  versions: { main: 36, device: 6, legacy: 780 },
  main: {
    posts: {
      id: "post",
      unit: 9,
      location: -1,
      workflow: -1,
      procedure: 3,
      createdAt: noon,
      createdBy: 1,
      lastModifiedAt: noon,
      lastModifiedBy: 1,
      lastModifiedType: "created",
      serverSyncTime: null,
      isDeleted: false,
      commentCount: 0,
      contentType: "text",
      status: "pendingSync",
    },
    userProfiles: { userId: 1, name: "Ann Lee", profileCircleColor: "blue", isDeleted: false },
    openReports: {
      clientId: "visit",
      startDate: { dateType: "IUnixTime", value: 0 },
      actionTypes: [activity],
      location: visited,
      workflow: visitWorkflow,
      exhaustiveAnswers: {},
      flowUnitIds: {},
    },
    doneReports: {
      clientId: "report",
      report: -1,
      title: null,
      author: 1,
      workflow: 7,
      procedure: 3,
      status: null,
      commentCount: 0,
      startDate: 0,
      endDate: 0,
      scheduledInstance: null,
      dueDate: null,
      isSyncing: true,
      showOverdue: null,
      description: null,
      teamDoneFor: null,
      subjectUnitId: null,
    },
    scheduledInstances: {
      ...instance,
      id: "due",
      schedule: 1,
      workflow: 7,
      subjectUnitId: -1,
      procedure: 3,
      startDate: 0,
      dueDate: 0,
      isDeleted: false,
      origin: null,
      createdBy: 1,
      oncePer: "oncePerUser",
      users: [],
    },
    unsyncedConfirmedActions: { clientId: "confirmed" },
    flowReports: {
      id: "report",
      status: "open",
      procedure,
      workflow: { id: 7, version: 1 },
      title: null,
      scheduledInstance: { ...instance, id: "due", dueDate: noon },
      startDate: noon,
      createdBy: 1,
      flowUnitIds: {},
      subjectUnitId: null,
      parentClientId: null,
      parentSubjectUnitId: null,
      progenitorClientId: null,
      uploadState: "pendingUpload",
      lastSyncTime: noon,
      coordinates: nowhere,
    },
    flowAnswers: {
      id: "answer",
      element: "question",
      latitude: null,
      longitude: null,
      report: "report",
      timestamp: noon,
      user: 1,
      oldAnswer: null,
      type: "number",
      value: 2,
    },
    photos: {
      fileName: "photo",
      dataURI: "data:,",
      extension: "png",
      status: "pendingUpload",
      reportClientId: null,
    },
    flowActionReports: {
      id: "action",
      status: "open",
      scheduledInstanceId: "due",
      scheduledInstance: null,
      flow,
      startDate: noon,
      createdBy: 1,
      coordinates: nowhere,
    },
    procedures: procedure,
    pointsAwardedEvents: { time: noon, pointIncrease: 5 },
    units: {
      kind: "KnownUnit",
      id: 9,
      type: 2,
      name: "Boat",
      data: {},
      parents: [],
      children: [],
      isDeleted: false,
    },
    notifications: { id: 1, type: "post-event", reason: "mention", createdAt: 0 },
    teams: { id: 8, name: "Crew", isDeleted: false },
    reportStatus: { id: 1, workflowId: 7, name: "Good", isActive: true, isDefault: true },
    oldWorkflows: { id: 7, numberOfVersions: 1, name: "Round", type: "guide", flow },
    filesMeta: {
      fileId: "file",
      fileName: "Plan",
      fileSizeInBytes: 1,
      extension: ".pdf",
      createdAt: noon,
      status: "Uploaded",
      fetchUrl: null,
    },
  },
  legacy: {
    activities: visitWorkflow,
    activities_tasks: activity,
    activity_overwrite: {
      id: 1,
      origin: { type: "location", data: 5 },
      activity: 4,
      field: "blocked",
      value: true,
    },
    calendar_events: { id: "event", startDate: noon, endDate: noon, location: 5, template: 6 },
    campaigns: procedure,
    files: { fileId: 1, fileName: "photo" },
    fixes: { fixId: 1 },
    forms: { id: 1, questions: [{ id: 1, type: "text", label: "Name" }], locations: [5] },
    issues: { id: 1 },
    locationFocusLists: {
      id: 1,
      locationFocusListId: 1,
      name: "First",
      range: { startDate: "2026-12-01", endDate: "2026-12-31" },
      locations: [{ id: 5, reports: [] }],
    },
    location_ownerships: { locationId: 5, owners: [{ userId: 1, name: "Ann Lee" }] },
    location_timeline_events: { id: 5, events: [{ type: "text" }] },
    locations: visited,
    process_flows: { id: 1, questions: [{ id: 1, type: "boolean", options: {} }] },
    report_status_updates: { id: 1, timestamp: noon, statusId: 1, originActivity: 4 },
    reports: { reportId: 1, clientId: "sent" },
    routed_units: {
      id: 1,
      originActivity: 4,
      destinationActivity: 10,
      section: [{ name: "ready", units: [{ id: 9 }] }],
    },
    smart_data: { id: 1, type: "location", key: "depth", source: "form" },
    smart_data_ordering: { source: "form", rank: 1 },
    smart_data_references: { reference: "5", ids: [1] },
    task_report: {
      id: 4,
      date: noon,
      report: { type: "report", storeId: 5, units: [unitInstance], reportType: "SIMPLE", sections: [] },
    },
    unit_lists: { id: 1, units: [] },
    unit_types: { id: 2, name: "Boats", parents: [] },
    units: { id: 9 },
  },
} satisfies Incomplete<Partial<Rows>> & { versions: object };
