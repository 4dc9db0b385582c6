import { type ComponentType, useEffect, useRef } from "react";
import type { FormQuestionType } from "../../../../base/value-sets.ts";
import { Form_answerValue, isAnsweredByItself } from "../../../../domain/visits/forms/answer-value.ts";
import { AutocompleteQuestion } from "./autocomplete-question.tsx";
import {
  CheckBoxQuestion,
  RadioQuestion,
  SelectQuestion,
  SmartSelectQuestion,
  YesNoQuestion,
} from "./choice-questions.tsx";
import { DateQuestion } from "./date-question.tsx";
import { ImageQuestion } from "./image-question.tsx";
import { Form_MultiAutoComplete } from "./multi-auto-complete.tsx";
import { NumberQuestion } from "./number-question.tsx";
import { Form_FormQuestionWrapper } from "./question-frame.tsx";
import type { FormQuestionProps } from "./question-props.ts";
import { Form_SignatureQuestion } from "./signature-question.tsx";
import { CalculationQuestion, TextQuestion } from "./text-questions.tsx";

const widgets: Record<FormQuestionType, ComponentType<FormQuestionProps>> = {
  question: TextQuestion,
  text: TextQuestion,
  number: NumberQuestion,
  yesno: YesNoQuestion,
  checkbox: CheckBoxQuestion,
  image: ImageQuestion,
  select: SelectQuestion,
  "smart-select": SmartSelectQuestion,
  autocomplete: AutocompleteQuestion,
  "autocomplete-multi-select": Form_MultiAutoComplete,
  radio: RadioQuestion,
  signature: Form_SignatureQuestion,
  calculation: CalculationQuestion,
  date: DateQuestion,
};

type Props = FormQuestionProps & {
  /** Whether the form could not be finished because of this question. It then comes into view. */
  isMissing: boolean;
};

/** One question of a form. What people answer is in the visit's store at once. */
export function Form_FormQuestion({ isMissing, ...props }: Props) {
  const { element, exhaustiveAnswerAdd } = props;
  const { data, type } = element;
  const isFirst = useRef(true);
  // biome-ignore lint/correctness/useExhaustiveDependencies: an answer is told once
  useEffect(() => {
    const isNew = !isFirst.current || (isAnsweredByItself(element) && data !== undefined);
    isFirst.current = false;
    if (isNew) exhaustiveAnswerAdd(Form_answerValue(element));
  }, [data]);

  const card = useRef<HTMLDivElement>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each time that it is found missing, it is a new record
  useEffect(() => {
    if (!isMissing) return;
    card.current?.scrollIntoView({ block: "center" });
    // A card may be taller than the page, as a pad's is on a phone that is held sideways.
    card.current?.querySelector("[role=status]")?.scrollIntoView({ block: "nearest" });
  }, [isMissing && element]);

  if (!Object.hasOwn(widgets, type)) return null; // this release may be older than the form
  const Widget = widgets[type];
  return (
    <div className="paper-contain Form_FormQuestion" ref={card}>
      <Form_FormQuestionWrapper element={element} elementComponent={<Widget {...props} />} />
    </div>
  );
}
