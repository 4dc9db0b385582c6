import { Util_compact, Util_unique } from "../../base/util/collections.ts";

/** The ids in that field of the rows, each once. -1 stands for none. */
export function namedIds<Field extends string>(
  rows: readonly { [Name in Field]: number | null }[],
  field: Field,
): number[] {
  return Util_unique(Util_compact<number>(rows.map((row) => row[field]))).filter((id) => id !== -1);
}
