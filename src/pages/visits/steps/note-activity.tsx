/*
 * Lets the user write a note for a step of the visit, stores it and returns to the list of steps.
 * The submit handler runs saveNote, which writes the note in several places and then finishes the
 * step, and only after that changes the page.
 */
import type { ReactNode } from "react";
import { tellFailure } from "../../../app-core/ui/tell-failure.ts";
import { useOneRun } from "../../../app-core/use-one-run.ts";
import { Logg_trackEvent } from "../../../base/log/analytics.ts";
import { answerProcessFlow } from "../../../domain/visits/answer-process-flow.ts";
import { begunInVisit } from "../../../domain/visits/begun-entry.ts";
import { Acti_returnToActivity } from "../../../domain/visits/return-to-visit.ts";
import { keepStepAnswer } from "../../../domain/visits/step-answer.ts";
import { Acti_changeStep, Acti_finishTask } from "../../../domain/visits/steps.ts";
import { ActivityStore } from "../../../domain/visits/visit-store.ts";
import { I18N_pickCurrent } from "../../../i18n/inline-texts.ts";
import { fromHere } from "../../../router/from-here.ts";
import { Rout_toSelectAction } from "../../../router/routes/activity.ts";
import type { ActionType } from "../../../storage/rows/workflow.ts";
import { Acti_AddNote } from "../add-note.tsx";

type Props = { header: ReactNode; actionType: ActionType };

/** A note about the location. */
export function Acti_NoteActivity({ header, actionType }: Props) {
  const submit = useOneRun((text: string) =>
    tellFailure(async () => {
      // Taken before the saving starts, so the later move is bound to the page the user submitted
      // from.
      const goOn = fromHere();
      // An error in saving skips the move below and goes to tellFailure, so the user stays on the
      // note.
      await saveNote(actionType, text);
      goOn(Rout_toSelectAction);
    }),
  );
  return (
    <Acti_AddNote
      begun={begunInVisit(`${actionType.id} note`)}
      header={header}
      title={I18N_pickCurrent({ enGB: "Add note" })}
      value={actionType.note}
      onBack={Acti_returnToActivity}
      onSubmit={submit}
    />
  );
}

/**
 * The writes run one after another, and an error in one stops the rest. Finishing comes last, so a
 * step does not count as finished when its note could not be kept.
 */
async function saveNote(step: ActionType, note: string): Promise<void> {
  Logg_trackEvent("Start", { label: "activity.saveNoteTask" });
  // Read once before the first await: the later writes then go to the same visit, even if the
  // store has moved on to another in the meantime.
  const visitId = ActivityStore.get().visitId;
  await answerProcessFlow(step, { type: "text", value: note });
  await Acti_changeStep(step.id, { note }, visitId);
  await keepStepAnswer(step, { type: "string", value: note }, visitId);
  await Acti_finishTask(step.id, visitId);
}
