import { Util_letInputIn } from "../base/util/async.ts";
import { Util_timeFromText } from "../base/util/date-value.ts";

/**
 * Reads an answer's JSON: times with a time zone become dates, except in the named fields. What is not JSON
 * stays the text that it is.
 */
export function Serv_parseAnswer(text: string, textFields: readonly string[] = []): unknown {
  try {
    return withDates(JSON.parse(text), new Set(textFields));
  } catch {
    return text;
  }
}

/** How many entries of a list are read before the page gets a chance to answer to input. */
const portion = 250;

/** The same for answers that may be long. */
export async function Serv_parseLongAnswer(
  text: string,
  textFields: readonly string[] = [],
): Promise<unknown> {
  try {
    return await withDatesInPortions(JSON.parse(text), new Set(textFields));
  } catch {
    return text;
  }
}

async function withDatesInPortions(value: unknown, textFields: ReadonlySet<string>): Promise<unknown> {
  if (value === null || typeof value !== "object") return withDates(value, textFields);
  if (Array.isArray(value)) {
    for (const [at, entry] of value.entries()) {
      value[at] = withDates(entry, textFields);
      if (at % portion === portion - 1) await Util_letInputIn();
    }
    return value;
  }
  const fields = value as Record<string, unknown>;
  for (const name in fields) {
    if (!textFields.has(name)) fields[name] = await withDatesInPortions(fields[name], textFields);
  }
  return fields;
}

function withDates(value: unknown, textFields: ReadonlySet<string>): unknown {
  if (typeof value === "string") return Util_timeFromText(value) ?? value;
  if (value === null || typeof value !== "object") return value;
  const fields = value as Record<string, unknown>;
  for (const name in fields) if (!textFields.has(name)) fields[name] = withDates(fields[name], textFields);
  return fields;
}
