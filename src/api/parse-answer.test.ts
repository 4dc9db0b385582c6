/*
 * Checks that a list of 600 entries, long enough to pause twice at portions of 250, is read whole
 * while a faked `setTimeout` never fires.
 */
import { expect, test, vi } from "vitest";
import { Serv_parseLongAnswer } from "./parse-answer.ts";

test("a long answer waits for no timer: those of a page that nobody sees are slow", async () => {
  vi.useFakeTimers({ toFake: ["setTimeout"] });
  const rows = Array.from({ length: 600 }, () => ({ startDate: "2026-01-05T08:00:00.000Z" }));
  const answer = await Serv_parseLongAnswer(JSON.stringify({ rows }));
  vi.useRealTimers();
  expect(answer).toEqual({ rows: rows.map(({ startDate }) => ({ startDate: new Date(startDate) })) });
});
