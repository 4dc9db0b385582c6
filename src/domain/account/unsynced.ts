import { Cust_isSingleLocationMode } from "../../base/config/preferences.ts";
import { createLogger } from "../../base/log/create-logger.ts";
import { Util_hasMetaNew } from "../../storage/legacy-db/meta-flags.ts";
import {
  IDB_calendarEventsReadAll,
  IDB_locationTimelineEventsReadAll,
  IDB_reportsReadAll,
  IDB_smartDatasReadAll,
} from "../../storage/legacy-db/repositories.ts";
import {
  flowActionReports,
  flowReports,
  photos,
  posts,
  unsyncedConfirmedActions,
} from "../../storage/main-db/main-db.ts";
import { Rpts_openReportRead } from "../../storage/main-db/open-report.ts";
import type { CalendarEvent } from "../../storage/rows/calendar-event.ts";
import type { FlowReport } from "../../storage/rows/flow-report.ts";
import { uploadQueue } from "../../sync/uploads/queue.ts";
import { Flow_hasPendingAnswers } from "../reports/new-answers.ts";
import { Todo_loadScheduledInstance } from "../todo/scheduled-instances.ts";
import { hasOpenVisit } from "../visits/visit-store.ts";

type Check = () => boolean | Promise<boolean>;

/** Each kind of work that a sign-out without care would lose. */
const checks: Check[] = [
  async () => hasOpenVisit() || (await Rpts_openReportRead()) !== undefined,
  hasUnsyncedFlowReport,
  async () => (await IDB_reportsReadAll()).some(({ uploaded }) => !uploaded),
  async () => (await posts().where({ status: "pendingSync" }).count()) > 0,
  async () => (await IDB_smartDatasReadAll()).some(({ meta }) => !!meta),
  async () => !Cust_isSingleLocationMode() && (await IDB_calendarEventsReadAll()).some(isUnsyncedEvent),
  // Notes on timelines. In a single location they are never sent.
  async () =>
    !Cust_isSingleLocationMode() &&
    (await IDB_locationTimelineEventsReadAll()).some(({ events }) => events.some(Util_hasMetaNew)),
  hasUnsyncedTextAction,
  async () => (await unsyncedConfirmedActions().count()) > 0,
  async () => (await photos().where("status").notEqual("uploaded").count()) > 0,
  () => uploadQueue.hasUnsyncedData(),
];

/** Whether anything on the device still has to reach the server. */
export async function Sync_hasUnsyncedData(): Promise<boolean> {
  for (const check of checks) if (await check()) return true;
  return false;
}

async function hasUnsyncedFlowReport(): Promise<boolean> {
  const reports = await flowReports().toArray();
  const open = new Set(reports.filter(({ status }) => status === "open").map(({ id }) => id));
  const isUnsynced = async (report: FlowReport) => {
    const { id, collaborators, uploadState, status, doesNotNeedUpdates, progenitorClientId } = report;
    // A correction may have hidden a sub-task that was begun: it goes nowhere once its root is finished.
    if (!collaborators) return open.has(id) && open.has(progenitorClientId ?? id);
    if (doesNotNeedUpdates || status === "unassigned") return false; // the server takes no more answers
    if (status === "cancelled") return uploadState === "pendingCancel"; // its answers are not sent any more
    return uploadState !== "uploaded" || (await Flow_hasPendingAnswers(id));
  };
  for (const report of reports) {
    if (await isUnsynced(report)) return true;
  }
  return false;
}

/** An open text action counts while it can still be completed: somebody else may have done it, or taken it back. */
async function hasUnsyncedTextAction(): Promise<boolean> {
  const logger = createLogger("Sync_hasUnsyncedData");
  for (const { status, scheduledInstanceId } of await flowActionReports().toArray()) {
    if (status === "completed") return true;
    const view = await Todo_loadScheduledInstance(logger, scheduledInstanceId);
    if (view && view.remainingOccurences > 0) return true;
  }
  return false;
}

function isUnsyncedEvent({ onlineId, meta }: CalendarEvent): boolean {
  return onlineId == null || !!(meta?.new || meta?.updated || meta?.delete);
}
