/*
 * Runs answerElement against reports opened in memory by openReport and checks what becomes of an
 * answer: when it joins the list, what it replaces, and where the page goes next. The tests share
 * one flow whose text element "name" also supplies the report's title. Effects are read from the
 * answers, from the recorded calls or from the store's state.
 */
import { expect, test, vi } from "vitest";
import type { FlowAnswer } from "../../../engine/answer-model.ts";
import { Flow_sectionSummary } from "../../../engine/summary.ts";
import { answer } from "../../../engine/test-flow.ts";
import { answerElement } from "./answering.ts";
import { Evaluation } from "./evaluation.ts";
import { doneButton, pageTitle } from "./page-bar.ts";
import { element, flowOf, openReport, reportOf } from "./test-execution.ts";

const name = element("name", "text-capture");
const flow = { ...flowOf(name, element("lamp", "radio", { choices: [] })), titleAssigningElement: "name" };
/**
 * Gives a function, not an answer: the base passed in later is spread first, so type and value win
 * over fields of the same name in it.
 */
const text = (value: string) => (base: object) => ({ ...base, type: "text-capture", value }) as FlowAnswer;
const valuesOf = (answers: FlowAnswer[]) => answers.map(({ value }) => value);

test("an answer counts at once; what it replaces leaves after the write, unless it was there before", async () => {
  // Each call of writeAnswer puts its own resolver here, so the test decides when a write
  // finishes. This needs answerElement to call writeAnswer before it first yields; otherwise end()
  // would miss the pending write and the await would hang.
  let end = () => {};
  const writeAnswer = vi.fn(
    () =>
      new Promise<void>((resolve) => {
        end = resolve;
      }),
  );
  const { execution, answers } = await openReport(reportOf(flow), {
    answers: [answer("name", "text-capture", "stored")],
    writeAnswer,
  });
  const first = answerElement(execution, name, text("a"));
  expect(valuesOf(answers())).toEqual(["stored", "a"]);
  end();
  await first;
  expect(valuesOf(answers())).toEqual(["stored", "a"]);

  // During the write "a" and "b" are both present. Afterwards "a" goes, as it was given during
  // this visit, while "stored" was there on opening and stays.
  const second = answerElement(execution, name, text("b"));
  expect(valuesOf(answers())).toEqual(["stored", "a", "b"]);
  end();
  await second;
  expect(valuesOf(answers())).toEqual(["stored", "b"]);
});

test("an answer that cannot be written leaves again, and the widget hears of it", async () => {
  const { execution, answers } = await openReport(reportOf(flow), {
    answers: [answer("name", "text-capture", "stored")],
    writeAnswer: () => Promise.reject(new Error("Disk full")),
  });
  await expect(answerElement(execution, name, text("a"))).rejects.toThrow("Disk full");
  expect(valuesOf(answers())).toEqual(["stored"]);
});

test("answers given on the way out are stored, name the report, and reach its next page", async () => {
  const { execution, leave, calls } = await openReport(reportOf(flow));
  await answerElement(execution, name, text("Pier"));
  leave();
  // After leave() the answer is still titled and written as before, and publishAnswer follows the
  // write.
  await answerElement(execution, name, text("Pier 4"));
  expect(calls).toEqual([
    ["saveTitle", "report", "Pier"],
    ["writeAnswer", "name", "Pier"],
    ["saveTitle", "report", "Pier 4"],
    ["writeAnswer", "name", "Pier 4"],
    ["publishAnswer", "Pier 4"],
  ]);
});

test("a title that was not saved before the app ended is saved with the next visit", async () => {
  const named = { answers: [answer("name", "text-capture", "Pier")] };
  // With no stored title, opening alone saves "Pier"; when the stored title already matches,
  // nothing is called.
  const { calls } = await openReport(reportOf(flow, { storedTitle: null }), named);
  const saved = await openReport(reportOf(flow, { storedTitle: "Pier" }), named);
  expect([calls, saved.calls]).toEqual([[["saveTitle", "report", "Pier"]], []]);
});

test("the flow is evaluated once for each answer, however much the page asks of it", async () => {
  const evaluate = vi.fn(Flow_sectionSummary);
  const { execution } = await openReport(reportOf(flow), { evaluation: new Evaluation(evaluate) });
  // Asks for the title and the button on every store change, so that an evaluation per question
  // would push the count above one.
  execution.store.subscribe(() => {
    pageTitle(execution);
    doneButton(execution);
  });
  for (const value of ["a", "ab", "abc"]) {
    // Clears the count so that each pass measures its own answer only.
    evaluate.mockClear();
    await answerElement(execution, name, text(value));
    expect(evaluate).toHaveBeenCalledTimes(1);
  }
});

const choices = [{ id: "red", label: "Red" }];
const radio = element("lamp", "radio", { choices });
const chosen = (type: string, value: unknown) => (base: object) => ({ ...base, type, value }) as FlowAnswer;
/**
 * With maxChoices 1 a single pick completes the answer and the page moves on; with 2 it stays,
 * since another pick may follow.
 */
const picture = (maxChoices?: number) => element("lamp", "image-select", { choices, maxChoices });
/**
 * An automatically generated answer leaves "name" still waiting, so the page does go on to it.
 */
const date = answer("name", "datetime", null, 1, { automaticallyGenerated: true });

test.each([
  ["a radio element", radio, chosen("radio", "red"), [], "name"],
  ["a picture of one", picture(1), chosen("image-select", ["red"]), [], "name"],
  ["a picture of several", picture(2), chosen("image-select", ["red"]), [], undefined],
  ["a text", element("lamp", "text-capture"), text("a"), [], undefined],
  ["a changed choice", radio, chosen("radio", "red"), [answer("lamp", "radio", "blue")], undefined],
  ["what is answered", radio, chosen("radio", "red"), [answer("name", "text-capture", "a")], undefined],
  ["what was answered automatically", radio, chosen("radio", "red"), [date], "name"],
])(
  "after %s the page goes on to the next element, if it waits for an answer",
  async (...[, first, give, answers, next]) => {
    const { execution } = await openReport(reportOf(flowOf(first, name)), { answers });
    await answerElement(execution, first, give);
    const { target } = execution.store.getState();
    // No target, or one without an elementId, reads as undefined, which is how the rows say that
    // the page stays put.
    expect(target && "elementId" in target ? target.elementId : undefined).toBe(next);
  },
);
