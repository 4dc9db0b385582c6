/*
 * Connects the open forms of a step with storage, both while people fill them in and when they
 * leave. One function does the saving for both: it writes the result of the step first and the
 * collected answers after it. Only `leave` can confirm the step, and it leads on once saving has
 * succeeded.
 */
import { tellFailure } from "../../../app-core/ui/tell-failure.ts";
import { useOneRun } from "../../../app-core/use-one-run.ts";
import { Acti_saveFormTask } from "../../../domain/visits/form-step/save-form-task.ts";
import { useCollectedAnswers } from "../../../domain/visits/forms/collected-answers.ts";
import { Form_isChanged, Form_send } from "../../../domain/visits/forms/form-state.ts";
import { fromHere, type GoOn } from "../../../router/from-here.ts";
import { Rout_toSelectAction } from "../../../router/routes/activity.ts";
import type { ActionType } from "../../../storage/rows/workflow.ts";
import { useKeptForms } from "../forms/use-kept-forms.ts";

/** Saves the open forms as the result of their step, and leads back to the steps. */
export function useFormTask(step: ActionType) {
  const collected = useCollectedAnswers();
  const save = async (confirmed: boolean) => {
    await Acti_saveFormTask(step, confirmed);
    await collected.save();
  };
  useKeptForms(() => save(false));
  // The default for `goOn` is evaluated when `leave` is called, before the saving begins, so it
  // belongs to the page where people pressed the button.
  const leave = useOneRun((confirmed: boolean, goOn: GoOn = fromHere()) =>
    tellFailure(async () => {
      // Leaving without confirming and without a change writes nothing. If saving throws, the line
      // below is not reached and people stay on the page with their answers.
      if (confirmed || Form_isChanged()) await Form_send(() => save(confirmed));
      goOn(Rout_toSelectAction);
    }),
  );
  return { collected, leave };
}
