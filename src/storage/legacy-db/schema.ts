import type { legacyStores } from "../stored-data.ts";

export const IDB_databaseName = "MURE5.5.0";
export const IDB_databaseVersion = 780;

/**
 * Under it local storage keeps the times of the last syncs. It names the version: a new one starts with no times, and so
 * downloads everything.
 */
export const IDB_lastUpdateName = `lastUpdate${IDB_databaseVersion}` as const;

export type StoreSchema = { name: string; options: IDBObjectStoreParameters };

const keyed = (name: keyof typeof legacyStores, keyPath: string): StoreSchema => ({
  name,
  options: { keyPath },
});
const numbered = (name: keyof typeof legacyStores, keyPath: string): StoreSchema => ({
  name,
  options: { keyPath, autoIncrement: true },
});

/** Every store, in the order in which they are created. None has an index. */
export const IDB_schema: StoreSchema[] = [
  numbered("files", "fileId"),
  keyed("activities", "id"),
  keyed("activities_tasks", "id"),
  keyed("task_report", "id"),
  keyed("calendar_events", "id"),
  keyed("locationFocusLists", "locationFocusListId"),
  keyed("location_timeline_events", "id"),
  keyed("location_ownerships", "locationId"),
  keyed("locations", "locationId"),
  numbered("reports", "reportId"),
  keyed("issues", "id"),
  keyed("smart_data", "id"),
  keyed("smart_data_references", "reference"),
  keyed("smart_data_ordering", "source"),
  numbered("fixes", "fixId"),
  numbered("units", "id"),
  numbered("unit_types", "id"),
  numbered("unit_lists", "id"),
  numbered("forms", "id"),
  numbered("campaigns", "id"),
  keyed("process_flows", "id"),
  numbered("routed_units", "id"),
  numbered("activity_overwrite", "id"),
  numbered("report_status_updates", "id"),
  { name: "language_overrides", options: {} },
];
