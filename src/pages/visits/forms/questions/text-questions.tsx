/*
 * Shows two kinds of text field: one that stores each change at once as the answer, and a
 * read-only one for a calculated result, formatted by the question's display settings.
 */
import { TextField } from "../../../../app-core/controls/text-field.tsx";
import { I18N_slug } from "../../../../i18n/translate.ts";
import type { FormQuestion } from "../../../../storage/rows/form.ts";
import { changeValue, type FormQuestionProps } from "./question-props.ts";

export function TextQuestion(props: FormQuestionProps) {
  const { id, type, label, data } = props.element;
  const isLong = type === "question";
  return (
    <TextField
      name={`${isLong ? "ques" : "text"}_${id}`}
      aria-label={I18N_slug(label)}
      multiLine={isLong}
      fullWidth
      value={data ?? ""}
      onChange={(text) => changeValue(props, text)}
    />
  );
}

export function CalculationQuestion({ element }: FormQuestionProps) {
  const { id, label } = element;
  return (
    <TextField
      name={`calc_${id}`}
      aria-label={I18N_slug(label)}
      fullWidth
      readOnly
      value={calculationText(element)}
      onChange={() => {}}
    />
  );
}

function calculationText({ data, display }: FormQuestion): string {
  if (data == null) return "";
  const { roundTo, prefix, suffix } = display ?? {};
  // Without `roundTo` the number keeps all its digits, and null rounds it to a whole one. With a
  // `roundTo` of 2 and the suffix " m", 3.14159 reads "3.14 m".
  const number = roundTo === undefined ? String(data) : Number(data).toFixed(roundTo ?? 0);
  return `${prefix ?? ""}${number}${suffix ?? ""}`;
}
