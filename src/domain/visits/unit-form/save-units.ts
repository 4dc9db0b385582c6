import type { ReportSection, UnitInstance } from "../../../storage/rows/unit-report.ts";
import type { ActionType } from "../../../storage/rows/workflow.ts";
import { Acti_changeStep } from "../steps.ts";
import { saveTaskReportData } from "../task-reports.ts";
import { Acti_dispatch, ActivityStore } from "../visit-store.ts";
import { unfinishedUnits } from "./unfinished-units.ts";

/** Saves the units on show, with their forms, as the result of the step. */
export function UF_saveUnitFormReport(step: Pick<ActionType, "id">): Promise<void> {
  return saveTaskReportData(step.id, {
    type: "unit-form",
    displayUnits: ActivityStore.get().displayUnits,
    sections: ActivityStore.get().sections,
    displayForm: ActivityStore.get().formTemplate ?? { forms: [], warning: false },
  });
}

/** Shows changed units, and saves them. A step that was done may lack something now: that counts once people leave it. */
export async function changeUnits(
  step: Pick<ActionType, "id">,
  displayUnits: UnitInstance[],
  sections: ReportSection[] = ActivityStore.get().sections,
): Promise<void> {
  Acti_dispatch({ actionType: "SET_SECTIONS", data: sections });
  Acti_dispatch({ actionType: "SET_DISPLAY_UNITS", data: displayUnits });
  const isIncomplete = unfinishedUnits().length > 0;
  await Promise.all([UF_saveUnitFormReport(step), Acti_changeStep(step.id, { isIncomplete })]);
}
