/*
 * Rewrites rows of the legacy stores from the shape that an older version left to the one that
 * followed it. Steps that change a store in place read it whole, alter the rows in memory and put
 * them back in one transaction, so an error before the write leaves the store as it was. Pictures
 * go row by row instead, and pictures, renamings and an open visit end up in the main database.
 * The order counts, since several steps work on the same `activities` rows.
 */
import { Plat_removeLocalFile, Plat_resolveLocalFile, readAsDataUrl } from "../../base/device/files.ts";
import type { Logger } from "../../base/log/logger.ts";
import { DB_lookup } from "../main-db/lookup.ts";
import { Rpts_openReportCreateFromOptions } from "../main-db/open-report.ts";
import type { storePhoto } from "../main-db/store-photo.ts";
import { IDB_connection } from "./connection.ts";
import { IDB_clear, IDB_get, IDB_getAll, IDB_getMap, IDB_putMany } from "./raw.ts";
import { Rpts_createClientId } from "./report-ids.ts";

// When the app is ended during a step, the step runs again from its beginning: it leaves alone what it has changed.
// Rows are read and written as they were then, never through the repositories: these change with the app. The main
// database is up to date before any step runs, so what moves there goes through the functions of today.

const readAll = (store: string): Promise<any[]> => IDB_getAll(IDB_connection(), store);
/**
 * One transaction for the whole list: either every row is stored or none. An empty list writes
 * nothing.
 */
const write = (store: string, rows: object[]): Promise<void> => IDB_putMany(IDB_connection(), store, rows);

export type MigrationTools = { logger: Logger; storage: Storage; addPhoto: typeof storePhoto };

export async function takeProcessFlows({ storage }: MigrationTools): Promise<void> {
  const key = "process_flow_v2";
  // Removing the key comes after the write has completed. If the app ends between the two, the
  // list is still there and is put again.
  await write("process_flows", parseList(storage.getItem(key)));
  storage.removeItem(key);
}

/**
 * A missing key, broken JSON and a value that is not a list all give an empty list, so the step
 * goes on and clears the key.
 */
function parseList(text: string | null): any[] {
  try {
    const value = JSON.parse(text ?? "[]");
    return Array.isArray(value) ? value : [];
  } catch {
    return [];
  }
}

/** Reports name their units by text, since not every unit in them has a number of its own. */
export async function nameUnitsByText(type: string, units: "displayUnits" | "units"): Promise<void> {
  const rows = await readAll("task_report");
  for (const { report } of rows) {
    if (report?.type !== type) continue;
    // Unit id 7 gives `instanceId` "7", and `sectionProducts` [7] becomes ["7"], so that the
    // sections still point to their units. A second run changes nothing, as the text of "7" is
    // "7".
    for (const entry of report[units]) entry.instanceId = String(entry.unit.id);
    for (const section of report.sections) section.sectionProducts = section.sectionProducts.map(String);
  }
  await write("task_report", rows);
}

export async function joinAuthorNames(): Promise<void> {
  const timelines = await readAll("location_timeline_events");
  // The flattened list holds the same event objects as `timelines`, so what is assigned here is
  // written back with them.
  for (const event of timelines.flatMap(({ events }) => events)) {
    if (event.type !== "smartdata" && hasTwoNames(event.author))
      event.author = { name: joinNames(event.author) };
  }
  await write("location_timeline_events", timelines);
}

export async function joinOwnerNames(): Promise<void> {
  const ownerships = await readAll("location_ownerships");
  const joined = ownerships.map((ownership) => ({
    ...ownership,
    owners: ownership.owners.map((owner: object) => {
      // An owner without `forename` has been joined before, or never had one, and stays as it is.
      // The others keep their remaining fields, such as `userId`.
      if (!hasTwoNames(owner)) return owner;
      const { forename: _, surname: __, ...rest } = owner;
      return { ...rest, name: joinNames(owner) };
    }),
  }));
  await write("location_ownerships", joined);
}

type TwoNames = { forename: string; surname: string };
const hasTwoNames = (person: object | undefined): person is TwoNames => !!person && "forename" in person;
const joinNames = ({ forename, surname }: TwoNames) => `${forename} ${surname}`;

export async function putEventsIntoReports(): Promise<void> {
  const reports = await readAll("reports");
  for (const report of reports) {
    const { event } = report;
    // Only a string or a number is still a key. An event that was put in earlier is an object, so
    // a repeated run passes over it. Uploaded reports keep their key.
    if (report.uploaded !== true && (typeof event === "string" || typeof event === "number")) {
      report.event = await IDB_get(IDB_connection(), "calendar_events", event);
    }
  }
  await write("reports", reports);
}

export async function reduceWorkflows(): Promise<void> {
  const workflows = await readAll("activities");
  const reduced = workflows.map((workflow) => {
    // Without `items` a row is either reduced already or a flow, and stays whole.
    if (!workflow.items) return workflow;
    const { id, name, items } = workflow;
    // The reduced row is built from named fields, and everything else is dropped. A field that
    // another step adds, such as `adHoc`, would be lost if that step ran before this one.
    const activities = items.map(({ id, position, dependencies }: any) => ({ id, position, dependencies }));
    return { id, name, type: "task", activities };
  });
  await write("activities", reduced);
}

export async function reopenVisit(): Promise<void> {
  await Rpts_openReportCreateFromOptions(await readAll("backup"), {
    IDB_procedureRead: (id) => IDB_get(IDB_connection(), "campaigns", id),
  });
}

export async function giveReportsClientIds(): Promise<void> {
  const reports = await readAll("reports");
  await write(
    "reports",
    reports.map((report) => ({ ...report, clientId: Rpts_createClientId() })),
  );
}

export async function addRoutesToSteps(): Promise<void> {
  const workflows = await readAll("activities");
  // Workflows without a flow contribute no steps. The steps are changed in place, inside the rows
  // written below.
  for (const step of workflows.flatMap(({ flow }) => flow?.steps ?? [])) {
    step.conditionalRoutes = [];
    step.defaultRoute = "Step.NextStep";
  }
  await write("activities", workflows);
}

export async function allowAdHocWorkflows(): Promise<void> {
  const workflows = await readAll("activities");
  await write(
    "activities",
    workflows.map((workflow) => ({ ...workflow, adHoc: true })),
  );
}

/** One pixel, red at half opacity. */
const placeholder =
  "data:image/png;base64,iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mP8z8BQDwAEhQGAhKmMIQAAAABJRU5ErkJggg==";

export async function movePhotos(tools: MigrationTools): Promise<void> {
  for (const row of await readAll("files")) {
    try {
      // One transaction for each row: a picture that fails is logged with its id and its row
      // stays, while the others still move.
      await movePhoto(row, tools);
    } catch (error) {
      tools.logger.error(error, { fileId: row.fileId });
    }
  }
}

type OldFile = { fileId?: number; fileName?: string; content?: string; path?: string };

async function movePhoto(
  { fileId, fileName, content, path }: OldFile,
  { addPhoto }: MigrationTools,
): Promise<void> {
  // A name with neither content nor path marks a row that has been moved, so a repeated run does
  // not store its picture twice.
  if (fileName && !content && !path) return;
  const local = !content && path ? await Plat_resolveLocalFile(path) : undefined;
  // Content wins over a path, and then the file is neither read nor removed. A row with neither,
  // or whose path leads to no file, gets the placeholder.
  const image = content || (local ? await readAsDataUrl(local.file) : placeholder);
  await write("files", [{ fileId, fileName: await addPhoto(null, image) }]);
  // Until the line above has stored the picture, the file is its only copy.
  if (local) await Plat_removeLocalFile(local.fileEntry);
}

/** Moves the customer's own words to the main database. Their old store stays, empty. */
export async function moveRenamings(): Promise<void> {
  const slugs = await IDB_getMap<string>(IDB_connection(), "slugs");
  // Set before the clear, so an end in between loses nothing. An empty map is not passed on: a
  // repeat after the clear leaves the words already moved untouched.
  if (Object.keys(slugs).length) await DB_lookup("slugs").set(slugs);
  await IDB_clear(IDB_connection(), "slugs");
}
