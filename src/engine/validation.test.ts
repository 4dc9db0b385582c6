/*
 * Checks which rules an answer breaks, for values below, within and above each limit, and for
 * dates measured from the report's start. Dates with a zone are tested as exact moments, dates
 * without one as calendar days.
 */
import { afterEach, expect, test, vi } from "vitest";
import type { AnswerType } from "./answer-model.ts";
import type { DatetimeElement, FlowElement } from "./model.ts";
import { answer, at, start } from "./test-flow.ts";
import { brokenRules, type FailureReason } from "./validation.ts";

// Restores the time zone that a test has replaced, so that it does not leak into the next one.
afterEach(() => void vi.unstubAllEnvs());

// A low value of null stands for no answer, which breaks no limit. The emoji fits a length of
// exactly 2 because it takes two UTF-16 units, and "no-units-available" passes in spite of a
// minimum of 2.
test.each<[Partial<FlowElement>, AnswerType, low: unknown, within: unknown, high: unknown, FailureReason[]]>([
  [{ type: "number", min: 1, max: 2 }, "number", 0.9, 2, 2.1, ["min", "max"]],
  [{ type: "flow", minReports: 1, maxReports: 1 }, "reports", null, ["r"], ["r", "s"], ["maxReports"]],
  [
    { type: "checkbox", minChoices: 2, maxChoices: 2 },
    "checkbox",
    ["a"],
    ["a", "b"],
    ["a", "b", "c"],
    ["minChoices", "maxChoices"],
  ],
  [
    { type: "photo", minPhotos: 2, maxPhotos: 2 },
    "photo",
    ["a"],
    ["a", "b"],
    ["a", "b", "c"],
    ["minPhotos", "maxPhotos"],
  ],
  [
    { type: "text-capture", minChars: 2, maxChars: 2 },
    "text-capture",
    "a",
    "😀",
    "abc",
    ["minChars", "maxChars"],
  ],
  [
    { type: "unit-select", minUnits: 2, maxUnits: 2 },
    "unit-select",
    [1],
    "no-units-available",
    [1, 2, 3],
    ["minUnits", "maxUnits"],
  ],
  [{ type: "files-select", uploadLimit: 1 }, "files-select", null, ["a"], ["a", "b"], ["uploadLimit"]],
])("bounds of %o", (fields, type, low, within, high, reasons) => {
  const element = { id: "a", label: "", ...fields } as FlowElement;
  const broken = (value: unknown) =>
    brokenRules(element, answer("a", type, value as never), { startDate: start, isSubTaskOpen: () => false });
  // The reasons for the low value come first, then those for the high one.
  expect([...broken(low), ...broken(high)]).toEqual(reasons);
  expect(broken(within)).toEqual([]);
});

test.each<[string, number, Partial<DatetimeElement>, FailureReason[]]>([
  ["an hour after the start", 3600, { futureLimitInDays: 0 }, ["futureLimitInDays"]],
  ["a minute before the start", -60, { pastLimitInDays: 0 }, ["pastLimitInDays"]],
  ["within its limits", 3600, { futureLimitInDays: 1, pastLimitInDays: 1 }, []],
])("the limits of a date %s", (_, seconds, limits, reasons) => {
  // An hour is 1/24 of a day, which already exceeds a limit of 0 days. The same goes for a minute
  // before the start.
  const moment = at(seconds);
  const value = {
    type: "datetime" as const,
    date: { day: moment.getUTCDate(), month: moment.getUTCMonth() + 1, year: moment.getUTCFullYear() },
    time: { hour: moment.getUTCHours(), minute: moment.getUTCMinutes() },
    timezoneOffsetInMs: 0,
  };
  const element: DatetimeElement = {
    id: "a",
    type: "datetime",
    label: "",
    selectType: "datetime",
    ...limits,
  };
  const conditions = { startDate: start, isSubTaskOpen: () => false };
  expect(brokenRules(element, answer("a", "datetime", value), conditions)).toEqual(reasons);
});

test.each<[string, number, FailureReason[]]>([
  ["the evening's own day", 5, []],
  ["the day after the clocks went back", 7, []],
  ["a day too late", 8, ["futureLimitInDays"]],
  ["a day too early", 4, ["pastLimitInDays"]],
])("the days of a date without a zone are counted by the calendar: %s", (_, day, reasons) => {
  vi.stubEnv("TZ", "America/New_York");
  const limits = { futureLimitInDays: 2, pastLimitInDays: 0 };
  const element: DatetimeElement = { id: "a", type: "datetime", label: "", selectType: "date", ...limits };
  const value = { type: "date" as const, date: { day, month: 11, year: 2022 } };
  // In New York this is still 21:00 on 5 November, and the clocks go back the next night. Day 5 is
  // therefore 0 days away, day 7 exactly 2, day 8 too many at 3, and day 4 lies one day in the
  // past.
  const conditions = { startDate: new Date("2022-11-06T01:00:00Z"), isSubTaskOpen: () => false };
  expect(brokenRules(element, answer("a", "datetime", value), conditions)).toEqual(reasons);
});
