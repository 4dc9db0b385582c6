import { ReportState } from "../../../domain/visits/report-state.ts";
import { Acti_visitRestored } from "../../../domain/visits/visit.ts";
import { ActivityStore, hasOpenVisit } from "../../../domain/visits/visit-store.ts";
import { Rout_replaceWithHome } from "../../../router/home.ts";
import { Rout_replaceSelectAction } from "../../../router/routes/activity.ts";
import {
  type ReportPage,
  Rout_replaceReportProcessFlow,
  Rout_replaceReportSelectProduct,
  Rout_replaceReportSimpleUnit,
} from "../../../router/routes/report.ts";

/** The page on which the report of each kind of step begins. */
const startPages: { [stepType: string]: { page: ReportPage; open: () => void } | undefined } = {
  report: { page: "selectProduct", open: Rout_replaceReportSelectProduct },
  "simple-unit": { page: "simple-unit", open: Rout_replaceReportSimpleUnit },
  "process-flow": { page: "processFlow", open: Rout_replaceReportProcessFlow },
};

/**
 * Leads away from a page that has nothing to show: after a restart, or with the phone's Back, people come to
 * addresses whose subject is gone. The nearest page with content takes its place, so that Back gets past it.
 */
export function leaveEmptyPage(page: ReportPage): void {
  const step = ReportState.actionType.get();
  const start = step && startPages[step.type];
  if (!start) void Acti_visitRestored.then(leadToVisit);
  else if (page === start.page) ReportState.isStarted.clear();
  else if (!hasSubject(page, step.type)) start.open();
}

/** For the address of a step that is over: to the steps of the open visit, or home. */
export function leadToVisit(): void {
  const location = hasOpenVisit() ? ActivityStore.get().selectedStore : undefined;
  if (location) Rout_replaceSelectAction(location.id);
  else void Rout_replaceWithHome();
}

function hasSubject(page: ReportPage, stepType: string): boolean {
  if (page === "addUnits") return ReportState.addUnitsData.get().unitListIdToAddUnitTo !== null;
  if (stepType !== "report" || ReportState.actionUnits.get().length === 0) return false;
  return page === "processFlow" ? ReportState.isStarted.get() : page === "addPhoto" || page === "addNote";
}
