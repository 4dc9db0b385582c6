/*
 * Checks the report built from a visit, by passing in plain data and comparing the result, without
 * a database. The helper fills in an empty visit around what a test cares about. The tests cover
 * the results of steps, the position, the status and the order of the answers, with a spy in place
 * of the crash report where a complaint is expected or has to be counted.
 */
import { expect, test, vi } from "vitest";
import type { ExhaustiveAnswer } from "../../../engine/exhaustive-answers.ts";
import type { Form } from "../../../storage/rows/form.ts";
import type { TaskReport, TaskResult } from "../../../storage/rows/visit-results.ts";
import { type VisitData, visitReport } from "./visit-report.ts";

const endDate = new Date("2030-03-05T11:00:00Z");
/**
 * Questions are numbered from 1 in the order of the answers given, so form(5, "ok", undefined, "")
 * has the questions 1, 2 and 3.
 */
const form = (id: number, ...answers: unknown[]) =>
  ({ id, questions: answers.map((data, index) => ({ id: index + 1, data })) }) as Form;

const visit = {
  clientId: "visit",
  startDate: { dateType: "IISODateString", value: "2030-03-05T10:00:00.000Z" },
  location: { id: 12 },
  workflow: {
    id: 30,
    numberOfVersions: 2,
    activities: [
      { id: 101, position: 1 },
      { id: 102, position: 2 },
    ],
  },
  exhaustiveAnswers: {},
} as unknown as VisitData["visit"];

/**
 * Fields in own replace the empty defaults. Without collaborators the builder falls back on its
 * own way of reporting.
 */
const report = (own: Partial<VisitData> = {}, collaborators?: { report: any }) =>
  visitReport(
    { visit, taskReports: [], forms: [], files: [], status: null, position: {}, ...own },
    endDate,
    collaborators,
  );

const issue = { id: 9, images: [1, 2], note: "Loose", value: { type: "number", content: 12 } } as const;
/**
 * The first issue refers to pictures 1 and 2 and its fix to picture 2, the second issue to none.
 * As the test stores file 1 alone, the first keeps [1] and its fix an empty list.
 */
const reportedIssues = [{ issue, fix: { id: 3, images: [2] } }, { issue: { ...issue, images: [] } }];
const sentIssues = [
  { issue: { ...issue, images: [1] }, fix: { id: 3, images: [], note: "" } },
  { issue: { ...issue, images: [] } },
];
const unit = (id: number, forms: Form[][]) => ({ unit: { id }, reportedIssues, forms });
const answered = [
  { question: 1, answer: "ok" },
  { question: 3, answer: "" },
];
/**
 * Question 2 was never touched and is left out of what is sent. Question 3 was cleared to an empty
 * text, which is an answer and is sent.
 */
const filledIn = form(5, "ok", undefined, "");

test.each<[string, object, sent: object[]]>([
  [
    "location-form",
    {
      forms: [{ form: 5, note: "", results: [answered[0], { question: 2, answer: undefined }, answered[1]] }],
    },
    [{ type: "location-form", form: 5, note: "", results: answered }],
  ],
  [
    "location-issue",
    { reportedIssues, forms: [[filledIn]] },
    [
      { type: "location-issue", results: sentIssues },
      { type: "location-form", form: 5, results: answered },
    ],
  ],
  [
    "report",
    { units: [unit(11, [[filledIn]]), unit(12, [])] },
    [
      { type: "unit-issue", unit: 11, results: sentIssues },
      { type: "unit-issue", unit: 12, results: sentIssues },
      { type: "unit-form", unit: 11, form: 5, results: answered },
    ],
  ],
  [
    "unit-form",
    { displayUnits: [unit(11, [[filledIn, form(6)]])] },
    [
      { type: "unit-form", unit: 11, form: 5, results: answered },
      { type: "unit-form", unit: 11, form: 6, results: [] },
    ],
  ],
])("what a step of the kind %s found is sent without pictures that were never kept", (type, own, sent) => {
  const taskReport = { id: 101, date: endDate, report: { type, ...own } as TaskResult };
  const files = [{ fileId: 1, fileName: "one.png" }];
  expect(report({ taskReports: [taskReport], files }).reportedActionList.reportedActions).toEqual([
    { action: 101, reportResults: sent },
  ]);
});

test("a result that says nothing is left out, and told", () => {
  // Step 101 has no result at all and is told. Step 102 has one of a kind that the builder does
  // not know: it is left out just the same, but without a word, hence exactly one call.
  const tell = vi.fn();
  const taskReports = [{ id: 101 }, { id: 102, report: { type: "notes" } }] as unknown as TaskReport[];
  expect(report({ taskReports }, { report: tell }).reportedActionList.reportedActions).toEqual([]);
  expect(tell).toHaveBeenCalledExactlyOnceWith("Empty task report", expect.anything());
});

test.each([
  ["where the visit began", { lat: 1, lon: 2 }, { lat: 3, lon: 4 }, { lat: 1, lon: 2 }],
  ["where the device is", { lat: null }, { lat: 3, lon: 4 }, { lat: 3, lon: 4 }],
  ["nowhere without a whole position", {}, { lat: 3, lon: 0 }, { lat: 0, lon: 0 }],
])("a report is from %s", (_, own, position, coordinates) => {
  // Each coordinate falls back on the device by itself when the visit has null or nothing for it.
  const sent = report({ visit: { ...visit, ...own }, position });
  expect(sent).toMatchObject({ coordinates, event: null, uploaded: false, endDate: endDate.toISOString() });
  // Checked apart, since a null status must leave the field out and not send it as null.
  expect(sent).not.toHaveProperty("status");
});

test("answers go step by step, those of a form as it asks them", () => {
  const place = (activity: number, id?: number, question?: number) =>
    ({ activityIds: { activity, ...(id && { form: { id, question } }) } }) as ExhaustiveAnswer;
  const nowhere = {} as ExhaustiveAnswer;
  const given = [place(102), place(101, 5, 3), nowhere, place(101), place(101, 5, 1)];
  const inOrder = (answers: ExhaustiveAnswer[], tell = vi.fn()) => {
    const exhaustiveAnswers = Object.fromEntries(answers.map((answer, index) => [`a${index}`, answer]));
    return report({ visit: { ...visit, exhaustiveAnswers }, forms: [filledIn] }, { report: tell }).answers;
  };
  // Sorting by step first gives 101 (question 3), 101, nowhere, 101 (question 1), 102; the answer
  // without a place stays third. Then the two answers of form 5 swap between the places they hold,
  // the first and the fourth, and the answer of 101 without a form does not move.
  expect(inOrder(given)).toEqual([place(101, 5, 1), place(101), nowhere, place(101, 5, 3), place(102)]);

  const tell = vi.fn();
  // Step 999 is not in the workflow, so looking up its position throws. That gives up the sorting
  // as a whole: even 102 and 101, which are known, stay as given, and the error is told once.
  const unknown = [place(102), place(999), place(101)];
  expect(inOrder(unknown, tell)).toEqual(unknown);
  expect(tell).toHaveBeenCalledOnce();
});
