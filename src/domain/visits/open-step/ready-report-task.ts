/*
 * Fills ReportState for a step about units, then goes to the page that shows it. The state is
 * reset, the step's limits and questions are set, and the report is either restored from the saved
 * result or built from the unit lists of the location. Both ways end alike: units handed over by
 * other steps are merged in first, and default answers follow, so that handed units get them too.
 */
import { Logg_trackEvent } from "../../../base/log/analytics.ts";
import { fromHere } from "../../../router/from-here.ts";
import { Rout_toReportSelectProduct, Rout_toReportSimpleUnit } from "../../../router/routes/report.ts";
import {
  IDB_routedUnitsReadAll,
  IDB_taskReportRead,
  IDB_unitsReadMany,
} from "../../../storage/legacy-db/repositories.ts";
import { selectReportEventCampaign, store } from "../../../storage/legacy-state/state-store.ts";
import type { ReportType, UnitReport } from "../../../storage/rows/unit-report.ts";
import type { ActionType } from "../../../storage/rows/workflow.ts";
import { ReportState, Rpts_loadCaches, Rpts_resetState } from "../report-state.ts";
import { Unit_routedSections } from "../routed-units.ts";
import { saveTaskReportData } from "../task-reports.ts";
import { answerByDefault, lacksAnswer } from "../unit-report/default-answer.ts";
import { Rpts_cacheUnitLists } from "../unit-report/report-caches.ts";
import { ActivityStore } from "../visit-store.ts";
import { readListedUnits } from "./listed-units.ts";
import { openQuestions } from "./open-questions.ts";
import { Rpts_selectStore } from "./select-location.ts";
import { Acti_buildUnitListSections, Acti_unitListsForAction } from "./unit-list-sections.ts";

/** Opens the report pages for a step about units, as it was saved or as it begins. */
export async function Acti_readyReportTask(
  step: ActionType,
  reportType: ReportType,
  goOn = fromHere(),
): Promise<void> {
  // This has to come first: setUpStep sets only what the options name, so whatever the step before
  // had set would otherwise stay.
  Rpts_resetState();
  await Rpts_loadCaches();
  // The questions must be in the state before the report is made, as Rpts_selectStore takes the
  // first question of the location from there.
  await setUpStep(step);
  const saved = (await IDB_taskReportRead(step.id))?.report;
  // A saved result of another type counts as none, and a new report is begun. A read that fails
  // rejects instead, and no page opens.
  const report =
    saved?.type === "report" ? await restoreReport(step, saved) : await createReport(step, reportType);
  ReportState.report.set(report);
  goOn(step.type === "simple-unit" ? Rout_toReportSimpleUnit : Rout_toReportSelectProduct);
}

async function setUpStep(step: ActionType): Promise<void> {
  const { issues, completion, targetUnitTypeId } = step.options ?? {};
  if (step.type === "report") {
    // An empty list sets no limit, just like a missing one.
    if (issues?.length) ReportState.allowedIssues.set(new Set(issues));
    if (completion?.type) ReportState.completionType.set(completion.type);
  }
  if (targetUnitTypeId != null) {
    ReportState.addUnitsData.set({ ...ReportState.addUnitsData.get(), targetUnitTypeId });
  }
  await openQuestions(step, "units");
}

async function restoreReport(step: ActionType, saved: UnitReport): Promise<UnitReport> {
  // The location is the one the report was saved for. Nothing saved is passed along, so its own
  // questions start from the first.
  await Rpts_selectStore(saved.storeId);
  Logg_trackEvent("Start", { label: "report.restoreReport" });
  return withDefaultAnswers(step, await withHandedUnits(step, saved));
}

async function createReport(step: ActionType, reportType: ReportType): Promise<UnitReport> {
  const storeId = ActivityStore.get().selectedStore!.id;
  await Rpts_selectStore(storeId);
  Logg_trackEvent("Start", { label: "report.createReport" });
  const campaign = selectReportEventCampaign(store.getState());
  const unitLists = Acti_unitListsForAction(Rpts_cacheUnitLists.get(), storeId, campaign, step);
  // Units of lists that people fill themselves are not read here; the builder gives those lists an
  // empty section, so none is missed.
  const { sections, displayUnits } = Acti_buildUnitListSections(unitLists, await readListedUnits(unitLists));
  const empty = { type: "report", storeId, reportType } as const;
  return withDefaultAnswers(step, await withHandedUnits(step, { ...empty, sections, units: displayUnits }));
}

/**
 * Units that are only turned get their first answers. What these bring about names the units, which have new ids with
 * each start of the step until they are saved.
 */
async function withDefaultAnswers(step: ActionType, report: UnitReport): Promise<UnitReport> {
  const hasDefault = step.type === "simple-unit" && !!step.options?.defaultAnswer;
  // A report whose units all have answers is not written again, so opening it repeatedly changes
  // nothing.
  if (!hasDefault || !report.units.some(lacksAnswer)) return report;
  // If the app ends between the two saves, the units are kept without answers but with their ids,
  // and the next opening answers them under the same ids.
  await saveTaskReportData(step.id, report);
  const answered = { ...report, units: await answerByDefault(report.units, step) };
  await saveTaskReportData(step.id, answered);
  return answered;
}

/** With what other steps have handed over to this one. */
async function withHandedUnits(step: ActionType, report: UnitReport): Promise<UnitReport> {
  // The rows for all steps are read and their units looked up without narrowing; the step's id
  // goes to Unit_routedSections with them.
  const handed = await IDB_routedUnitsReadAll();
  const ids = handed.flatMap(({ section }) => section.flatMap(({ units }) => units.map(({ id }) => id)));
  const units = await IDB_unitsReadMany(ids);
  const placed = Unit_routedSections(step.id, report.sections, report.units, units, handed);
  return { ...report, sections: placed.sections, units: placed.displayUnits };
}
