/*
 * Draws the questions that are answered by choosing: yes or no, radio buttons, checkboxes and
 * menus. Each takes its choice from the question's `data` or options and writes a new one back,
 * through `changeValue` or, for checkboxes, through `changeDataSource`, which replaces the whole
 * question in the store. What is stored differs by kind: "yes" or "no", the id of an option, a
 * list of ids, or the text itself.
 */
import { Base_commonDeps } from "../../../../app-core/common-deps.ts";
import { CheckBox } from "../../../../app-core/controls/check-box.tsx";
import { RadioButtons } from "../../../../app-core/controls/radio-button.tsx";
import { AppCore__ui__SelectMenu } from "../../../../app-core/dropdown/select-menu.tsx";
import { Util_unique } from "../../../../base/util/collections.ts";
import { Form_updateQuestion } from "../../../../domain/visits/forms/form-state.ts";
import { I18N_pickCurrent } from "../../../../i18n/inline-texts.ts";
import { I18N_slug } from "../../../../i18n/translate.ts";
import type { FormQuestion, FormQuestionOption } from "../../../../storage/rows/form.ts";
import { changeValue, type FormQuestionProps } from "./question-props.ts";

export function YesNoQuestion(props: FormQuestionProps) {
  // With no data yet, null is passed as the value, so neither button is chosen.
  const { id, label, data } = props.element;
  const option = (value: "yes" | "no", label: string) => ({
    value,
    label,
    className: `radio-button Form_FormQuestion_yesNo_${value}`,
  });
  return (
    <RadioButtons
      name={`radio${id}`}
      className="radio-container Form_FormQuestion_yesNo"
      label={I18N_slug(label)}
      options={[
        option("yes", I18N_pickCurrent({ enGB: "Yes" })),
        option("no", I18N_pickCurrent({ enGB: "No" })),
      ]}
      value={data ?? null}
      onChange={(value) => changeValue(props, value)}
    />
  );
}

export function RadioQuestion(props: FormQuestionProps) {
  // The stored answer is the option's id, while people see its translated label.
  const { id, label, data, dataSources = [] } = props.element;
  return (
    <RadioButtons
      name={`radio${id}`}
      className="radio-container"
      label={I18N_slug(label)}
      options={dataSources.map((option) => ({
        value: option.id,
        label: I18N_slug(option.label),
        className: "radio-button",
      }))}
      value={data ?? null}
      onChange={(value) => changeValue(props, value)}
    />
  );
}

/**
 * The ticks are read from the `checked` flag of each option, not from the list of ids in `data`.
 */
export function CheckBoxQuestion({ element }: FormQuestionProps) {
  const { label, dataSources = [] } = element;
  return (
    <fieldset className="RadioButtons" aria-label={I18N_slug(label)}>
      {dataSources.map((option) => (
        <CheckBox
          key={option.id}
          className="checkbox-container"
          label={I18N_slug(option.label)}
          checked={option.data?.checked ?? false}
          onChange={(checked) => changeDataSource(element, option, checked)}
        />
      ))}
    </fieldset>
  );
}

/** Ticks or unticks one of several options. */
export function changeDataSource(question: FormQuestion, option: FormQuestionOption, checked: boolean): void {
  // The option is taken out first in either case, so ticking it twice cannot list it twice. With
  // `[1]`, ticking 2 gives `[1, 2]`, and unticking 1 then gives `[2]`.
  const others: number[] = (question.data ?? []).filter((id: number) => id !== option.id);
  // Flag and list change in one update, so that they keep saying the same. Question and options
  // are copied, not changed in place.
  Form_updateQuestion({
    ...question,
    dataSources: question.dataSources!.map((one) =>
      one.id === option.id ? { ...one, data: { ...one.data, checked } } : one,
    ),
    data: checked ? [...others, option.id] : others,
    valid: true,
  });
}

export function SelectQuestion(props: FormQuestionProps) {
  const { dataSources = [] } = props.element;
  const options = dataSources.map(({ id, label }) => ({ value: id, label: I18N_slug(label) }));
  return <Menu {...props} options={options} />;
}

/** Offers known texts. The answer is the chosen text, not the id of an option. */
export function SmartSelectQuestion(props: FormQuestionProps) {
  // A label is also the value here, so options with the same text could not be told apart and are
  // offered once.
  const labels = Util_unique((props.element.dataSources ?? []).map(({ label }) => label));
  return <Menu {...props} options={labels.map((label) => ({ value: label, label }))} />;
}

/**
 * Shared by both menus: `Value` is a number where ids are stored and a string where texts are.
 */
function Menu<Value extends string | number>({
  options,
  ...props
}: FormQuestionProps & { options: { value: Value; label: string }[] }) {
  const { label, data } = props.element;
  return (
    <AppCore__ui__SelectMenu
      label={I18N_slug(label)}
      options={options}
      selectedValue={options.some(({ value }) => value === data) ? data : null} // it may no longer be offered
      onChange={(value) => changeValue(props, value)}
      language={Base_commonDeps().language}
    />
  );
}
