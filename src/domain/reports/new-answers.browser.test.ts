/*
 * Checks, against the browser's own database, how answers come into being and how they wait for
 * upload. The setup provides the state that createAnswerBase reads. The test of the starting
 * answers passes its own createBase instead and so depends neither on the signed-in user nor on a
 * position. Rows stay in the table between checks, which is why the last test tells its cases
 * apart by report id.
 */
import { beforeAll, expect, test } from "vitest";
import { DS_setData } from "../../base/store/data-store.ts";
import type { User } from "../../base/store/session-records.ts";
import type { FlowElement } from "../../engine/model.ts";
import { at, section, start, step } from "../../engine/test-flow.ts";
import { createLegacyEntityStore } from "../../storage/legacy-state/state-store.ts";
import { DB_open, flowAnswers } from "../../storage/main-db/main-db.ts";
import {
  createAnswerBase,
  Flow_defaultAnswers,
  Flow_hasPendingAnswers,
  Flow_saveDefaultAnswers,
} from "./new-answers.ts";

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

// createAnswerBase takes the coordinates from the store and the user id from the session, so both
// must exist before the first test; 7 is the id expected below.
beforeAll(() => {
  createLegacyEntityStore();
  DS_setData("LoggedInAlready", () => ({ user: { id: 7 } as User }));
  DB_open();
});

test("a new answer is the signed-in person's, and the report's newest", () => {
  // One hour ahead of the clock, so the newest known answer decides and not the current time: the
  // new one comes one millisecond after it.
  const ahead = new Date(Date.now() + 3_600_000);
  expect(
    createAnswerBase("r", { id: "a" }, { id: "old" }, [{ timestamp: ahead }, { timestamp: start }]),
  ).toEqual({
    id: expect.any(String),
    element: "a",
    latitude: null,
    longitude: null,
    report: "r",
    timestamp: new Date(ahead.getTime() + 1),
    user: 7,
    oldAnswer: "old",
  });
});

test("a report starts with its start date and with what cannot be answered", () => {
  const select = (id: string, type: number): FlowElement => ({
    id,
    type: "unit-select",
    label: "",
    unitTypes: [type],
  });
  const time: FlowElement = { id: "time", type: "datetime", label: "", selectType: "time" };
  // The only unit has type 1. "some" can therefore be answered and gets nothing, while "none" asks
  // for type 2 and gets the marker.
  const flow = section("root", [step("s", [select("some", 1), select("none", 2), time])]);
  const answers = Flow_defaultAnswers("r", flow, start, [{ id: 5, type: 1, parents: [] }], { createBase });
  expect(answers.map(({ element, value }) => [element, value])).toEqual([
    ["none", "no-units-available"],
    ["time", expect.objectContaining({ type: "time", time: expect.anything() })],
  ]);
  expect(answers[1]!.value).not.toHaveProperty("date");
  expect(answers.every((answer) => answer.automaticallyGenerated && answer.timestamp === start)).toBe(true);
});

test("answers wait until the server has taken them", async () => {
  const base = createBase("r", { id: "a" });
  await flowAnswers().put({ ...base, type: "number", value: 1, uploadState: "uploaded" });
  expect(await Flow_hasPendingAnswers("r")).toBe(false);
  // The uploaded row stays beside this one, so a single pending answer is enough.
  await flowAnswers().put({ ...base, id: "b", type: "number", value: 2, uploadState: "pendingUpload" });
  expect(await Flow_hasPendingAnswers("r")).toBe(true);
  expect(await Flow_hasPendingAnswers("other")).toBe(false);

  const day: FlowElement = { id: "day", type: "datetime", label: "", selectType: "date" };
  // Starting answers are stored as pending too, so the report that had nothing to send a moment
  // ago now has.
  await Flow_saveDefaultAnswers("other", start, [section("root", [step("s", [day])])], []);
  expect(await Flow_hasPendingAnswers("other")).toBe(true);
});
