/*
 * Sends a chain of actions through the shared `AppDispatcher` to check callback order, the refusal
 * of nested dispatches and recovery after a throw.
 */
import { expect, test } from "vitest";
import { AppDispatcher } from "./dispatcher.ts";
import { PageStore } from "./page-store.ts";

test("stores hear of an action in the order in which they registered, one action at a time", () => {
  const store = new PageStore(() => ({}));
  const heard: string[] = [];
  AppDispatcher.register(({ actionType }) => heard.push(`first ${actionType}`));
  AppDispatcher.register(({ actionType, data }) => {
    if (actionType === "REFUSED") throw new Error("refused");
    heard.push(`second ${actionType}`);
    if (data) store.emitChange();
  });
  const dispatchAgain = () => AppDispatcher.dispatch({ actionType: "INNER" });
  store.addChangeListener(dispatchAgain);
  // OUTER carries data, so the second callback emits a change, and the listener dispatches INNER
  // while OUTER still runs.
  expect(() => AppDispatcher.dispatch({ actionType: "OUTER", data: 1 })).toThrow(
    "in the middle of a dispatch",
  );
  expect(() => AppDispatcher.dispatch({ actionType: "REFUSED" })).toThrow("refused");
  store.removeChangeListener(dispatchAgain);
  // Gets through only because `dispatch` clears its flag in a `finally`.
  AppDispatcher.dispatch({ actionType: "NEXT", data: 1 });
  expect(heard).toEqual(["first OUTER", "second OUTER", "first REFUSED", "first NEXT", "second NEXT"]);
});
