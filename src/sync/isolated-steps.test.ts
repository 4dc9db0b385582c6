/*
 * Checks IsolatedSteps with a made-up session that is either current or over for the whole test,
 * and counts the logged errors through a spy.
 */
import { expect, test, vi } from "vitest";
import { QuietClientLogger } from "../base/log/logger.ts";
import { IsolatedSteps } from "./isolated-steps.ts";

const fail = async () => Promise.reject(new Error("refused"));

function begin(isCurrent = true) {
  const logger = new QuietClientLogger();
  const error = vi.spyOn(logger, "error");
  const check = () => {
    if (!isCurrent) throw new Error("over");
  };
  return { error, steps: new IsolatedSteps(logger, { isCurrent: () => isCurrent, check }) };
}

test("a failed step keeps none of the others, and only one that stores counts", async () => {
  const { steps, error } = begin();
  const done: string[] = [];
  expect(await steps.run(fail)).toBe(false);
  expect(steps.isAllStored).toBe(true);
  steps.run(async () => {
    // The inner step joins the list while settle is already waiting for the others, so settle has
    // to look at the list again.
    if (!(await steps.store(fail))) steps.run(async () => void done.push("started by another"));
  });
  await steps.settle();
  expect(done).toEqual(["started by another"]);
  expect(steps.isAllStored).toBe(false);
  // One for the step that failed at once and one for the failed store; the step around that store
  // succeeds.
  expect(error).toHaveBeenCalledTimes(2);
});

test("for somebody who has left nothing starts, and nothing is reported", async () => {
  const { steps, error } = begin(false);
  const work = vi.fn();
  expect(await steps.run(work)).toBe(false);
  expect(work).not.toHaveBeenCalled();
  expect(error).not.toHaveBeenCalled();
});
