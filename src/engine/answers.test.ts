/*
 * Tests which answers count as empty, which answer of an element is current, and which files
 * answers refer to. Since timestamps alone decide what is current, the cases include a clock that
 * runs ahead and two equal times.
 */
import { expect, test } from "vitest";
import { Flow_answerFileIds } from "./answer-files.ts";
import type { AnswerType, FlowAnswer } from "./answer-model.ts";
import { Flow_buildAnswerBase, Flow_isAnswerEmpty, newestAnswers } from "./answers.ts";
import { answer, at, section, step, summaryOf } from "./test-flow.ts";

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
  // Lies 3600 seconds after the start, while `now` below is only one second after it.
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
  // An equal time is already too late to stay unchanged: the new answer moves on by one
  // millisecond, which is 0.001 in the seconds that `at` takes.
  expect(base(at(1)).timestamp).toEqual(at(1.001));
  // Made at second 1 by its own clock, yet stamped one millisecond after `ahead`, so it becomes
  // the current answer.
  const late = { ...base(ahead.timestamp), type: "text-capture", value: "now" } as FlowAnswer;
  expect(newestAnswers([ahead, late]).get("a")).toBe(late);
  // The completion follows `late` by another millisecond, and that shifted time is the completion
  // date expected below.
  const completion = answer("root", "section", "completed", 0, base(late.timestamp, "root"));
  const flow = section("root", [step("s", [{ id: "a", type: "text-capture", label: "" }])]);
  expect(summaryOf(flow, [ahead, late, completion]).completedDate).toEqual(completion.timestamp);
});

test("of answers with equal times the first given holds", () => {
  const [first, second] = [answer("a", "number", 1), answer("a", "number", 2)];
  expect(newestAnswers([first!, second!]).get("a")).toBe(first);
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
  // The photo `p.old.jpg` also yields `p`, which the first answer has already given, so it is not
  // listed again.
  expect(Flow_answerFileIds(answers)).toEqual(["p", "drawn", "v", "s", "f"]);
});
