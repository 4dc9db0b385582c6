const isoDateTime = /^\d{4}-\d\d-\d\dT\d\d:\d\d(:\d\d(\.\d+)?)?(Z|[+-]\d\d:?\d\d)$/;

/** Reads an answer's JSON: texts that are times with a time zone become dates, except in the named fields. */
export function Serv_parseJson(text: string, textFields: readonly string[] = []): unknown {
  return withDates(JSON.parse(text), new Set(textFields));
}

function withDates(value: unknown, textFields: ReadonlySet<string>): unknown {
  if (typeof value === "string") return toDate(value);
  if (Array.isArray(value)) return value.map((item) => withDates(item, textFields));
  if (value === null || typeof value !== "object") return value;
  const record = value as Record<string, unknown>;
  for (const key in record) if (!textFields.has(key)) record[key] = withDates(record[key], textFields);
  return record;
}

function toDate(text: string): string | Date {
  if (!isoDateTime.test(text)) return text;
  const date = new Date(text);
  return Number.isNaN(date.getTime()) ? text : date;
}
