import { type Decimal, decimalOf, toDecimal } from "../../../engine/decimal.ts";
import type { FormQuestion } from "../../../storage/rows/form.ts";
import type { UnitInstance } from "../../../storage/rows/unit-report.ts";

/** The answer of a unit in a column of the table: they stand as in the first form. */
export const answerAt = ({ forms }: UnitInstance, column: number): FormQuestion | undefined =>
  forms[0]?.[0]?.questions[column];

/** What the units of a column add up to. Null when none has a number. */
export function columnTotal(units: readonly UnitInstance[], column: number): Decimal | null {
  return units.reduce<Decimal | null>((total, unit) => {
    const question = answerAt(unit, column);
    const isCount = typeof question?.data === "number" || question?.type === "number";
    const number = isCount ? decimalOf(question.data) : null;
    return number && total ? total.plus(number) : (number ?? total);
  }, null);
}

/** With as many decimals as the question says; a text that is no number stays. */
export function numberText(value: unknown, { display }: FormQuestion): string {
  const number = display?.roundTo == null ? null : toDecimal(value);
  return number ? number.toFixed(display!.roundTo!) : String(value);
}
