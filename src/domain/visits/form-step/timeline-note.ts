/*
 * Builds one Markdown text from the questions of the given forms, in their order. A question
 * becomes its label followed by an indented list of values, and one that is unanswered or of a
 * kind without text adds nothing.
 */
import { I18N_dateText } from "../../../i18n/dates.ts";
import { I18N_slug } from "../../../i18n/translate.ts";
import type { Form, FormQuestion } from "../../../storage/rows/form.ts";
import { isUnanswered } from "../forms/form-answers.ts";

/** What was answered, as a text in Markdown. Two spaces at its end break a line. */
export function timelineNote(forms: readonly Form[]): string {
  return forms.flatMap(({ questions }) => questions.map(piece)).join("");
}

function piece(question: FormQuestion): string {
  const values = isUnanswered(question) ? null : valuesOf(question);
  // Only null drops the question. An empty list passes, and the label then stands without values.
  if (!values) return "";
  return `${I18N_slug(question.label)}  \n${values.map((value) => `    - ${value}  \n`).join("")}\n`;
}

/** Nothing for answers that a text cannot show. */
function valuesOf({ type, data, includeTime, dataSources = [] }: FormQuestion): string[] | null {
  // Ids without an option fall away, and the order is that of the answer: [2, 9, 1] gives the
  // labels of 2 and 1.
  const labelsOf = (ids: unknown[]) =>
    ids.flatMap((id) =>
      dataSources.filter((option) => option.id === id).map(({ label }) => I18N_slug(label)),
    );
  switch (type) {
    case "text":
    case "number":
    case "calculation":
    case "autocomplete":
    case "yesno":
    case "smart-select":
      return [String(data)];
    case "question":
      // Six spaces are the width of the indent and dash before a value, so further lines stay
      // within the same list item.
      return [String(data).replaceAll("\n", "\n      ")];
    case "date":
      return [I18N_dateText(data, includeTime)];
    case "select":
    case "radio":
      return labelsOf([data]);
    case "autocomplete-multi-select":
    case "checkbox":
      return labelsOf(data);
    default:
      return null;
  }
}
