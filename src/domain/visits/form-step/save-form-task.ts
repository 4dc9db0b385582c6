/*
 * Takes the forms from the visit store, writes their results as the step's task report and then
 * updates the step itself. An unconfirmed save ends there, and a confirmed one goes on to finish
 * the task.
 */
import { Logg_trackEvent } from "../../../base/log/analytics.ts";
import { err } from "../../../base/log/crash-report.ts";
import type { ActionType } from "../../../storage/rows/workflow.ts";
import { toFormResult } from "../form-result.ts";
import { Form_isValid } from "../forms/form-state.ts";
import { Form_saveLocationSmartData, Form_withKnownAnswers } from "../forms/save-smart-answers.ts";
import { Acti_changeStep, Acti_finishTask } from "../steps.ts";
import { saveTaskReportData } from "../task-reports.ts";
import { ActivityStore } from "../visit-store.ts";
import { timelineNote } from "./timeline-note.ts";

/** Saves the open forms as the result of their step. Confirmed, the step is done. */
export async function Acti_saveFormTask(step: ActionType, confirmed: boolean): Promise<void> {
  Logg_trackEvent("Start", { label: "activity.saveFormTask" });
  // Read before the first wait, so that the later writes name the visit in which the save began.
  const visitId = ActivityStore.get().visitId;
  const filled = ActivityStore.get().form?.forms ?? [];
  const isIncomplete = !Form_isValid(filled);
  const form = confirmed ? Form_withKnownAnswers(filled) : filled;
  // An empty note is passed on as undefined, whereas without the option there is no note key at
  // all.
  const note = step.options?.generateTimelineNote ? { note: timelineNote(form) || undefined } : {};
  await saveTaskReportData(step.id, { type: "location-form", forms: form.map(toFormResult) });
  await Acti_changeStep(step.id, { form, isIncomplete, ...note }, visitId);
  if (!confirmed) return;
  // Not awaited: a failure here is reported and does not hold up finishing the step.
  Form_saveLocationSmartData(filled).catch(err);
  await Acti_finishTask(step.id, visitId);
}
