import Fuse from "fuse.js/basic";

/** The records whose name resembles the text, best match first; all of them for the empty text. */
export function searchByName<Record extends { name: string }>(
  records: readonly Record[],
  text: string,
): readonly Record[] {
  if (text === "") return records;
  const matcher = new Fuse(records, { keys: ["name"], threshold: 0.3, ignoreLocation: true });
  return matcher.search(text).map(({ item }) => item);
}
