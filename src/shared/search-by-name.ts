import Fuse from "fuse.js/basic";
import { Util_meantFirst, Util_plainText, Util_searchedText } from "../base/util/texts.ts";

/** How alike a plain text and what it finds must be. */
export const resemblance = { threshold: 0.3, ignoreLocation: true };

const textOf = <Record>(record: Record, field: keyof Record) => String(record[field] ?? "");

/**
 * Finds the records of which one of the fields resembles a text, best match first; all of them for the empty text.
 * The first search prepares the others, and the same text again costs nothing.
 */
export function createSearch<Record>(
  records: readonly Record[],
  fields: (keyof Record & string)[],
): (text: string) => readonly Record[] {
  let matcher: Fuse<Record> | undefined;
  let last: { typed: string; found: readonly Record[] } | undefined;
  return (typed) => {
    const text = Util_searchedText(typed);
    if (text === "") return records;
    if (typed === last?.typed) return last.found;
    matcher ??= new Fuse(records, {
      ...resemblance,
      keys: fields.map((name) => ({ name, getFn: (record) => Util_plainText(textOf(record, name)) })),
    });
    const resembling = matcher.search(text).map(({ item }) => item);
    const found = Util_meantFirst(resembling, typed, (record) =>
      fields.map((name) => textOf(record, name)).join("\n"),
    );
    last = { typed, found };
    return found;
  };
}

export function searchByName<Record extends { name: string }>(
  records: readonly Record[],
  text: string,
): readonly Record[] {
  return createSearch(records, ["name"])(text);
}
