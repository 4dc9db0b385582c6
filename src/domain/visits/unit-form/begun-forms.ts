import { Rpts_openReportChange } from "../../../storage/main-db/open-report.ts";
import type { OpenReport } from "../../../storage/rows/open-report.ts";
import type { UnitInstanceId } from "../../../storage/rows/unit-report.ts";
import type { ActionType } from "../../../storage/rows/workflow.ts";
import { Form_giveUp } from "../forms/form-state.ts";
import { inTurn } from "../unit-report/turns.ts";
import { ActivityStore } from "../visit-store.ts";
import { openAnswers } from "./open-unit-form.ts";
import { UF_saveUnitFormReport } from "./save-units.ts";

type BegunForms = NonNullable<OpenReport["begunForms"]>;

/** Keeps the open forms of the unit with the visit: they outlive the end of the app, and a look at another unit. */
export async function keepBegunForms(step: Pick<ActionType, "id">, unit: UnitInstanceId): Promise<void> {
  const { forms } = ActivityStore.get().form!;
  const answers = openAnswers.get();
  await UF_saveUnitFormReport(step); // before they are saved, units get new ids with each start of the step
  await changeBegunForms((begun) => ({ ...begun, [unit]: { forms, answers } }));
}

/** Forgets the unit's open forms when somebody leaves them without saving, also what is just being kept of them. */
export function giveUpBegunForms(unit: UnitInstanceId): Promise<void> {
  Form_giveUp();
  return inTurn(() => forgetBegunForms(unit));
}

/** Forgets the forms once they are saved as the result of the step. */
export function forgetBegunForms(unit: UnitInstanceId): Promise<void> {
  return changeBegunForms(({ [unit]: _, ...others }) => others);
}

async function changeBegunForms(change: (begun: BegunForms) => BegunForms): Promise<void> {
  await Rpts_openReportChange(ActivityStore.get().visitId, (visit) => ({
    ...visit,
    begunForms: change(visit.begunForms ?? {}),
  }));
}
