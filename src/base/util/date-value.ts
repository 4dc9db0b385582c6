/** A date as some records hold it. The doubled I is what the server writes. */
export type DateValue =
  | { dateType: "IISODateString"; value: string }
  /** In milliseconds, not seconds. */
  | { dateType: "IUnixTime"; value: number };

export function Util_isoDateString(value: string): DateValue & { dateType: "IISODateString" } {
  return { dateType: "IISODateString", value };
}

export function Util_unixTime(value: number): DateValue & { dateType: "IUnixTime" } {
  return { dateType: "IUnixTime", value };
}

export function Util_isoDateNow(): DateValue & { dateType: "IISODateString" } {
  return Util_isoDateString(new Date().toISOString());
}

const isoDateTime = /^\d{4}-\d\d-\d\dT\d\d:\d\d(:\d\d(\.\d+)?)?(Z|[+-]\d\d:?\d\d)$/;

/** Null for a text that is no time with its time zone. */
export function Util_timeFromText(text: string): Date | null {
  const date = isoDateTime.test(text) ? new Date(text) : null;
  return date && !Number.isNaN(date.getTime()) ? date : null;
}
