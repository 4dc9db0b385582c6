/*
 * Checks the rules for answers without a database: when one is empty, which one holds, what it may
 * contain and how it reads in a report. Flows and answers come from small builders, with times
 * given in seconds after a common start, so that each expected value can be worked out by hand.
 * Tables of cases cover the bounds and the dates; the other tests build a small flow and compare
 * whole results, order included.
 */
import { afterEach, describe, expect, test, vi } from "vitest";
import { Flow_allElements, Flow_findOwnElement } from "./all-elements.ts";
import { Flow_answerFileIds } from "./answer-files.ts";
import type { AnswerType, FlowAnswer } from "./answer-model.ts";
import { Flow_buildAnswerBase, Flow_isAnswerEmpty, newestAnswers } from "./answers.ts";
import { Flow_flowUnitIds, Flow_flowUnitTypeIds } from "./candidate-units.ts";
import { Flow_datetimeToDate, Flow_isValidDate } from "./datetime.ts";
import { Flow_toExhaustiveAnswers } from "./exhaustive-answers.ts";
import type { DatetimeElement, FlowElement } from "./model.ts";
import { Flow_reportTitle } from "./report-title.ts";
import { answer, at, section, start, step, summaryOf } from "./test-flow.ts";
import { brokenRules, type FailureReason } from "./validation.ts";

// Emptiness depends on the type: a refused confirmation, a single space and the note that there
// are no units all count as answers, while null, an empty text and an empty list do not.
test.each<[AnswerType, unknown, boolean]>([
  ["unit-select", "no-units-available", false],
  ["unit-select", [], true],
  ["confirmation", false, false],
  ["confirmation", null, true],
  ["text-capture", " ", false],
  ["text-capture", "", true],
  ["checkbox", [], true],
])("a %s answer of %j is empty: %s", (type, value, empty) => {
  expect(Flow_isAnswerEmpty(answer("a", type, value as never))).toBe(empty);
});

test("an answer is never hidden behind one from a clock that runs ahead", () => {
  // This answer is dated an hour after the start, though the clock used below stands at one
  // second.
  const ahead = answer("a", "text-capture", "early", 3600);
  const base = (newestKnown: Date | null, element = "a") =>
    Flow_buildAnswerBase({
      createUUID: () => "new",
      getCoordinates: () => ({ latitude: 1, longitude: 2 }),
      element: { id: element },
      reportId: "report",
      userId: 1,
      oldAnswer: ahead,
      now: at(1),
      newestKnown,
    });
  expect(base(null).timestamp).toEqual(at(1));
  // The newest known time equals the present one, so the new answer moves on by a millisecond,
  // from 1 to 1.001 seconds. A tie would leave the older answer in force.
  expect(base(at(1)).timestamp).toEqual(at(1.001));
  const late = { ...base(ahead.timestamp), type: "text-capture", value: "now" } as FlowAnswer;
  expect(newestAnswers([ahead, late]).get("a")).toBe(late);
  // The base given last replaces the time 0, so the completion is dated after the late answer
  // although the clock has not moved.
  const completion = answer("root", "section", "completed", 0, base(late.timestamp, "root"));
  const flow = section("root", [step("s", [{ id: "a", type: "text-capture", label: "" }])]);
  expect(summaryOf(flow, [ahead, late, completion]).completedDate).toEqual(completion.timestamp);
});

test("of answers with equal times the first given holds", () => {
  const [first, second] = [answer("a", "number", 1), answer("a", "number", 2)];
  expect(newestAnswers([first!, second!]).get("a")).toBe(first);
});

describe("candidate units", () => {
  const select: FlowElement = { id: "pick", type: "unit-select", label: "", unitTypes: [1] };
  const flow = section("root", [step("s", [select])]);
  test("are followed by the units above them, each once", () => {
    const units = [
      { id: 10, type: 1, parents: [20] },
      { id: 11, type: 1, parents: [20, 10] },
      { id: 20, type: 2, parents: [] },
    ];
    // The candidates 10 and 11 come first, then the parents: 20 once, though both units name it,
    // and 10 as the parent of 11. Unit 10 therefore stands twice, as candidate and as parent.
    expect(Flow_flowUnitIds(units, flow)).toEqual({ pick: [10, 11, 20, 10] });
  });
  test("stand without a parent that was deleted", () => {
    const warn = vi.spyOn(console, "warn").mockImplementation(() => {});
    expect(Flow_flowUnitIds([{ id: 10, type: 1, parents: [99] }], flow)).toEqual({ pick: [10] });
    expect(Flow_flowUnitTypeIds(flow, [{ id: 1, parents: [98, 97] }])).toEqual([1]);
    // Three parents are missing over the two calls, yet two warnings are expected, so there is not
    // one for each missing parent.
    expect(warn).toHaveBeenCalledTimes(2);
    warn.mockRestore();
  });
});

test("the walk gives a section's own elements before nested ones", () => {
  const element = (id: string): FlowElement => ({ id, type: "signature", label: id });
  const inner = section("inner", [step("i", [element("b")])]);
  const revealing: FlowElement = { ...element("ask"), showIfs: [{ value: "x", elements: [inner] }] };
  const flow = section("root", [step("s", [revealing]), step("t", [element("a")])]);
  // The nested section itself is met at the element that reveals it, but its content waits until
  // the outer steps are through: b comes after a, although a stands in a later step.
  expect(Flow_allElements(flow).map(({ id }) => id)).toEqual(["ask", "inner", "a", "b"]);
  // Only the section's own elements are searched, and b belongs to the inner one.
  expect(Flow_findOwnElement(flow, "b")).toBeNull();
});

test("files are found in every kind of answer that holds them", () => {
  const answers = [
    answer("a", "extensible-files", [
      { type: "PhotoFile", photo: "p", annotation: "drawn" },
      { type: "VideoFile", video: "v" },
    ]),
    answer("b", "signature", "s.png"),
    answer("c", "photo", ["p.old.jpg"]),
    answer("d", "files-select", ["f"]),
  ];
  // Names are cut at their first dot, so "p.old.jpg" gives p, which is already in the list and is
  // not repeated. An annotation counts as a file of its own, right after its photo.
  expect(Flow_answerFileIds(answers)).toEqual(["p", "drawn", "v", "s", "f"]);
});

// Each row gives a value below the bounds, one within and one above, then the reasons expected
// from the low and the high one together. Bounds are inclusive. A null breaks no minimum, as the
// row with minReports shows. The emoji is one sign but two UTF-16 units, which satisfies a length
// of exactly 2, and the note that there are no units passes a minimum of 2.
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
  expect([...broken(low), ...broken(high)]).toEqual(reasons);
  expect(broken(within)).toEqual([]);
});

describe("dates", () => {
  afterEach(() => void vi.unstubAllEnvs());
  // The offset has the sign that JavaScript uses: negative east of Greenwich, so two hours east
  // are -7,200,000 ms.
  const hoursEast = (hours: number) => ({ timezoneOffsetInMs: -hours * 3_600_000 });
  test("stand for the same moment wherever they are read", () => {
    const date = { day: 10, month: 3, year: 2022 };
    const reference = new Date("2022-03-05T23:30:00Z");
    // The date takes its time of day from the reference, read in the answer's own zone. There
    // 23:30 UTC is 01:30 on the next day; 01:30 on 10 March is then 23:30 UTC on 9 March.
    expect(Flow_datetimeToDate({ type: "date", date, ...hoursEast(2) }, reference)).toEqual(
      new Date("2022-03-09T23:30:00Z"),
    );
  });
  // The check is looser than a calendar: 31 February passes. The year 99 does not, nor does
  // 275,761, one year past the last that a Date can hold.
  test.each([
    [2022, 2, 31, true],
    [99, 1, 1, false],
    [275_761, 1, 1, false],
    [2022, null, 1, false],
  ])("%s-%s-%s is a date: %s", (year, month, day, valid) => {
    expect(Flow_isValidDate(year, month, day)).toBe(valid);
  });
  test.each<[string, number, Partial<DatetimeElement>, FailureReason[]]>([
    ["an hour later", 3600, { futureLimitInDays: 0 }, ["futureLimitInDays"]],
    ["a minute earlier", -60, { pastLimitInDays: 0 }, ["pastLimitInDays"]],
    ["within its limits", 3600, { futureLimitInDays: 1, pastLimitInDays: 1 }, []],
  ])("%s than the start", (_, seconds, limits, reasons) => {
    const moment = at(seconds);
    // Built from UTC parts with an offset of 0, so the zone of the machine that runs the test has
    // no influence.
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
  ])("without a zone are counted by the calendar: %s", (_, day, reasons) => {
    // The start below is 21:00 on 5 November in New York, and the clocks go back that night. The
    // same hour on the 7th is 49 hours away, more than two times 24, yet it is two calendar days
    // ahead and must pass. The 8th is three days ahead, the 4th one behind.
    vi.stubEnv("TZ", "America/New_York");
    const limits = { futureLimitInDays: 2, pastLimitInDays: 0 };
    const element: DatetimeElement = { id: "a", type: "datetime", label: "", selectType: "date", ...limits };
    const value = { type: "date" as const, date: { day, month: 11, year: 2022 } };
    const conditions = { startDate: new Date("2022-11-06T01:00:00Z"), isSubTaskOpen: () => false };
    expect(brokenRules(element, answer("a", "datetime", value), conditions)).toEqual(reasons);
  });
});

test("labelled answers explain themselves, and one of them names the report", () => {
  // The first choice has the number 0 as its value and is shown by its label, the second has a
  // text and is shown by that: hence "Pump" and "v1" below.
  const choices = [
    { id: "x", label: "Pump", value: 0 },
    { id: "y", label: "Valve", value: "v1" },
  ];
  const flow = section(
    "root",
    [
      step("s", [
        { id: "weight", type: "number", label: "Weight", unitOfMeasurement: "kg" },
        { id: "part", type: "dropdown", label: "Part", choices },
        { id: "day", type: "datetime", label: "Day", selectType: "datetime" },
        { id: "empty", type: "text-capture", label: "Empty" },
        { id: "two", type: "calculation", label: "Two", formula: { type: "constant", constant: 2 } },
        { id: "none", type: "calculation", label: "None", formula: { type: "element", elementId: "empty" } },
      ]),
    ],
    { titleAssigningElement: "part" },
  );
  const time = { date: { day: 5, month: 3, year: 2022 }, time: { hour: 9, minute: 5 } };
  const answers = [
    answer("weight", "number", 3, 1, { uploadState: "pendingUpload" }),
    answer("part", "dropdown", ["x", "y"]),
    answer("day", "datetime", { type: "datetime", ...time }),
    answer("empty", "text-capture", ""),
  ];
  const summary = summaryOf(flow, answers);
  const entries = Flow_toExhaustiveAnswers(flow, summary, 4);
  // Comparing a list also fixes the order. Two elements get no entry: the empty text, and the
  // calculation that depends on it.
  expect(
    Object.entries(entries).map(([id, entry]) => [id, entry.label, entry.value.type, entry.value.value]),
  ).toEqual([
    ["weight", "Weight (kg)", "number", 3],
    ["part", "Part", "select", ["Pump", "v1"]],
    ["day", "Day", "date", "2022-03-05T09:05"],
    ["two", "Two", "calculation", 2],
  ]);
  expect(entries.weight).toMatchObject({ timestamp: at(1).toISOString(), activityIds: { activity: 4 } });
  expect(entries.weight!.value.rawAnswer).not.toHaveProperty("uploadState");
  // Nobody answers a calculation, so it carries the start of the report as its time.
  expect(entries.two!.timestamp).toBe(start.toISOString());
  expect(Flow_reportTitle(flow, summary)).toBe("Pump");
  // An empty answer gives no title, rather than an empty one.
  expect(Flow_reportTitle({ ...flow, titleAssigningElement: "empty" }, summary)).toBeNull();
});

test("a choice given to an element of another type stops the conversion", () => {
  const flow = section("root", [step("s", [{ id: "a", type: "text-capture", label: "" }])]);
  // A radio answer is set against a text element, a mismatch that must throw and not be skipped.
  const summary = summaryOf(flow, [answer("a", "radio", "x")]);
  expect(() => Flow_toExhaustiveAnswers(flow, summary)).toThrow("Element type is not radio");
});
