import { Logg_trackEvent } from "../../../base/log/analytics.ts";
import type { UnitInstance } from "../../../storage/rows/unit-report.ts";
import { saveCollectedAnswers } from "../forms/collected-answers.ts";
import { Form_isChanged, Form_send } from "../forms/form-state.ts";
import { Form_keep, Form_leave } from "../forms/leave-forms.ts";
import { Form_picturesSaved } from "../forms/photo-questions.ts";
import {
  Form_saveLocationSmartData,
  Form_saveUnitSmartData,
  Form_withKnownAnswers,
} from "../forms/save-smart-answers.ts";
import { PF_currentTrail, PF_isPassed, ReportState, Rpts_questions } from "../report-state.ts";
import { ActivityStore } from "../visit-store.ts";
import { isAsked, keepAnswer, noteAsked, Rpts_saveWithoutContinue } from "./select-answer.ts";

export const currentForms = () => ActivityStore.get().form?.forms ?? [];

/** Keeps the answers of the open form that say something lasting about the units or the location. */
export function Rpts_saveFormSmartData(units = ReportState.actionUnits.get()): void {
  Logg_trackEvent("Start", { label: "report.saveFormSmartData" });
  const [forms, type] = [currentForms(), ReportState.processFlowType.get()];
  if (type === "location") void Form_saveLocationSmartData(forms);
  if (type === "units") void Form_saveUnitSmartData(forms, units);
  const state = ActivityStore.get().form;
  if (state) ActivityStore.change({ form: { ...state, forms: Form_withKnownAnswers(forms) } });
}

/** Keeps the open form as the answer to its question, without moving on. */
export async function Rpts_saveFormWithoutContinue(question: number): Promise<void> {
  Logg_trackEvent("Start", { label: "report.saveFormWithoutContinue" });
  await Form_send(async () => {
    await Rpts_saveWithoutContinue(question, { type: "form", value: currentForms() });
    await saveCollectedAnswers();
  });
}

/** Before the person goes elsewhere: a form that somebody has changed is the answer to its question as it is. */
export async function Rpts_keepOpenForm(): Promise<void> {
  const question = Rpts_questions().get(PF_currentTrail().at(-1)?.question ?? Number.NaN);
  if (question?.type !== "form") return;
  await Form_picturesSaved();
  if (!Form_isChanged()) return;
  Rpts_saveFormSmartData();
  await Rpts_saveFormWithoutContinue(question.id);
}

/**
 * While somebody fills in the form: the app may end. It still counts as changed, and is kept again when it is left. One
 * that was submitted before waits until then, as keeping it takes back what was answered since.
 */
export async function Rpts_keepFormSoFar(question: number): Promise<void> {
  if (!isAsked(question) || PF_isPassed()) return;
  const keep = keeperOf(question);
  await Form_keep(() => keep());
}

/** The phone's own way back must not lose what is filled in. It may lead to where other units are selected. */
export async function Rpts_leaveForm(question: number): Promise<void> {
  if (!isAsked(question)) return;
  const keep = keeperOf(question);
  await Form_leave(() => Form_send(() => keep(Rpts_saveFormSmartData)));
}

/** Keeps the open form as the answer to the question on show, wherever people have gone when it has its turn. */
function keeperOf(question: number) {
  const askedAbout = noteAsked();
  return async (prepare?: (asked: UnitInstance[]) => void) => {
    const asked = askedAbout();
    if (!asked) return;
    prepare?.(asked.units);
    await keepAnswer(question, { type: "form", value: currentForms() }, asked.units, asked.position);
    await saveCollectedAnswers();
  };
}
