/*
 * Renders the table's footer: one row with the names of the summed columns and one with their
 * sums. Both rows begin with an empty cell for the column of unit names, and columns without a sum
 * keep an empty cell, so everything stays aligned.
 */
import { I18N_slug } from "../../../i18n/translate.ts";
import type { FormQuestion } from "../../../storage/rows/form.ts";
import type { UnitInstance } from "../../../storage/rows/unit-report.ts";
import { columnTotal } from "./totals.ts";

type Props = { questions: readonly FormQuestion[]; units: readonly UnitInstance[] };

/** The sums of those columns that have one, under their names. */
export function Totals({ questions, units }: Props) {
  const isSummed = ({ display }: FormQuestion) => display?.summary === "total";
  if (!questions.some(isSummed)) return null;
  return (
    <tfoot>
      <tr>
        <td />
        {questions.map((question) => (
          <th key={question.id}>{isSummed(question) && `${I18N_slug(question.label)}:`}</th>
        ))}
      </tr>
      <tr>
        <td />
        {questions.map((question, column) => (
          <td key={question.id}>{isSummed(question) && totalText(question, units, column)}</td>
        ))}
      </tr>
    </tfoot>
  );
}

function totalText({ display }: FormQuestion, units: readonly UnitInstance[], column: number): string {
  const total = columnTotal(units, column);
  // Null means that no unit has a number here. A sum of zero is an object, hence truthy, and goes
  // on.
  if (!total) return " - ";
  // Zero is written without padding: with roundTo 2, 12.5 becomes 12.50 but 0 stays 0.
  const text = display?.roundTo != null && !total.eq(0) ? total.toFixed(display.roundTo) : total.toFixed();
  return `${display?.prefix ?? ""}${text}${display?.suffix ?? ""}`;
}
