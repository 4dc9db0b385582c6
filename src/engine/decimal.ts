import { Big } from "big.js";

// Enough places that a small quotient still fills a double's seventeen digits.
const Decimal = Big();
Decimal.DP = 40;

export type Decimal = Big;

const decimalText = /^-?(\d+\.?\d*|\.\d+)$/;

/** A number, or a text that spells a plain decimal; anything else is no number. */
export function toDecimal(value: unknown): Decimal | null {
  if (typeof value !== "number" && typeof value !== "string") return null;
  const text = String(value);
  return decimalText.test(text) ? new Decimal(text) : null;
}

/** A number as it stands, also one whose text needs an exponent. */
export function decimalOf(value: unknown): Decimal | null {
  return typeof value === "number" && Number.isFinite(value) ? new Decimal(value) : toDecimal(value);
}

/** Nothing for a division by zero, and for an operator that this release does not know. */
export function calculate(operator: string, left: Decimal, right: Decimal): Decimal | null {
  switch (operator) {
    case "+":
      return left.plus(right);
    case "-":
      return left.minus(right);
    case "*":
      return left.times(right);
    case "/":
      return right.eq(0) ? null : left.div(right);
    default:
      return null;
  }
}
