import type { UnitInstanceId } from "../../../storage/rows/unit-report.ts";
import type { ActionType } from "../../../storage/rows/workflow.ts";
import { Acti_changeStep, Acti_finishTask } from "../steps.ts";
import { ActivityStore } from "../visit-store.ts";
import { begunUnits, forgetFormsOfStep } from "./begun-forms.ts";
import { UF_saveUnitFormReport } from "./save-units.ts";
import { markedUnits, unfinishedUnits } from "./unfinished-units.ts";

/** Finishes the step, unless some of its units lack something. Marks and gives those. */
export async function finishUnitForms(step: Pick<ActionType, "id">): Promise<UnitInstanceId[]> {
  const visitId = ActivityStore.get().visitId;
  await UF_saveUnitFormReport(step);
  const lacking = unfinishedUnits(await begunUnits());
  markedUnits.set(new Set(lacking));
  ActivityStore.emitChange();
  if (lacking.length > 0) return lacking;
  await forgetFormsOfStep(step);
  // What was missing when the units were last changed may be no longer, as when the camera has failed since.
  await Acti_changeStep(step.id, { isIncomplete: false }, visitId);
  await Acti_finishTask(step.id, visitId);
  return [];
}
