/*
 * Checks which answers a new report is given unasked, and when answers still count as waiting for
 * the server. The first test works on plain values with its own maker of answer bases; the second
 * opens the database and stores rows.
 */
import { expect, test } from "vitest";
import { DB_open, flowAnswers } from "../storage/main-db/main-db.ts";
import type { FlowElement } from "./engine/model.ts";
import { at, section, start, step } from "./engine/test-flow.ts";
import { Flow_defaultAnswers, Flow_hasPendingAnswers } from "./new-answers.ts";

/**
 * The time differs from the start on purpose: the first test can then show that default answers
 * take the start date instead.
 */
const createBase = (report: string, element: { id: string }) => ({
  id: `${report}-${element.id}`,
  element: element.id,
  latitude: null,
  longitude: null,
  report,
  timestamp: at(9),
  user: 1,
  oldAnswer: null,
});

test("a report starts with its start date and with what cannot be answered", () => {
  const select = (id: string, type: number): FlowElement => ({
    id,
    type: "unit-select",
    label: "",
    unitTypes: [type],
  });
  const time: FlowElement = { id: "time", type: "datetime", label: "", selectType: "time" };
  const flow = section("root", [step("s", [select("some", 1), select("none", 2), time])]);
  // The only unit has type 1, so "some" is left to the person, while "none" looks for type 2 and
  // is answered at once.
  const answers = Flow_defaultAnswers("r", flow, start, [{ id: 5, type: 1, parents: [] }], { createBase });
  expect(answers.map(({ element, value }) => [element, value])).toEqual([
    ["none", "no-units-available"],
    ["time", expect.objectContaining({ type: "time", time: expect.anything() })],
  ]);
  expect(answers[1]!.value).not.toHaveProperty("date");
  expect(answers.every((answer) => answer.automaticallyGenerated && answer.timestamp === start)).toBe(true);
});

test("answers wait until the server has taken them", async () => {
  DB_open();
  const base = createBase("r", { id: "a" });
  await flowAnswers().put({ ...base, type: "number", value: 1, uploadState: "uploaded" });
  expect(await Flow_hasPendingAnswers("r")).toBe(false);
  // The new id adds a second row; with the old one it would replace the uploaded answer.
  await flowAnswers().put({ ...base, id: "b", type: "number", value: 2, uploadState: "pendingUpload" });
  expect(await Flow_hasPendingAnswers("r")).toBe(true);
  expect(await Flow_hasPendingAnswers("other")).toBe(false);
});
