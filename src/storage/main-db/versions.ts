/*
 * Lays down, version by version, the stores and indexes of the main database and the changes to
 * rows that go with them. A device that holds an older version passes through the later entries in
 * order, so a step can build on what an earlier one left. One at 13, for example, loses two rows
 * of `endpoints` at 14, and 15 then moves only the remaining cursors to `lookup`. Where no
 * database exists yet, Dexie creates the newest layout at once and runs no upgrade.
 */
import type { Version } from "../declare-database.ts";
import {
  markFilesAsPdf,
  moveCursorsToLookup,
  removeScheduleReminders,
  renameRepetitions,
  setReportsAndCompletionDates,
  startAfresh,
  tidySchedules,
} from "./upgrade-steps.ts";

/**
 * New entries go at the end with a higher number, though numbers may be skipped, as from 32 to 34.
 * An entry names only the stores it changes, but gives the whole list of indexes for them: an
 * index left out is dropped, as `schedule` is from `scheduledInstances` at 7. The first name is
 * the primary key; an empty one means that the key is passed with each write. Null removes a store
 * with its rows. An upgrade needs its stores and indexes by then: `startAfresh` writes to
 * `lookup`, made at 2.
 */
export const mainVersions: readonly Version[] = [
  {
    version: 1,
    stores: {
      endpoints: "name",
      posts: "id, unit, [unit+location], procedure, fileId, status",
      files: "fileId, url",
      fileContent: "",
      userProfiles: "userId",
    },
  },
  { version: 2, stores: { lookup: "" } },
  {
    version: 3,
    stores: {
      openReports: "",
      doneReports: "clientId, startDate, [scheduledInstance+startDate], dueDate, scheduledInstance",
      scheduledInstances: "id, dueDate, schedule, [schedule+startDate], [schedule+dueDate]",
    },
  },
  { version: 4, upgrade: markFilesAsPdf },
  {
    version: 5,
    stores: { posts: "id, unit, [unit+location], procedure, fileId, status, reportClientId" },
  },
  { version: 6, stores: { unsyncedConfirmedActions: "clientId" } },
  {
    version: 7,
    stores: {
      scheduledInstances: "id, dueDate",
      flowReports: "id, status, completedDate",
      flowAnswers: "id, report",
    },
  },
  { version: 8, upgrade: renameRepetitions },
  { version: 9, stores: { photos: "fileName, status" } },
  { version: 10, stores: { flowActionReports: "id, scheduledInstanceId, status" } },
  { version: 11 },
  { version: 12, stores: { procedures: null } },
  { version: 13, stores: { procedures: "id" } },
  { version: 14, upgrade: tidySchedules },
  { version: 15, upgrade: moveCursorsToLookup },
  { version: 16, stores: { pointsAwardedEvents: "time" } },
  // The device database took these two over, and `cachedImages` below; it reads them when it is upgraded.
  { version: 17, stores: { uploads: ", groupId", fileChunks: "" } },
  { version: 18, stores: { units: "id, type" }, upgrade: startAfresh("syncParamsUnits") },
  { version: 19, upgrade: startAfresh("syncParamsActivityWorkflows", "syncParamsFlowWorkflows") },
  { version: 20, stores: { notifications: "id, createdAt" } },
  { version: 21, stores: { teams: "id" }, upgrade: startAfresh("syncParamsTeams") },
  {
    version: 22,
    stores: { reportStatus: "id, workflowId" },
    upgrade: startAfresh("syncParamsReportStatuses"),
  },
  { version: 23, stores: { oldWorkflows: "[id+numberOfVersions]" } },
  { version: 24, stores: { flowReports: "id, status, completedDate, progenitorClientId" } },
  { version: 25, stores: { photos: "fileName, status, reportClientId" } },
  { version: 26, stores: { cachedImages: "" } },
  { version: 27, upgrade: startAfresh("syncParamsUserProfiles") },
  { version: 28, stores: { logs: "++logId, timestamp" } },
  { version: 29, upgrade: removeScheduleReminders },
  {
    version: 30,
    stores: {
      flowReports: "id, status, startDate, completedDate, progenitorClientId",
      flowAnswers: "id, report, [report+uploadState]",
    },
  },
  {
    version: 31,
    stores: {
      flowReports: "id, status, startDate, completedDate, cancelledDate, unassignedDate, progenitorClientId",
    },
  },
  { version: 32, stores: { flowAnswers: "id, report, uploadState, [report+uploadState]" } },
  { version: 34, upgrade: setReportsAndCompletionDates },
  {
    version: 35,
    stores: {
      filesMeta: "fileId, fileName, fileSizeInBytes, extension, createdAt, status, fetchUrl",
    },
  },
  // Closes the tabs of releases that write units without the list `activeUnits`. The list itself is made later: there may
  // be no room for it, and then the database would not open.
  { version: 36 },
];
