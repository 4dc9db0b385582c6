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

function withDates(value: unknown, textFields: ReadonlySet<string>): unknown {
  if (typeof value === "string") return Util_timeFromText(value) ?? value;
  if (value === null || typeof value !== "object") return value;
  const fields = value as Record<string, unknown>;
  for (const name in fields) if (!textFields.has(name)) fields[name] = withDates(fields[name], textFields);
  return fields;
}
