/** How far the incremental sync of one kind of record has come. The epoch asks for everything. */
export type SyncParams = { lastSyncTime: Date; teams: number[] };

export const syncParamsKeys = [
  "syncParamsActivityWorkflows",
  "syncParamsFlowWorkflows",
  "syncParamsDoneReports",
  "syncParamsTodos",
  "syncParamsNotifications",
  "syncParamsPosts",
  "syncParamsProcedures",
  "syncParamsTeams",
  "syncParamsUserProfiles",
  "syncParamsUnits",
  "syncParamsReportStatuses",
] as const;

export type SyncParamsKey = (typeof syncParamsKeys)[number];

export const neverSynced = (): SyncParams => ({ lastSyncTime: new Date(0), teams: [] });
