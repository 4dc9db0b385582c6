/*
 * Shows the forms of a visit's step and leaves the step when the user confirms or goes back.
 * Answers flow from the form component into the collected object of useFormTask, whose leave
 * function ends the step. The bar's buttons depend on whether the camera is open.
 */
import type { ReactNode } from "react";
import { Base_commonDeps } from "../../../app-core/common-deps.ts";
import { AppCore__page__Page } from "../../../app-core/page/page.tsx";
import { useOneRun } from "../../../app-core/use-one-run.ts";
import { Form_canFinish } from "../../../domain/visits/forms/finish-forms.ts";
import { ActivityStore } from "../../../domain/visits/visit-store.ts";
import { I18N_slug, I18N_translate } from "../../../i18n/translate.ts";
import { fromHere } from "../../../router/from-here.ts";
import type { ActionType } from "../../../storage/rows/workflow.ts";
import { Form_FormComponent } from "../forms/form-component.tsx";
import { StepBar } from "./parts/step-bar.tsx";
import { useFormTask } from "./use-form-task.ts";

type Props = { header: ReactNode; actionType: ActionType };

/** The forms that a step has for the location. */
export function Acti_FormActivity({ header, actionType }: Props) {
  const { collected, leave } = useFormTask(actionType);
  // The title comes from the first form that has questions; forms with an empty list are passed
  // over. With no form loaded, or none with questions, the title says so.
  const asking = ActivityStore.get().form?.forms.find(({ questions }) => questions.length > 0);
  const title = asking ? I18N_slug(asking.name) : I18N_translate("activity.form.noQuestions");
  const confirm = useOneRun(async () => {
    // Taken before the first await, so that it belongs to the page where the tap happened and not
    // to wherever the user is once the check ends.
    const goOn = fromHere();
    // When the check says no, nothing is left and the page stays open. Back calls leave with false
    // and skips this check. While the camera is shown, back closes the camera and there is no
    // confirm.
    if (await Form_canFinish()) await leave(true, goOn);
  });
  return (
    <div className="Acti_FormActivity">
      <Form_FormComponent units={null} activityId={actionType.id} exhaustiveAnswerUpdate={collected.update}>
        {(view, isCameraShown, closeCamera) => (
          <AppCore__page__Page
            deps={Base_commonDeps()}
            header={
              <StepBar
                {...{ header, title }}
                step={actionType}
                onBack={isCameraShown ? closeCamera : () => void leave(false)}
                onConfirm={isCameraShown ? undefined : () => void confirm()}
              />
            }
          >
            {view}
          </AppCore__page__Page>
        )}
      </Form_FormComponent>
    </div>
  );
}
