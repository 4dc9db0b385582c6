import { type Decimal, decimalOf, toDecimal } from "../../../engine/decimal.ts";
import type { FormQuestion } from "../../../storage/rows/form.ts";
import type { UnitInstance } from "../../../storage/rows/unit-report.ts";

/** The question that a column shows of a unit: the columns are the questions of the unit's first form. */
export const answerAt = ({ forms }: UnitInstance, column: number): FormQuestion | undefined =>
  forms[0]?.[0]?.questions[column];

/** The sum of a column. Null when no unit has a number in it. */
export function columnTotal(units: readonly UnitInstance[], column: number): Decimal | null {
  return units.reduce<Decimal | null>((total, unit) => {
    const question = answerAt(unit, column);
    const isCount = typeof question?.data === "number" || question?.type === "number";
    const number = isCount ? decimalOf(question.data) : null;
    return number && total ? total.plus(number) : (number ?? total);
  }, null);
}

/** Writes a number with as many decimals as the question says. A text that is no number stays as it is. */
export function numberText(value: unknown, { display }: FormQuestion): string {
  const number = display?.roundTo == null ? null : toDecimal(value);
  return number ? number.toFixed(display!.roundTo!) : String(value);
}
