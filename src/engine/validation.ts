/*
 * Compares an answer with the limits of its element and returns the names of the rules it breaks.
 * An empty answer is settled first and can only break the rule of being required. Otherwise the
 * element's type selects the limits, and small helpers turn each comparison into a list of one
 * reason or none, so that the lists can be joined. Dates are first converted into a distance in
 * days from the report's start.
 */
import { Util_unreachable } from "../base/util/errors.ts";
import { Util_day } from "../base/util/time.ts";
import { type DatetimeValue, type FlowAnswer, NO_UNITS_AVAILABLE } from "./answer-model.ts";
import { Flow_isAnswerEmpty } from "./answers.ts";
import { Flow_dateParts, Flow_datetimeToDate } from "./datetime.ts";
import type { DatetimeElement, FlowElement } from "./model.ts";

/** Broken limits are named like the fields of the elements that have them: that is how they find their texts. */
export type FailureReason =
  | "required"
  | "min"
  | "max"
  | "minReports"
  | "maxReports"
  | "incompleteSubtask"
  | "minChoices"
  | "maxChoices"
  | "minPhotos"
  | "maxPhotos"
  | "minChars"
  | "maxChars"
  | "futureLimitInDays"
  | "pastLimitInDays"
  | "minUnits"
  | "maxUnits"
  | "uploadLimit"
  | "invalidSection";

/**
 * Null and undefined both mean that there is no limit. A limit that is set belongs to the allowed
 * range.
 */
type Bound = number | null | undefined;
type Conditions = { startDate: Date; isSubTaskOpen: (reportId: string) => boolean };

/** The rules that an answerable element's current answer breaks, in their order. */
export function brokenRules(
  element: FlowElement,
  answer: FlowAnswer | undefined,
  { startDate, isSubTaskOpen }: Conditions,
): FailureReason[] {
  // An optional element left empty passes even if it has a minimum, such as at least one report.
  if (!answer || answer.value === null || Flow_isAnswerEmpty(answer)) {
    return "required" in element && element.required ? ["required"] : [];
  }
  switch (element.type) {
    case "number":
      return outside(answer.value as number, element.min, "min", element.max, "max");
    case "flow":
      // An answer whose type does not fit the element is not measured, here and in most cases
      // below.
      if (answer.type !== "reports") return [];
      return [
        ...outside(answer.value.length, element.minReports, "minReports", element.maxReports, "maxReports"),
        ...broken(answer.value.some(isSubTaskOpen), "incompleteSubtask"),
      ];
    case "checkbox":
    case "image-select":
    case "dropdown":
      if (answer.type !== element.type) return [];
      return outside(answer.value.length, element.minChoices, "minChoices", element.maxChoices, "maxChoices");
    case "photo":
      if (answer.type !== "photo") return [];
      return outside(answer.value.length, element.minPhotos, "minPhotos", element.maxPhotos, "maxPhotos");
    case "text-capture":
      if (answer.type !== "text-capture") return [];
      // Length counts UTF-16 units, so an emoji such as 😀 counts as 2.
      return outside(answer.value.length, element.minChars, "minChars", element.maxChars, "maxChars");
    case "datetime":
      return answer.type === "datetime" ? outsideDays(element, answer.value, startDate) : [];
    case "unit-select":
      // The constant takes the place of the list of units, so the minimum does not apply to it.
      if (answer.type !== "unit-select" || answer.value === NO_UNITS_AVAILABLE) return [];
      return outside(answer.value.length, element.minUnits, "minUnits", element.maxUnits, "maxUnits");
    case "files-select":
      if (answer.type !== "files-select") return [];
      return broken(isAbove(answer.value.length, element.uploadLimit), "uploadLimit");
    // Kinds without limits of their own: for them only the check for required above has any
    // effect.
    case "yes-no":
    case "confirmation":
    case "radio":
    case "signature":
    case "section":
    case "calculation":
    case "image-content":
    case "text-content":
    case "video-content":
    case "link":
      return [];
    default:
      return Util_unreachable(element) ?? [];
  }
}

/** The limits count from the report's start, not from the time of answering. */
function outsideDays(element: DatetimeElement, value: DatetimeValue, startDate: Date): FailureReason[] {
  // A time alone has no day that could be counted.
  if (element.selectType === "time" || value.type === "time") return [];
  const { futureLimitInDays, pastLimitInDays } = element;
  const days = daysAfterStart(value, startDate);
  // The sign is turned round for the past: a value two days before the start gives -2, and 2 is
  // compared with the limit.
  return [
    ...broken(isAbove(days, futureLimitInDays), "futureLimitInDays"),
    ...broken(isAbove(-days, pastLimitInDays), "pastLimitInDays"),
  ];
}

/** A value without a zone stands for no exact moment: then whole days of the calendar count. */
function daysAfterStart(value: DatetimeValue, startDate: Date): number {
  // An offset of 0 is a zone as well, so only null and undefined go on to the calendar. The result
  // here may be a fraction, such as 1/24 for one hour.
  if (value.timezoneOffsetInMs != null) {
    return (Flow_datetimeToDate(value, startDate).getTime() - startDate.getTime()) / Util_day;
  }
  const startDay = Flow_dateParts(startDate);
  // Both days are placed at midnight UTC, where each day has 24 hours, so a change of the clocks
  // cannot make a fraction. A value without a date counts as the start day and gives 0.
  return (utcMidnight(value.date ?? startDay) - utcMidnight(startDay)) / Util_day;
}

/**
 * Months count from 1 in the parts but from 0 in Date.UTC.
 */
function utcMidnight({ year, month, day }: ReturnType<typeof Flow_dateParts>): number {
  return Date.UTC(year, month - 1, day);
}

function outside(value: number, least: Bound, below: FailureReason, most: Bound, above: FailureReason) {
  return [...broken(least != null && value < least, below), ...broken(isAbove(value, most), above)];
}

function isAbove(value: number, most: Bound): boolean {
  return most != null && value > most;
}

function broken(isBroken: boolean, reason: FailureReason): FailureReason[] {
  return isBroken ? [reason] : [];
}
