/*
 * Joins texts into one phrase; a single item stands alone, and an empty list gives "".
 */
import { I18N_pick } from "../../i18n/inline-texts.ts";

/** "a, b and c" */
export function Flow_joinWithAnd(items: readonly string[], language: string): string {
  const last = items.at(-1) ?? "";
  if (items.length < 2) return last;
  return `${items.slice(0, -1).join(", ")} ${I18N_pick(language, { enGB: "and" })} ${last}`;
}
