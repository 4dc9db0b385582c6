/*
 * Writes failures to the console; simpleError fits where a callback takes the error alone.
 */
import type { Extra, Tags } from "./tagged-error.ts";

export type ReportOptions = { extra?: Extra; tags?: Tags };

/** Reports an unexpected failure. Never throws. */
export function err(error: unknown, options: ReportOptions): void {
  console.error(error, options);
}

export function simpleError(error: unknown): void {
  err(error, {});
}
