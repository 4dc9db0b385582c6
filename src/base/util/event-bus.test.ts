/*
 * Drives a bus with numbered events and compares the log of what its subscribers heard, such as
 * "b1" for subscriber b and event 1. The cases cover order, filters, changes to the subscriptions
 * during a dispatch, failures and one-time subscriptions. Each test makes a bus of its own, so no
 * subscription carries over.
 */
import { expect, test } from "vitest";
import { EventBus } from "./event-bus.ts";

/** A bus, what its subscribers were told, and what went wrong. */
function newBus() {
  const bus = new EventBus<number>();
  const heard: string[] = [];
  const failures: unknown[] = [];
  return {
    bus,
    heard,
    failures,
    // Collects errors instead of throwing them, so that a test can compare them at the end.
    onError: (error: unknown) => failures.push(error),
    listener: (name: string) => (event: number) => void heard.push(`${name}${event}`),
  };
}

test("delivers an event oldest subscriber first, to those whose filter lets it pass", () => {
  const { bus, heard, onError, listener } = newBus();
  bus.subscribe(listener("a"), () => false);
  bus.subscribe(listener("b"));
  bus.subscribe(listener("c"), (event) => event === 1);
  bus.dispatch(1, onError);
  bus.dispatch(2, onError);
  expect(heard).toEqual(["b1", "c1", "b2"]);
});

test("nobody misses an event when subscribers come and go during it", () => {
  const { bus, heard, failures, onError, listener } = newBus();
  const removed = listener("removed");
  // Named, so that the handler can unsubscribe itself from within.
  bus.subscribe(function leaving(event) {
    listener("leaving")(event);
    bus.unsubscribe(leaving, onError);
    bus.unsubscribe(removed, onError);
    bus.subscribe(listener("late"));
  });
  bus.subscribe(removed);
  bus.subscribe(listener("next"));
  bus.dispatch(1, onError);
  bus.dispatch(2, onError);
  // "removed" goes before its turn comes, so it hears nothing. "late" joins the set while it is
  // gone through and is still reached for event 1.
  expect(heard).toEqual(["leaving1", "next1", "late1", "next2", "late2"]);
  expect(failures).toEqual([]);
});

test("a failing filter or handler is reported, and the others still get the event", () => {
  const { bus, heard, failures, onError, listener } = newBus();
  const fail = () => {
    throw "no";
  };
  bus.subscribe(listener("a"), fail);
  bus.subscribe(fail, undefined, true);
  bus.subscribe(listener("b"));
  bus.dispatch(1, onError);
  bus.dispatch(2, onError);
  expect(heard).toEqual(["b1", "b2"]);
  // Two failures for each of two events: the filter of "a" and the one-time handler. That handler
  // throws before its removal is reached.
  expect(failures).toEqual(["no", "no", "no", "no"]); // the one-time subscriber that failed is still there
});

test("a one-time subscription leaves its handler's lasting one alone", () => {
  const { bus, heard, onError, listener } = newBus();
  const handler = listener("a");
  bus.subscribe(handler);
  bus.subscribe(handler, undefined, true);
  for (const event of [1, 2, 3]) bus.dispatch(event, onError);
  // The one-time subscription is removed as an object of its own. Removal by handler would take
  // the older, lasting one, and "a3" would be missing.
  expect(heard).toEqual(["a1", "a1", "a2", "a3"]);
});

test("waits for the next event that passes, once", async () => {
  const { bus, failures, onError } = newBus();
  // Subscribes at once, before any await, so the events dispatched next are not missed: 1 is
  // filtered out, 2 settles the promise, 3 finds no subscriber.
  const next = bus.waitForNext((event) => event > 1);
  for (const event of [1, 2, 3]) bus.dispatch(event, onError);
  expect(await next).toBe(2);
  expect(failures).toEqual([]);
});

test("says so when there is nothing to unsubscribe", () => {
  const { bus, failures, onError, listener } = newBus();
  bus.unsubscribe(listener("a"), onError);
  expect(failures).toEqual([new Error("Tried to unsubscribe, but could not find subscription")]);
});
