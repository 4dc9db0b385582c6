/*
 * Sends a flow with several kinds of elements through the conversion to labelled answers and takes
 * the report's title from the same summary. A second case gives an element an answer of a type
 * that does not fit it.
 */
import { expect, test } from "vitest";
import { Flow_toExhaustiveAnswers } from "./exhaustive-answers.ts";
import { Flow_reportTitle } from "./report-title.ts";
import { answer, at, section, start, step, summaryOf } from "./test-flow.ts";

test("labelled answers explain themselves, and one of them names the report", () => {
  // One value is a number and the other a text: the converted answer shows the label `Pump` for
  // the first but the value `v1` for the second.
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
  // `uploadState` is set on the first answer to show below that the raw answer comes out without
  // it.
  const answers = [
    answer("weight", "number", 3, 1, { uploadState: "pendingUpload" }),
    answer("part", "dropdown", ["x", "y"]),
    answer("day", "datetime", { type: "datetime", ...time }),
    answer("empty", "text-capture", ""),
  ];
  const summary = summaryOf(flow, answers);
  const entries = Flow_toExhaustiveAnswers(flow, summary, 4);
  // `empty` has no entry because its text is empty, and `none` has none because its formula reads
  // that element. `two` gets one although nobody answered it.
  expect(
    Object.entries(entries).map(([id, entry]) => [id, entry.label, entry.value.type, entry.value.value]),
  ).toEqual([
    ["weight", "Weight (kg)", "number", 3],
    ["part", "Part", "select", ["Pump", "v1"]],
    ["day", "Day", "date", "2022-03-05T09:05"],
    ["two", "Two", "calculation", 2],
  ]);
  // The activity is the 4 that was passed as the third argument.
  expect(entries.weight).toMatchObject({ timestamp: at(1).toISOString(), activityIds: { activity: 4 } });
  expect(entries.weight!.value.rawAnswer).not.toHaveProperty("uploadState");
  // A calculation has no answer to take a time from, so its entry carries the start time.
  expect(entries.two!.timestamp).toBe(start.toISOString());
  // Two choices were made, but the title is the label of the first alone; an element with an empty
  // answer gives no title.
  expect(Flow_reportTitle(flow, summary)).toBe("Pump");
  expect(Flow_reportTitle({ ...flow, titleAssigningElement: "empty" }, summary)).toBeNull();
});

test("a choice given to an element of another type stops the conversion", () => {
  const flow = section("root", [step("s", [{ id: "a", type: "text-capture", label: "" }])]);
  const summary = summaryOf(flow, [answer("a", "radio", "x")]);
  // The mismatch must throw, so that the bare choice id `x` does not pass for a text.
  expect(() => Flow_toExhaustiveAnswers(flow, summary)).toThrow("Element type is not radio");
});
