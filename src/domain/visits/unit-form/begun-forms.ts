import { Rpts_openReportChange, Rpts_openReportRead } from "../../../storage/main-db/open-report.ts";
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
  await changeBegunForms((begun) => ({ ...begun, [unit]: { step: step.id, forms, answers } }));
}

/** The units whose forms somebody has left without saving them. */
export function begunUnits(): Promise<ReadonlySet<string>> {
  return inTurn(async () => new Set(Object.keys((await Rpts_openReportRead())?.begunForms ?? {})));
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

/** For a step whose units are all finished: what is still there of it is about units that have left it. */
export function forgetFormsOfStep({ id }: Pick<ActionType, "id">): Promise<void> {
  return changeBegunForms((begun) =>
    Object.fromEntries(Object.entries(begun).filter(([, { step }]) => step !== id)),
  );
}

async function changeBegunForms(change: (begun: BegunForms) => BegunForms): Promise<void> {
  await Rpts_openReportChange(ActivityStore.get().visitId, (visit) => ({
    ...visit,
    begunForms: change(visit.begunForms ?? {}),
  }));
}
