import { presentOwner, type WorkOwner } from "../../../../session/work-owner.ts";
import { IDB_connection } from "../../../../storage/legacy-db/connection.ts";
import { IDB_getAll } from "../../../../storage/legacy-db/raw.ts";
import { IDB_calendarEventRead } from "../../../../storage/legacy-db/repositories.ts";
import {
  flowActionReports,
  flowAnswers,
  flowReports,
  photos,
  posts,
  unsyncedConfirmedActions,
} from "../../../../storage/main-db/main-db.ts";
import { Rpts_openReportRead } from "../../../../storage/main-db/open-report.ts";
import type { CalendarEvent } from "../../../../storage/rows/calendar-event.ts";
import type { FlowReport } from "../../../../storage/rows/flow-report.ts";
import type { InProgressWork } from "../../../../storage/rows/kept-work.ts";
import type { OpenReport } from "../../../../storage/rows/open-report.ts";
import { photosOfOpenReports } from "../../../../sync/uploads/photos.ts";
import { Flow_getReportAnswers } from "../../../reports/report-answers.ts";
import { copyInProgress } from "./saved-copies.ts";

/** Copies unfinished work to where it outlives a sign-out. The copies count only once they are confirmed. */
export async function Devi_saveInProgressData(owner: WorkOwner = presentOwner()): Promise<void> {
  await copyInProgress(owner, [
    ...(await unfinishedReports()),
    ...(await openVisit()),
    ...asWork("post", await posts().where({ status: "pendingSync" }).toArray()),
    ...asWork("flowActionReport", await flowActionReports().where({ status: "open" }).toArray()),
    ...asWork("confirmedAction", await unsyncedConfirmedActions().toArray()),
  ]);
  // One by one: together they may not fit into the memory. Those that wait to be sent are sent from the device.
  for (const fileName of await photosOfOpenReports()) {
    const photo = await photos().get(fileName);
    if (photo) await copyInProgress(owner, asWork("photo", [{ ...photo, status: "uploaded" }]));
  }
}

const asWork = (type: InProgressWork["type"], rows: readonly unknown[]) =>
  rows.map((value) => ({ type, value }) as InProgressWork);

export const legacyRows = (store: string, rows: readonly unknown[]) =>
  rows.map((value): InProgressWork => ({ type: "legacyRow", store, value }));

/** Flow reports that are open, or of which the server still has to hear something, with all that is theirs. */
async function unfinishedReports(): Promise<InProgressWork[]> {
  const inStates = (status: FlowReport["status"], ...states: FlowReport["uploadState"][]) =>
    flowReports()
      .where({ status })
      .filter(({ uploadState }) => states.includes(uploadState))
      .toArray();
  const pending = await flowAnswers().where({ uploadState: "pendingUpload" }).toArray();
  const active = [
    ...(await flowReports().where({ status: "open" }).toArray()),
    ...(await inStates("completed", "pendingFinalisation", "pendingUploadAndFinalisation")),
  ];
  const ids = active.map(({ id }) => id);
  const reports = [
    ...active,
    ...(await inStates("cancelled", "pendingCancel")),
    ...(await flowReports().where("progenitorClientId").anyOf(ids).toArray()),
    ...(await flowReports().bulkGet([...new Set(pending.map(({ report }) => report))])),
  ];
  const once = new Map(reports.flatMap((report) => (report ? [[report.id, report]] : [])));
  // All answers of reports that are not shared are kept: nobody else has them, and old ones don't say that they wait.
  const unshared = [...once.values()].flatMap(({ id, collaborators }) => (collaborators ? [] : id));
  const own = await flowAnswers().where("report").anyOf(unshared).toArray();
  const answers = new Map([...pending, ...own].map((answer) => [answer.id, answer]));
  return [
    ...asWork("flowReport", [...once.values()]),
    ...asWork("flowAnswer", [...answers.values()]),
    ...asWork("post", await unsentPosts([...once.values()])),
  ];
}

/** The posts that wait for these reports. One of a finished report that is not shared goes along as that is sent. */
function unsentPosts(reports: FlowReport[]) {
  const isShared = new Map(reports.map(({ id, collaborators }) => [id, !!collaborators]));
  return posts()
    .where("reportClientId")
    .anyOf([...isShared.keys()])
    .filter(({ status }) => status === "pendingReportUpload")
    .filter(({ inProgress, reportClientId }) => inProgress || isShared.get(reportClientId!)!)
    .toArray();
}

/** What the steps of an open visit have saved, beside the visit itself. */
const storesOfVisit = ["task_report", "routed_units", "activity_overwrite", "report_status_updates", "files"];

async function openVisit(): Promise<InProgressWork[]> {
  const visit = await Rpts_openReportRead();
  if (!visit) return [];
  const rows: InProgressWork[] = [];
  for (const store of storesOfVisit) {
    rows.push(...legacyRows(store, await IDB_getAll(IDB_connection(), store)));
  }
  const event = await eventOfVisit(visit);
  if (event && isUnsent(event)) rows.push(...legacyRows("calendar_events", [event]));
  return [
    // A sync may have sent the event while the visit began: without the server's id its report would go nowhere.
    ...asWork("activityReport", [event ? { ...visit, calendarEvent: event } : visit]),
    ...asWork("flowAnswer", await Flow_getReportAnswers(visit.clientId)),
    ...rows,
  ];
}

/** The planned visit that the open one is for, when the server lacks it: both are kept and sent together. */
export async function unsentEventOfVisit(): Promise<CalendarEvent | undefined> {
  const event = await eventOfVisit(await Rpts_openReportRead());
  return event && isUnsent(event) ? event : undefined;
}

const isUnsent = ({ onlineId }: CalendarEvent) => onlineId == null;

async function eventOfVisit(visit: OpenReport | undefined): Promise<CalendarEvent | undefined> {
  const id = visit?.calendarEvent?.id;
  return id === undefined ? undefined : IDB_calendarEventRead(id);
}
