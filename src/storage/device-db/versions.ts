import type Dexie from "dexie";

export function declareDeviceVersions(database: Dexie): void {
  database.version(6).stores({
    deviceLookup: "",
    deviceInProgressData: "++id, [customerId+userId]",
    uploads: ", groupId",
    fileChunks: "",
    deviceCompletedData: "++id",
    recentUsers: "&id",
    cachedImages: "",
  });
}
