/*
 * Lists the questions that a step would ask at a location, each with an icon for its type. The
 * forms come from the step itself or else from the store, filtered by form type, location and
 * campaign. Their questions are joined into one list in the order of the forms, and a short text
 * takes its place when there are none.
 */
import type { FormQuestionType } from "../../../base/value-sets.ts";
import { Form_filterForms } from "../../../domain/visits/filter-forms.ts";
import { I18N_pickCurrent } from "../../../i18n/inline-texts.ts";
import { I18N_slug } from "../../../i18n/translate.ts";
import { store } from "../../../storage/legacy-state/state-store.ts";
import type { Campaign } from "../../../storage/rows/campaign.ts";
import type { Form, FormQuestion } from "../../../storage/rows/form.ts";
import type { ActionType } from "../../../storage/rows/workflow.ts";

type Props = { step: ActionType; campaign: Campaign; locationId: number };

export function Loca_FormQuestionsPreview({ step, campaign, locationId }: Props) {
  // Only a step of type "form" can bring its own forms. A "unit-form" step gets undefined and so
  // uses the filtered ones.
  const own: Form[] | undefined = step.type === "form" ? step.form : undefined;
  const forms =
    own ??
    Form_filterForms(store.getState().entities.forms, step.options?.formType, locationId, campaign.forms);
  // Each question keeps its form because the key needs both ids. If forms 1 and 2 both have a
  // question 3, the keys are "1 3" and "2 3".
  const questions = forms.flatMap((form) => form.questions.map((question) => ({ form, question })));
  if (questions.length === 0) return <p>{I18N_pickCurrent({ enGB: "No questions today" })}</p>;
  return questions.map(({ form, question }) => (
    <Loca_QuestionRow key={`${form.id} ${question.id}`} question={question} />
  ));
}

const icons: Partial<Record<FormQuestionType, string>> = {
  image: "camera",
  signature: "pen-1",
  checkbox: "list-2",
  select: "list-2",
  "smart-select": "list-2",
  radio: "list-2",
  "autocomplete-multi-select": "list-2",
  text: "aa",
  question: "aa",
  autocomplete: "aa",
  number: "123",
  calculation: "calculator-1",
  date: "calendar-1",
  yesno: "switch-button",
};

function Loca_QuestionRow({ question: { type, label } }: { question: FormQuestion }) {
  // The table is partial: a question of a type without an icon shows its label alone.
  const icon = icons[type];
  return (
    <div className="question">
      {icon && <span className={`icon icon-${icon}`} />}
      <span>{I18N_slug(label)}</span>
    </div>
  );
}
