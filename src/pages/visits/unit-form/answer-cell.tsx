/*
 * Turns one answer of a form into one table cell, with the layout chosen by the question's type.
 * Missing and unanswered questions get an empty cell before the switch, so its cases can count on
 * filled data. Choices are shown as chips with the labels of the question's own options, while
 * plain values are framed by the display prefix and suffix.
 */
import type { ReactNode } from "react";
import { isUnanswered } from "../../../domain/visits/forms/form-answers.ts";
import { I18N_dateText } from "../../../i18n/dates.ts";
import { I18N_slug } from "../../../i18n/translate.ts";
import type { FormQuestion } from "../../../storage/rows/form.ts";
import { StoredPhoto } from "../forms/questions/stored-photo.tsx";
import { numberText } from "./totals.ts";

/** What a unit's form says, short enough for a table. */
export function UF_AnswerCell({ question }: { question: FormQuestion | undefined }) {
  if (!question || isUnanswered(question)) return <td />;
  const { type, data, dataSources = [], display } = question;
  // The chips keep the order of dataSources, and an id without an option shows nothing: data [3,
  // 1] with the options 1, 2, 3 gives the chips 1 and 3.
  const chips = (ids: readonly unknown[]) => (
    <td>
      <ul className="UF_chips">
        {dataSources
          .filter(({ id }) => ids.includes(id))
          .map(({ id, label }) => (
            <li key={id}>{I18N_slug(label)}</li>
          ))}
      </ul>
    </td>
  );
  const framed = (value: ReactNode) => (
    <td>
      {display?.prefix}
      {value}
      {display?.suffix}
    </td>
  );
  switch (type) {
    case "select":
    case "radio":
      return chips([data]);
    case "autocomplete-multi-select":
    case "checkbox":
      return chips(data);
    case "question":
      return <td className="UF_text">{data}</td>;
    case "number":
    case "calculation":
      return framed(numberText(data, question));
    case "date":
      return framed(I18N_dateText(data, question.includeTime));
    case "image":
    case "signature":
      return (
        <td className="UF_picture">
          <StoredPhoto fileId={data} label={I18N_slug(question.label)} />
        </td>
      );
    case "text":
    case "yesno":
    case "autocomplete":
    case "smart-select":
      return framed(String(data));
    default:
      return <td />;
  }
}
