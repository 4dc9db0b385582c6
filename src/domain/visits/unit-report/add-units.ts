/*
 * Creates instances for units picked from a list, appends them to the open report and its section,
 * and makes them the current selection. The work waits for its turn, reads units and default
 * answers first, and only then changes ReportState, in one go without an await. After that it
 * moves on to the next page, reopens the step if need be, and saves.
 */
import { Logg_trackEvent } from "../../../base/log/analytics.ts";
import { err } from "../../../base/log/crash-report.ts";
import { Util_findById, Util_mapBy } from "../../../base/util/collections.ts";
import { Util_newId } from "../../../base/util/new-id.ts";
import { fromHere } from "../../../router/from-here.ts";
import {
  Rout_replaceReportSelectProduct,
  Rout_replaceReportSimpleUnit,
} from "../../../router/routes/report.ts";
import { IDB_unitsReadMany } from "../../../storage/legacy-db/repositories.ts";
import { ReportType } from "../../../storage/rows/unit-report.ts";
import { ReportState, Rpts_emitChange } from "../report-state.ts";
import { Acti_reopenFinishedStep } from "../steps.ts";
import { Acti_unitInstanceId, Unit_createInstance } from "../unit-instance.ts";
import { Rpts_isCompletionMet } from "./completion.ts";
import { answerByDefault } from "./default-answer.ts";
import { Rpts_cacheUnitLists } from "./report-caches.ts";
import { saveResult } from "./save-report.ts";
import { inTurn } from "./turns.ts";

/** Adds units from a list to its section, and selects them. One that is there already is only selected. */
export function Rpts_addUnitsToReport(unitIds: readonly number[], unitListId: number): Promise<void> {
  Logg_trackEvent("Start", { label: "report.addUnitsToReport" });
  const goOn = fromHere();
  return inTurn(async () => {
    // The step as it is when the turn comes. It is compared again after the reads.
    const step = ReportState.actionType.get()!;
    const before = ReportState.report.get()!.units;
    const units = Util_mapBy(await IDB_unitsReadMany(unitIds), "id");
    const unitList = Util_findById(Rpts_cacheUnitLists.get(), unitListId);
    // With unit 5 in the report and 5 and 7 picked, only 7 is created. If the list allows
    // duplicates, nothing counts as present and both are created.
    const present = (id: number) =>
      unitList?.data?.addUnitDuplicates ? undefined : before.find(({ unit }) => unit.id === id);
    const created = unitIds
      .filter((id) => !present(id))
      .map((id) => {
        const entry = unitList?.units.find((unit) => unit.id === id) ?? {};
        const instanceId = Acti_unitInstanceId(Util_newId());
        // A unit that the read did not return makes this throw, before anything in the report has
        // changed.
        return Unit_createInstance(instanceId, units.get(id)!, { ...entry, id }, unitListId);
      });
    const added = step.type === "simple-unit" ? await answerByDefault(created, step) : created;

    // Read again, as the awaits above take time: the new units are appended to the report of now,
    // not to the earlier snapshot.
    const report = ReportState.report.get();
    if (!report || ReportState.actionType.get() !== step) return; // another step was opened meanwhile
    const ids = added.map(({ instanceId }) => instanceId);
    const sections = report.sections.map((section) =>
      section.unitListId === unitListId
        ? { ...section, sectionProducts: [...section.sectionProducts, ...ids] }
        : section,
    );
    ReportState.report.set({ ...report, units: [...report.units, ...added], sections });
    ReportState.addUnitsData.set({ ...ReportState.addUnitsData.get(), unitListIdToAddUnitTo: null });
    // New instances come first, then those that were there already. In the example above that is
    // the new 7, then 5.
    ReportState.actionUnits.set([...added, ...unitIds.flatMap((id) => present(id) ?? [])]);
    Rpts_emitChange();
    goOn(
      report.reportType === ReportType.ADVANCE
        ? Rout_replaceReportSelectProduct
        : Rout_replaceReportSimpleUnit,
    );
    // Asked only once the report holds the new units, since a step that was finished may lack
    // answers for them.
    if (!Rpts_isCompletionMet()) await Acti_reopenFinishedStep(step.id);
    await saveResult().catch(err); // the next answer saves it, too
  });
}
