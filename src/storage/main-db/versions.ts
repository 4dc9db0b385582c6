import type Dexie from "dexie";

export function declareMainVersions(database: Dexie): void {
  database.version(35).stores({
    endpoints: "name",
    posts: "id, unit, [unit+location], procedure, fileId, status, reportClientId",
    files: "fileId, url",
    fileContent: "",
    userProfiles: "userId",
    lookup: "",
    openReports: "",
    doneReports: "clientId, startDate, [scheduledInstance+startDate], dueDate, scheduledInstance",
    scheduledInstances: "id, dueDate",
    unsyncedConfirmedActions: "clientId",
    flowReports: "id, status, startDate, completedDate, cancelledDate, unassignedDate, progenitorClientId",
    flowAnswers: "id, report, uploadState, [report+uploadState]",
    photos: "fileName, status, reportClientId",
    flowActionReports: "id, scheduledInstanceId, status",
    procedures: "id",
    pointsAwardedEvents: "time",
    uploads: ", groupId",
    fileChunks: "",
    units: "id, type",
    notifications: "id, createdAt",
    teams: "id",
    reportStatus: "id, workflowId",
    oldWorkflows: "[id+numberOfVersions]",
    cachedImages: "",
    logs: "++logId, timestamp",
    filesMeta: "fileId, fileName, fileSizeInBytes, extension, createdAt, status, fetchUrl",
  });
}
