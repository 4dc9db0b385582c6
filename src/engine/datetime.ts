/*
 * Splits dates into wall-clock parts, checks parts that were entered, and turns stored values back
 * into moments. `Flow_datetimeValueOf` reads the parts in the device's zone and stores the offset
 * with them. `Flow_datetimeToDate` relies on that stored offset and on UTC getters, so the zone of
 * the reading device does not matter.
 */
import { Util_unreachable } from "../base/util/errors.ts";
import { Util_minute } from "../base/util/time.ts";
import type { DatetimeValue } from "./answer-model.ts";
import type { DatetimeKind } from "./model.ts";

export function Flow_dateParts(date: Date): NonNullable<DatetimeValue["date"]> {
  return { day: date.getDate(), month: date.getMonth() + 1, year: date.getFullYear() };
}

export function Flow_timeParts(date: Date): NonNullable<DatetimeValue["time"]> {
  return { hour: date.getHours(), minute: date.getMinutes() };
}

type Part = number | null | undefined;

/** The length of the month is not checked: people may correct the month first, and then the day. */
export function Flow_isValidDate(year: Part, month: Part, day: Part): boolean {
  // `Date.UTC` takes years from 0 to 99 as 1900 to 1999, and 275760 is the last year that a `Date`
  // can reach.
  return isWithin(year, 100, 275_760) && isWithin(month, 1, 12) && isWithin(day, 1, 31);
}

export function Flow_isValidTime(hour: Part, minute: Part): boolean {
  return isWithin(hour, 0, 23) && isWithin(minute, 0, 59);
}

/**
 * Both limits are included; a missing part and NaN fail.
 */
function isWithin(value: Part, least: number, most: number): boolean {
  return value != null && value >= least && value <= most;
}

export function Flow_datetimeValueOf(date: Date, kind: DatetimeKind): DatetimeValue | undefined {
  // The offset is that of `date` itself, not of today, so summer time is respected. Two hours east
  // of UTC give -120 minutes, stored as -7,200,000.
  const zone = {
    timezoneOffsetInMs: date.getTimezoneOffset() * Util_minute,
    timezone: Intl.DateTimeFormat().resolvedOptions().timeZone,
  };
  switch (kind) {
    case "datetime":
      return { type: kind, date: Flow_dateParts(date), time: Flow_timeParts(date), ...zone };
    case "time":
      return { type: kind, time: Flow_timeParts(date), ...zone };
    case "date":
      return { type: kind, date: Flow_dateParts(date), ...zone };
    default:
      return Util_unreachable(kind) ?? undefined;
  }
}

/** The point in time that a value stands for; what the value leaves out comes from the reference. */
export function Flow_datetimeToDate(value: DatetimeValue, reference: Date): Date {
  const offset = value.timezoneOffsetInMs ?? 0;
  // Shifted so that the UTC getters read the wall clock of the value's zone: 23:30 UTC with an
  // offset of minus two hours reads 01:30 on the next day. Without a stored offset, the value is
  // read as UTC.
  const clock = new Date(reference.getTime() - offset);
  const date = (value.type !== "time" && value.date) || {
    day: clock.getUTCDate(),
    month: clock.getUTCMonth() + 1,
    year: clock.getUTCFullYear(),
  };
  const time = (value.type !== "date" && value.time) || {
    hour: clock.getUTCHours(),
    minute: clock.getUTCMinutes(),
  };
  // Treats the wall-clock reading as UTC, and adding the offset afterwards gives the real moment.
  // A day beyond the month's end rolls over: 31 February 2022 becomes 3 March.
  const reading = Date.UTC(
    date.year,
    date.month - 1,
    date.day,
    time.hour,
    time.minute,
    reference.getSeconds(),
    reference.getMilliseconds(),
  );
  return new Date(reading + offset);
}
