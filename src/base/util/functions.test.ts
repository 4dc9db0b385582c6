/*
 * Checks the order in which composed operations run, and that a return slot empties itself.
 */
import { expect, test } from "vitest";
import { Util_compose, Util_pipe, Util_returnSlot, Util_thenPipe } from "./functions.ts";

const add = (n: number) => n + 1;

test("composes from left to right, up to ten operations", async () => {
  expect(Util_compose(add, String, (text) => `${text}!`)(1)).toBe("2!");
  expect(Util_pipe(0, add, add, add, add, add, add, add, add, add, add)).toBe(10);
  expect(Util_pipe("alone")).toBe("alone");
  // The promise from the second step is waited for: 1 + 1 = 2, then 2 * 2 = 4.
  expect(await Util_thenPipe(add, async (n) => n * 2)(Promise.resolve(1))).toBe(4);
});

test("a return slot gives its action once, then the fallback", () => {
  const slot = Util_returnSlot();
  const ran: string[] = [];
  const back = () => {
    ran.push("back");
    // Stored while the slot is being consumed. It survives because consume empties the slot before
    // it runs the action.
    slot.store(() => ran.push("further back"));
  };
  const fallback = () => ran.push("home");
  slot.store(back);
  expect(slot.read()).toBe(back);
  slot.consume(fallback);
  slot.consume(fallback);
  slot.consume(fallback);
  expect(ran).toEqual(["back", "further back", "home"]);
  expect(slot.read()).toBeNull();
});
