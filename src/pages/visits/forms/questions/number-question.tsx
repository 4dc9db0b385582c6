/*
 * Shows a number field whose text is stored at each change together with a verdict on its range,
 * so a number out of range is kept but marked as invalid. Leaving the field rounds the text to the
 * step and judges it again.
 */
import { TextField } from "../../../../app-core/controls/text-field.tsx";
import { Form_recalculate, Form_updateQuestion } from "../../../../domain/visits/forms/form-state.ts";
import { Form_numberRangeErrors, Form_roundToStep } from "../../../../domain/visits/forms/number-answers.ts";
import { I18N_slug } from "../../../../i18n/translate.ts";
import type { FormQuestionProps } from "./question-props.ts";
import { useFieldText } from "./use-field-text.ts";

export function NumberQuestion(props: FormQuestionProps) {
  const { id, label, data, validation } = props.element;
  const { start, end, step } = validation?.range ?? {};
  const { onBlur, ...field } = useFieldText(data ?? "", (text) => setNumber(props, text));
  return (
    <TextField
      type="number"
      name={`num_${id}`}
      aria-label={I18N_slug(label)}
      fullWidth
      min={start ?? undefined}
      max={end ?? undefined}
      step={step || "any"}
      {...field}
      onBlur={(event) => {
        // The text is read and rounded before `onBlur` runs, because that drops the typed text and
        // may empty the field.
        const text = event.target.value;
        const rounded = Form_roundToStep(text, step);
        if (rounded !== text) setNumber(props, rounded);
        onBlur(event);
      }}
    />
  );
}

function setNumber({ element, units }: FormQuestionProps, data: string): void {
  // The old error is taken out first, or the spread below would carry it over to a valid answer.
  const { errorText: _, ...asked } = element;
  const errorText = Form_numberRangeErrors({ ...asked, data });
  const isValid = errorText.length === 0;
  Form_updateQuestion({ ...asked, data, valid: isValid, ...(!isValid && { errorText }) });
  Form_recalculate(units);
}
