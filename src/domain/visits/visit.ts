import { Logg_trackEvent } from "../../base/log/analytics.ts";
import { err } from "../../base/log/crash-report.ts";
import type { LegacyStore } from "../../storage/legacy-db/legacy-store.ts";
import { IDB_reportsReadAll, IDB_taskReportsClear } from "../../storage/legacy-db/repositories.ts";
import { store } from "../../storage/legacy-state/state-store.ts";
import {
  Rpts_openReportChange,
  Rpts_openReportDelete,
  Rpts_openReportRead,
} from "../../storage/main-db/open-report.ts";
import type { OpenReport } from "../../storage/rows/open-report.ts";
import { Rpts_reportStatusDeleteAll } from "./report-statuses.ts";
import { Unit_clearRoutedUnits } from "./routed-units.ts";
import { Acti_deleteActivitiesOverwrite } from "./step-overwrites.ts";
import { Acti_dispatch, ActivityStore } from "./visit-store.ts";

let markRestored: () => void;

/** Until then nobody knows whether a visit is open. */
export const Acti_visitRestored = new Promise<void>((resolve) => {
  markRestored = resolve;
});

/** Brings a visit that was open when the app ended back to its pages. Never fails. */
export async function Acti_initialise(lists: Pick<LegacyStore, "dispatch"> | undefined): Promise<void> {
  Logg_trackEvent("Start", { label: "activity.initialise" });
  try {
    const visit = await Rpts_openReportRead();
    if (visit && !(await endIfSent(visit))) Acti_showVisit(visit, lists);
  } catch (error) {
    err(error, {});
  }
  markRestored();
}

/** The app may have ended while a visit was sent. Its report is stored: whoever went on would do so in vain. */
async function endIfSent(visit: OpenReport): Promise<boolean> {
  const reports = await IDB_reportsReadAll().catch((error) => {
    err(error, {});
    return []; // the visit itself can be gone on with
  });
  const report = reports.find(({ clientId }) => clientId === visit.clientId);
  if (!report) return false;
  const { endSentVisit } = await import("./send/end-visit.ts"); // hardly ever needed
  await endSentVisit(visit, report, Acti_cancelCurrentActivity);
  return true;
}

export function Acti_showVisit(visit: OpenReport, lists: Pick<LegacyStore, "dispatch"> = store): void {
  lists.dispatch({ type: "activity_SET_REPORT_EVENT", event: visit.calendarEvent ?? null });
  ActivityStore.change({ visitId: visit.clientId, cameraFailed: false });
  Acti_dispatch({ actionType: "SET_STORE", data: visit.location });
  showSteps(visit);
}

/**
 * Another tab may have ended the visit on show, begun one, or done steps: from now on this tab goes on with what is
 * open, if anything is. Gives whether that visit was on show already.
 */
export async function Acti_followOpenVisit(): Promise<boolean> {
  await Acti_visitRestored;
  const shown = ActivityStore.get().visitId;
  const visit = await Rpts_openReportRead();
  if (ActivityStore.get().visitId !== shown) return true;
  if (visit?.clientId !== shown) {
    if (visit) Acti_showVisit(visit);
    else forgetShownVisit();
    return false;
  }
  if (visit) showSteps(visit);
  return true;
}

function forgetShownVisit(): void {
  Acti_dispatch({ actionType: "CANCEL_REPORT" });
  store.dispatch({ type: "activity_CANCEL_REPORT" });
}

function showSteps({ actionTypes, workflow }: OpenReport): void {
  Acti_dispatch({ actionType: "SET_ACTION_TYPES", data: actionTypes });
  Acti_dispatch({ actionType: "SET_ACTIVITY", data: workflow }); // the one that the pages hear
}

/**
 * Changes the visit as it is stored, and then shows its steps as they were stored. Every change of a step goes this
 * way: the steps on show may be older. Who changes them after a wait hands in the visit that it began in.
 */
export async function Acti_changeVisit(
  change: (visit: OpenReport) => OpenReport | undefined,
  visitId = ActivityStore.get().visitId,
): Promise<void> {
  const stored = await Rpts_openReportChange(visitId, change);
  if (stored && ActivityStore.get().visitId === visitId) showSteps(stored);
}

/**
 * Discards the open visit with everything saved for it. The visit itself goes first: if the app ends in between,
 * what is left of its steps is nobody's, and the next start empties it. Who discards a visit after a wait names it:
 * another one may be open by then.
 */
export async function Acti_cancelCurrentActivity(visitId?: string): Promise<void> {
  Logg_trackEvent("Start", { label: "activity.cancelActivity" });
  await Rpts_openReportDelete(visitId);
  const shown = ActivityStore.get().visitId;
  if (visitId && shown && shown !== visitId) return;
  forgetShownVisit();
  await Acti_deleteStepResults();
}

export async function Acti_deleteStepResults(): Promise<void> {
  await Promise.all([
    Unit_clearRoutedUnits(),
    Acti_deleteActivitiesOverwrite(),
    Rpts_reportStatusDeleteAll(),
    IDB_taskReportsClear(),
  ]);
}
