/*
 * Builds predicates that test one flag of a row's `meta`: just a literal `true` counts, and a
 * missing or null `meta` gives false.
 */
import type { RecordMeta } from "../rows/as-sent.ts";

type Flagged = { meta?: RecordMeta | null };

export const Util_hasMetaFlag =
  (flag: keyof RecordMeta) =>
  (record: Flagged): boolean =>
    record.meta?.[flag] === true;

export const Util_hasMetaNew = Util_hasMetaFlag("new");
export const Util_hasMetaUpdated = Util_hasMetaFlag("updated");
export const Util_hasMetaDelete = Util_hasMetaFlag("delete");
export const Util_hasMetaSoftDeleted = Util_hasMetaFlag("softDeleted");
