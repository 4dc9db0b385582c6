/*
 * Gives typed access to the rows of the legacy database, store by store. Small factories bind a
 * store name and a row type, and most exports are simply their results; functions that log, filter
 * or use a store without a key path are written out. Each call gets the connection afresh and
 * hands it to the raw helpers. Row types are only asserted by the type arguments, so nothing
 * checks at run time that a stored row fits.
 */
import type { Logger } from "../../base/log/logger.ts";
import type { CalendarEvent } from "../rows/calendar-event.ts";
import type { Campaign } from "../rows/campaign.ts";
import type { FocusList } from "../rows/focus-list.ts";
import type { Form } from "../rows/form.ts";
import type { Fix, Issue } from "../rows/issue-and-fix.ts";
import type { LegacyReport } from "../rows/legacy-report.ts";
import type { LegacyUnit, UnitList, UnitType } from "../rows/legacy-unit.ts";
import type { Location, LocationOwnership } from "../rows/location.ts";
import type { LocationTimeline } from "../rows/location-timeline.ts";
import type { FileRecord } from "../rows/photo.ts";
import type { ProcessFlow } from "../rows/process-flow.ts";
import type { SmartDataItem, SmartDataOrdering, SmartDataReference } from "../rows/smart-data.ts";
import type {
  ActivityOverwrite,
  ReportStatusUpdate,
  RoutedUnits,
  TaskReport,
} from "../rows/visit-results.ts";
import type { ActionType, Workflow } from "../rows/workflow.ts";
import { IDB_connection } from "./connection.ts";
import { Util_hasMetaSoftDeleted } from "./meta-flags.ts";
import {
  IDB_clear,
  IDB_deleteKeys,
  IDB_get,
  IDB_getAll,
  IDB_getAllKeys,
  IDB_getMany,
  IDB_getMap,
  IDB_put,
  IDB_putMany,
  IDB_putMap,
} from "./raw.ts";

/**
 * IndexedDB keeps 5 and "5" apart, so an id must be passed in the type with which it was stored.
 */
type Key = number | string;

// Each looks the connection up when it is called: the data cleanse replaces it.
const read =
  <Row, RowKey extends Key = number>(store: string) =>
  async (key: RowKey): Promise<Row | undefined> =>
    IDB_get(IDB_connection(), store, key);
/**
 * `Row` occurs in the result alone, so the compiler cannot notice a type argument that does not
 * belong to the store.
 */
const readAll =
  <Row>(store: string) =>
  async (): Promise<Row[]> =>
    IDB_getAll(IDB_connection(), store);
/**
 * Duplicate keys give one row, missing ones give none, and rows come in key order: asking for 3,
 * 1, 3, 9 where 1 to 3 exist gives 1 and 3. Don't match the result to the keys by position.
 */
const readMany =
  <Row, RowKey extends Key = number>(store: string) =>
  async (keys: readonly RowKey[]): Promise<Row[]> =>
    IDB_getMany(IDB_connection(), store, keys);
/**
 * The cast is needed because IndexedDB keys may also be dates, arrays or binary data. The caller's
 * `RowKey` has to agree with what the store holds.
 */
const readKeys =
  <RowKey extends Key = number>(store: string) =>
  async (): Promise<RowKey[]> =>
    (await IDB_getAllKeys(IDB_connection(), store)) as RowKey[];
/**
 * Takes a missing list as well as an empty one. A row without a usable key makes the whole call
 * fail, and none of the list is stored.
 */
const write =
  <Row>(store: string) =>
  async (rows: readonly Row[] | null | undefined): Promise<void> =>
    IDB_putMany(IDB_connection(), store, rows);
/**
 * Gives the key of the stored row. The cast to a number holds because the stores used with it
 * number their own rows; a store with text keys would break it.
 */
const writeOne =
  <Row>(store: string) =>
  async (row: Row): Promise<number> =>
    (await IDB_put(IDB_connection(), store, row)) as number;
/**
 * A key without a row is passed over. Stores whose keys are not plain numbers must name their
 * `RowKey`.
 */
const remove =
  <RowKey extends Key = number>(store: string) =>
  async (keys: readonly RowKey[]): Promise<void> =>
    IDB_deleteKeys(IDB_connection(), store, keys);

/**
 * The store called "activities" holds whole workflows. The steps of a visit have no rows of their
 * own there: they sit in the `activities` field of their workflow.
 */
export const IDB_workflowRead = read<Workflow>("activities");
export const IDB_workflowsReadAll = readAll<Workflow>("activities");
export const IDB_workflowsReadMany = readMany<Workflow>("activities");

/**
 * The entry is logged before the write, so it shows that a write was begun, not that it succeeded.
 * Unlike the lists of the `write` factory, this one must not be null, as its ids are collected
 * first.
 */
export async function IDB_workflowsWrite(logger: Logger, workflows: readonly Workflow[]): Promise<void> {
  logger.log("writing workflows", { workflowIds: workflows.map(({ id }) => id) });
  await IDB_putMany(IDB_connection(), "activities", workflows);
}

export async function IDB_workflowsDelete(logger: Logger, workflowIds: readonly number[]): Promise<void> {
  logger.log("deleting workflows", { workflowIds });
  await IDB_deleteKeys(IDB_connection(), "activities", workflowIds);
}

export const IDB_actionTypeRead = read<ActionType>("activities_tasks");
export const IDB_actionTypesReadAll = readAll<ActionType>("activities_tasks");
export const IDB_actionTypesWrite = write<ActionType>("activities_tasks");

/**
 * An overwrite stored without an `id` gets one from the store, and that is the number by which it
 * is deleted later.
 */
export const IDB_activityOverwritesReadAll = readAll<ActivityOverwrite>("activity_overwrite");
export const IDB_activityOverwriteWrite = writeOne<ActivityOverwrite>("activity_overwrite");
export const IDB_activityOverwritesDelete = remove("activity_overwrite");

/**
 * Events made on the device can have text ids and those of the server number ids, hence the wider
 * key type.
 */
export const IDB_calendarEventRead = read<CalendarEvent, Key>("calendar_events");
export const IDB_calendarEventsReadAll = readAll<CalendarEvent>("calendar_events");
export const IDB_calendarEventsWrite = write<CalendarEvent>("calendar_events");
export const IDB_calendarEventsDelete = remove<Key>("calendar_events");

/** The campaign that a procedure is known as on visits. */
export const IDB_procedureRead = read<Campaign>("campaigns");
export const IDB_campaignsReadAll = readAll<Campaign>("campaigns");
export const IDB_campaignsWrite = write<Campaign>("campaigns");

export const IDB_fileRead = read<FileRecord>("files");
export const IDB_filesReadAll = readAll<FileRecord>("files");
export const IDB_fileWrite = writeOne<FileRecord>("files");

export const IDB_fixesReadAll = readAll<Fix>("fixes");
export const IDB_fixesWrite = write<Fix>("fixes");

/**
 * Includes the forms marked as soft deleted, which remain in the store and are only hidden by
 * `IDB_formsReadAll`.
 */
export const IDB_formsReadAllIncludingDeleted = readAll<Form>("forms");
export const IDB_formsWrite = write<Form>("forms");

export async function IDB_formsReadAll(): Promise<Form[]> {
  const forms = await IDB_formsReadAllIncludingDeleted();
  return forms.filter((form) => !Util_hasMetaSoftDeleted(form));
}

/** Keeps in each form only the locations that are on the device, so write new locations first. */
export async function IDB_formsWriteKnownLocations(forms: readonly Form[] | null | undefined): Promise<void> {
  // Without a list there is nothing to map, so this returns before the locations are read.
  if (!forms) return;
  // Compares the `id` of each location, not `locationId`, which is the key of the store. The
  // result of `IDB_locationKeysReadAll` would therefore not serve here.
  const known = new Set((await IDB_locationsReadAll()).map(({ id }) => id));
  // Works on copies, so the caller's forms keep their full lists. The stored ones do not: if a
  // location arrives later, its id returns only when the form is written again.
  await IDB_formsWrite(
    forms.map((form) => ({ ...form, locations: form.locations.filter((id) => known.has(id)) })),
  );
}

export const IDB_issuesReadAll = readAll<Issue>("issues");
export const IDB_issuesWrite = write<Issue>("issues");

/**
 * This store has no key path: the message key lies outside the value, so the map helpers are used
 * instead of the factories.
 */
export const IDB_languageOverridesReadAll = async (): Promise<Record<string, string>> =>
  IDB_getMap(IDB_connection(), "language_overrides");
export const IDB_languageOverridesWrite = async (
  texts: Record<string, string> | null | undefined,
): Promise<void> => IDB_putMap(IDB_connection(), "language_overrides", texts);

/**
 * The key is `locationFocusListId`, not `id`, so rows that share an `id` can stand side by side.
 */
export const IDB_locationFocusListsReadAll = readAll<FocusList>("locationFocusLists");
export const IDB_locationFocusListsWrite = write<FocusList>("locationFocusLists");

export const IDB_locationOwnershipRead = read<LocationOwnership>("location_ownerships");
export const IDB_locationOwnershipsReadAll = readAll<LocationOwnership>("location_ownerships");
export const IDB_locationOwnershipsWrite = write<LocationOwnership>("location_ownerships");

/**
 * A row holds the whole timeline of a location. To add an event, read the row, extend `events` and
 * write it back.
 */
export const IDB_locationTimelineEventsRead = read<LocationTimeline>("location_timeline_events");
export const IDB_locationTimelineEventsReadAll = readAll<LocationTimeline>("location_timeline_events");
export const IDB_locationTimelineEventsWrite = write<LocationTimeline>("location_timeline_events");

/**
 * Looks up by `locationId`, the key of the store, although a row also has an `id`.
 */
export const IDB_locationRead = read<Location>("locations");
export const IDB_locationsReadAll = readAll<Location>("locations");
export const IDB_locationKeysReadAll = readKeys("locations");
export const IDB_locationsWrite = write<Location>("locations");
export const IDB_locationsDelete = remove("locations");

export const IDB_processFlowRead = read<ProcessFlow>("process_flows");
export const IDB_processFlowsReadAll = readAll<ProcessFlow>("process_flows");
export const IDB_processFlowsWrite = write<ProcessFlow>("process_flows");

export const IDB_reportRead = read<LegacyReport>("reports");
export const IDB_reportsReadAll = readAll<LegacyReport>("reports");
export const IDB_reportKeysReadAll = readKeys("reports");

/**
 * Logged only after the write, so a failed one leaves no entry. An empty list is neither written
 * nor logged.
 */
export async function IDB_reportsWrite(logger: Logger, reports: readonly LegacyReport[]): Promise<void> {
  if (!reports.length) return;
  await IDB_putMany(IDB_connection(), "reports", reports);
  logger.log("reports written to idb", { reportClientIds: reports.map(({ clientId }) => clientId) });
}

/** Gives the report's key, a new one for a new report. */
export async function IDB_reportWrite(logger: Logger, report: LegacyReport): Promise<number> {
  const idbId = (await IDB_put(IDB_connection(), "reports", report)) as number;
  logger.log("report written to idb", { reportClientId: report.clientId, idbId });
  return idbId;
}

/**
 * Takes the store's own keys, as given by `IDB_reportWrite`, not client ids. The logged count is
 * that of the keys passed in, whether or not each had a row.
 */
export async function IDB_reportsDelete(logger: Logger, idbIds: readonly number[]): Promise<void> {
  if (!idbIds.length) return;
  await IDB_deleteKeys(IDB_connection(), "reports", idbIds);
  logger.log("reports deleted from idb", { count: idbIds.length });
}

export const IDB_reportStatusUpdatesReadAll = readAll<ReportStatusUpdate>("report_status_updates");
export const IDB_reportStatusUpdatesWrite = write<ReportStatusUpdate>("report_status_updates");
export const IDB_reportStatusUpdatesDelete = remove("report_status_updates");

export const IDB_routedUnitsReadAll = readAll<RoutedUnits>("routed_units");
/**
 * Gives back no keys; use `IDB_routedUnitWrite` where the number of the new row is needed.
 */
export const IDB_routedUnitsWrite = write<RoutedUnits>("routed_units");
export const IDB_routedUnitWrite = writeOne<RoutedUnits>("routed_units");
export const IDB_routedUnitsDelete = remove("routed_units");

export const IDB_smartDataRead = read<SmartDataItem, Key>("smart_data");
export const IDB_smartDatasReadAll = readAll<SmartDataItem>("smart_data");
export const IDB_smartDatasWrite = write<SmartDataItem>("smart_data");
export const IDB_smartDatasDelete = remove<Key>("smart_data");

export const IDB_smartDataOrderingsReadAll = readAll<SmartDataOrdering>("smart_data_ordering");
/**
 * Keyed by `source`, so a source has a single rank.
 */
export const IDB_smartDataOrderingsWrite = write<SmartDataOrdering>("smart_data_ordering");

/**
 * Keyed by the text in `reference`. A row holds only ids, which may be numbers or texts.
 */
export const IDB_smartDataReferenceRead = read<SmartDataReference, string>("smart_data_references");
export const IDB_smartDataReferencesReadAll = readAll<SmartDataReference>("smart_data_references");
export const IDB_smartDataReferencesWrite = write<SmartDataReference>("smart_data_references");
export const IDB_smartDataReferencesDelete = remove<string>("smart_data_references");

export const IDB_taskReportRead = read<TaskReport>("task_report");
export const IDB_taskReportsReadAll = readAll<TaskReport>("task_report");
export const IDB_taskReportsWrite = write<TaskReport>("task_report");
export const IDB_taskReportsClear = async (): Promise<void> => IDB_clear(IDB_connection(), "task_report");

export const IDB_unitListRead = read<UnitList>("unit_lists");
export const IDB_unitListsReadAll = readAll<UnitList>("unit_lists");
export const IDB_unitListsWrite = write<UnitList>("unit_lists");

export const IDB_unitTypeRead = read<UnitType>("unit_types");
export const IDB_unitTypesReadAll = readAll<UnitType>("unit_types");
export const IDB_unitTypesWrite = write<UnitType>("unit_types");

export const IDB_unitsReadAll = readAll<LegacyUnit>("units");
export const IDB_unitsReadMany = readMany<LegacyUnit>("units");
export const IDB_unitsWrite = write<LegacyUnit>("units");
