/*
 * Works out the percentage written over a point by comparing two series at the same position, with
 * nothing to show where a value is missing or the change is not finite.
 */
import { Util_decimalText } from "../../../base/util/texts.ts";
import { User_locale } from "../../../session/user.ts";
import { type GraphConfiguration, graphPoint } from "./configuration.ts";

export type ChangeLabel = { text: string; trend: "rise" | "fall" | "same" };

/** How much one series differs from another at a point: written over the higher of the two. */
export function SD_percentChangeLabel(
  { series = [], "pelvard-meta": meta }: GraphConfiguration,
  index: number,
  y: number | null,
): ChangeLabel | undefined {
  if (!meta?.format) return undefined;
  const { baseIndex = 0, newIndex = 1 } = meta.format;
  const [base, next] = [baseIndex, newIndex].map((at) => graphPoint(series[at]?.data[index]).y);
  // The caller asks for each point by its value, so the lower one gets nothing and equal ones both
  // get the label.
  if (base == null || next == null || Math.max(base, next) !== y) return undefined;
  // From 0 to 0 would be NaN and counts as no change; from 0 to 5 is infinite and ends at the next
  // check.
  const change = base === 0 && next === 0 ? 0 : (100 * (next - base)) / base;
  if (!Number.isFinite(change)) return undefined;
  return {
    text: `${change > 0 ? "+" : ""}${Util_decimalText(change.toFixed(2), User_locale())}%`,
    trend: change > 0 ? "rise" : change < 0 ? "fall" : "same",
  };
}
