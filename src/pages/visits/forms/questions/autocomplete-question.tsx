/*
 * Lets people type any text and offers the translated option labels that match it; typing and
 * picking both store the text as the answer.
 */
import { SuggestField } from "../../../../app-core/controls/suggest-field.tsx";
import { Util_meantFirst, Util_textSearch } from "../../../../base/util/texts.ts";
import { I18N_slug } from "../../../../i18n/translate.ts";
import { changeValue, type FormQuestionProps } from "./question-props.ts";

/**
 * The cut comes after `Util_meantFirst` has sorted the matches, so a good one from far down the
 * options is still offered.
 */
const mostShown = 25;

/** Any text is an answer, also one that is not on offer. */
export function AutocompleteQuestion(props: FormQuestionProps) {
  const { label, data, dataSources = [] } = props.element;
  const text: string = data ?? "";
  const found = dataSources.map((option) => I18N_slug(option.label)).filter(Util_textSearch(text));
  const suggestions = Util_meantFirst(found, text, (label) => label);
  const take = (answer: string) => changeValue(props, answer);
  return (
    <SuggestField
      label={I18N_slug(label)}
      value={text}
      suggestions={suggestions.slice(0, mostShown)}
      onChange={take}
      onPick={take}
      onConfirm={() => {}}
    />
  );
}
