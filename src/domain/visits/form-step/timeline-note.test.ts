/*
 * Pins down the exact Markdown of a timeline note, spaces and line breaks included, for one
 * question at a time.
 */
import { afterEach, expect, test } from "vitest";
import { I18N_setDateLocale } from "../../../i18n/dates.ts";
import type { Form, FormQuestion } from "../../../storage/rows/form.ts";
import { timelineNote } from "./timeline-note.ts";

// The locale is shared by the module, so the German test would otherwise change the dates of tests
// run after it.
afterEach(() => I18N_setDateLocale("en-GB"));

const note = (...questions: object[]) =>
  timelineNote([{ id: 1, locations: [], questions: questions as FormQuestion[] } as Form]);

const dataSources = [
  { id: 1, label: "Red" },
  { id: 2, label: "Blue" },
];
/**
 * Built from local parts, so it reads as 3:04 PM in whatever time zone the tests run.
 */
const evening = new Date(2030, 2, 5, 15, 4);

// Null means that the question leaves no text. An empty list still leaves its label: an unknown
// option 9 gives "Wind", two spaces and two line breaks.
test.each<[string, object, values: string[] | null]>([
  ["text", { data: "Calm" }, ["Calm"]],
  ["calculation", { data: 0 }, ["0"]],
  ["question", { data: "One\nTwo" }, ["One\n      Two"]],
  ["date", { data: evening, includeTime: true }, ["Mar 5, 2030 3:04 PM"]],
  ["date", { data: evening.toISOString() }, ["Mar 5, 2030"]],
  ["radio", { data: 2, dataSources }, ["Blue"]],
  ["radio", { data: 9, dataSources }, []],
  ["checkbox", { data: [2, 9, 1], dataSources }, ["Blue", "Red"]],
  ["checkbox", { data: [], dataSources }, null],
  ["text", { data: "" }, null],
  ["number", {}, null],
  ["signature", { data: 4 }, null],
])("an answer of the kind %s is read in the timeline: %o", (type, own, values) => {
  const lines = values?.map((value) => `    - ${value}  \n`).join("");
  expect(note({ id: 1, type, label: "Wind", ...own })).toBe(values ? `Wind  \n${lines}\n` : "");
});

test("dates read as in the person's language", () => {
  I18N_setDateLocale("de-DE");
  expect(note({ type: "date", label: "Tag", data: evening })).toContain("5. März 2030");
});
