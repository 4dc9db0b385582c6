import { Logg_trackEvent } from "../../../base/log/analytics.ts";
import type { GoOn } from "../../../router/from-here.ts";
import { Rout_toReportProcessFlow } from "../../../router/routes/report.ts";
import { IDB_taskReportRead } from "../../../storage/legacy-db/repositories.ts";
import type { ActionType } from "../../../storage/rows/workflow.ts";
import { Rpts_loadCaches, Rpts_resetState } from "../report-state.ts";
import { ActivityStore } from "../visit-store.ts";
import { openQuestions } from "./open-questions.ts";
import { Rpts_selectStore } from "./select-location.ts";

/** Opens the questions about the location, at the one where the person stopped. */
export async function beginProcessFlowStep(step: ActionType, goOn: GoOn): Promise<void> {
  Logg_trackEvent("Start", { label: "activity.readyProcessFlow" });
  Rpts_resetState();
  await Rpts_loadCaches();
  if (step.options?.processFlow == null) throw new Error("The step has no questions");
  await openQuestions(step, "location");
  // A result that cannot be read must not be taken for none: the first answer would replace it.
  const saved = (await IDB_taskReportRead(step.id))?.report;
  const locationId = ActivityStore.get().selectedStore!.id;
  await Rpts_selectStore(locationId, saved?.type === "location-issue" ? saved : undefined);
  goOn(Rout_toReportProcessFlow);
}
