/*
 * Opens a form as the answer to a question, lets people fill it in and sends it. On mounting, an
 * effect loads the earlier answer or the blank form into the shared form state, and the form
 * component is drawn after that. While the question is open, `followChanges` is given the
 * callbacks that keep the form so far or leave it. `submit` then checks, sends and stores the form
 * as the answer, and last saves the answers gathered in `collected`.
 */
import { useEffect, useState } from "react";
import { tellFailure } from "../../../../app-core/ui/tell-failure.ts";
import { useOneRun } from "../../../../app-core/use-one-run.ts";
import { Logg_trackEvent } from "../../../../base/log/analytics.ts";
import { useCollectedAnswers } from "../../../../domain/visits/forms/collected-answers.ts";
import { Form_canFinish } from "../../../../domain/visits/forms/finish-forms.ts";
import { Form_isChanged, Form_isValid, Form_send } from "../../../../domain/visits/forms/form-state.ts";
import { Form_openForms } from "../../../../domain/visits/forms/open-forms.ts";
import { PF_isPassed } from "../../../../domain/visits/report-state.ts";
import {
  currentForms,
  Rpts_keepFormSoFar,
  Rpts_leaveForm,
  Rpts_saveFormSmartData,
} from "../../../../domain/visits/unit-report/save-form.ts";
import { Rpts_selectAnswer } from "../../../../domain/visits/unit-report/select-answer.ts";
import { I18N_pickCurrent } from "../../../../i18n/inline-texts.ts";
import type { Form } from "../../../../storage/rows/form.ts";
import { Form_FormComponent } from "../../forms/form-component.tsx";
import { followChanges } from "../../forms/use-kept-forms.ts";
import { PF_PurpleButton } from "../purple-button.tsx";
import { QuestionTitle } from "./question-frame.tsx";
import type { ProcessFlowQuestionProps } from "./question-props.ts";

type Props = Pick<ProcessFlowQuestionProps, "question" | "answer" | "selectedItems"> & {
  formsLookup: ReadonlyMap<number, Form>;
  activityId?: number;
  /** How often the question was met before. */
  cycleId: number | undefined;
};

/** A question that is answered with a whole form. */
export function PF_FormQuestion(props: Props) {
  const { question, answer, selectedItems, formsLookup, activityId, cycleId } = props;
  // Keeps the units of the first render, so that a later change of `selectedItems` does not swap
  // them under a form that is being filled in.
  const [units] = useState(selectedItems.type === "units" ? selectedItems.actionUnits : null);
  // Turns true once `Form_openForms` has run. Until then nothing is drawn, as the form component
  // would otherwise start before this question's forms were opened.
  const [isReady, setIsReady] = useState(false);
  const collected = useCollectedAnswers();

  // biome-ignore lint/correctness/useExhaustiveDependencies: what is filled in stays
  useEffect(() => {
    Logg_trackEvent("Start", { label: "activity.setForm" });
    // The blank form is used where there is no earlier form answer; an earlier one wins, so that
    // what was filled in comes back.
    const known = formsLookup.get(question.options.formId);
    // The device may lack the form: then there is nothing to fill in, and people can go on.
    Form_openForms(answer?.type === "form" ? answer.value : known ? [known] : [], units);
    setIsReady(true);
    // What `followChanges` returns is handed to React as the cleanup, which runs when the question
    // is unmounted.
    return followChanges(
      () => Rpts_keepFormSoFar(question.id),
      () => void tellFailure(() => Rpts_leaveForm(question.id)),
    );
  }, []);

  const submit = useOneRun(async () => {
    // When the form cannot be finished yet, nothing is tracked, saved or sent.
    if (!(await Form_canFinish())) return;
    Logg_trackEvent("Start", { label: "report.submitForm" });
    // A submitted form that nobody has changed stays as it is, though it may have filled in something by itself.
    const isAsSubmitted = !Form_isChanged() && PF_isPassed();
    // Gives the earlier answer itself if the form is unchanged, was passed and is still valid, and
    // otherwise something falsy. An unchanged form whose earlier answer is no longer valid is
    // therefore stored anew from `currentForms()`.
    const stored = isAsSubmitted && answer?.type === "form" && Form_isValid(answer.value) && answer;
    if (!stored) Rpts_saveFormSmartData();
    await tellFailure(async () => {
      // `currentForms()` is read when `Form_send` calls this function, not at the tap, so it
      // includes changes made to the forms before that call.
      await Form_send(() =>
        Rpts_selectAnswer(question.id, stored || { type: "form", value: currentForms() }),
      );
      // Comes after the sending, so that a send that throws leaves the gathered answers unsaved. A
      // reused answer brings nothing new to save.
      if (!stored) await collected.save();
    });
  });

  if (!isReady) return null;
  return (
    <Form_FormComponent
      units={units}
      activityId={activityId}
      pfNodeId={question.id}
      cycleId={cycleId}
      exhaustiveAnswerUpdate={collected.update}
    >
      {(view, isCameraShown) => (
        <div className="PF_FormQuestion">
          {!isCameraShown && (
            <div className="PF_FormQuestion_title">
              <QuestionTitle question={question} />
            </div>
          )}
          <div className="PF_FormQuestion_body">{view}</div>
          {!isCameraShown && (
            <div className="PF_FormQuestion_finish">
              <PF_PurpleButton label={I18N_pickCurrent({ enGB: "Submit" })} onClick={submit} />
            </div>
          )}
        </div>
      )}
    </Form_FormComponent>
  );
}
