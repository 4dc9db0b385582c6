import { ActivityStore } from "../activities/activity-store.ts";
import { Rout_replaceWithHome } from "../router/home.ts";
import { Rout_replaceSelectAction } from "../router/routes/activity.ts";
import {
  type ReportPage,
  Rout_replaceReportSelectProduct,
  Rout_replaceReportSimpleUnit,
} from "../router/routes/report.ts";
import { ReportState } from "./report-state.ts";

/**
 * An address can be opened when what it is about is gone: after a restart, or by way of the phone's Back. Then the
 * nearest page that has something to show takes its place, so that Back gets past it.
 */
export function leadToGround(page: ReportPage): void {
  const step = ReportState.actionType.get();
  if (!step) {
    const location = ActivityStore.hasCurrentActivity() ? ActivityStore.getSelectedStore() : undefined;
    if (location) Rout_replaceSelectAction(location.id);
    else void Rout_replaceWithHome();
  } else if (lacksSubject(page)) {
    if (step.type === "simple-unit") Rout_replaceReportSimpleUnit();
    else Rout_replaceReportSelectProduct();
  }
}

function lacksSubject(page: ReportPage): boolean {
  if (page === "addUnits") return ReportState.addUnitsData.get().unitListIdToAddUnitTo === null;
  if (!["processFlow", "addPhoto", "addNote"].includes(page)) return false;
  return ReportState.processFlowType.get() === "units" && ReportState.actionUnits.get().length === 0;
}
