const isoDateTime = /^\d{4}-\d\d-\d\dT\d\d:\d\d(:\d\d(\.\d+)?)?(Z|[+-]\d\d:?\d\d)$/;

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
  if (typeof value === "string") return isoDateTime.test(value) ? toDate(value) : value;
  if (value === null || typeof value !== "object") return value;
  const fields = value as Record<string, unknown>;
  for (const name in fields) if (!textFields.has(name)) fields[name] = withDates(fields[name], textFields);
  return fields;
}

function toDate(text: string): Date | string {
  const date = new Date(text);
  return Number.isNaN(date.getTime()) ? text : date;
}
