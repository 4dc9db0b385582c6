/*
 * Checks the rules of step order on short texts: one helper turns a text into steps, the function
 * under test changes them, and another helper writes them back for comparison. No storage is
 * involved, so each case is fully described by its text, its dependencies and its rules.
 */
import { expect, test } from "vitest";
import type { ActivityOverwrite } from "../../storage/rows/visit-results.ts";
import type { ActionType, Activity } from "../../storage/rows/workflow.ts";
import { stepsAfter, stepsAtStart, stepsReopened, stepsUnlocked } from "./step-order.ts";

/** Reads what `show` writes: "x" for done by a person, "#" for blocked, "[ ]" for selected. */
function read(text: string, needs: Record<number, number[]>): Activity[] {
  return text.split(" ").map((step) => {
    const id = Number(step.replace(/\D/g, ""));
    // The finished flag is left out, not set to false, for a step without "x": the locking rules
    // take an explicit false as "open again", which would make such a step hold up more than those
    // that directly wait for it.
    const flags = {
      ...(step.includes("x") && { finished: true }),
      completed: step.includes("x"),
      blocked: step.includes("#"),
      selected: step.includes("["),
    };
    return { id, position: id, dependencies: needs[id] ?? [], ...flags };
  });
}

/**
 * Neither finished nor wasFinished is shown, so a text cannot stand in for the steps between two
 * calls; tests with several calls pass the steps themselves on.
 */
const show = (steps: readonly Activity[]) =>
  steps
    .map(({ id, completed, blocked, selected }) => {
      const text = `${id}${completed ? "x" : ""}${blocked ? "#" : ""}`;
      return selected ? `[${text}]` : text;
    })
    .join(" ");

test("a visit begins with the step of the lowest position, whatever that waits for", () => {
  const [four, three, two, five] = read("4 3 2 5", { 3: [2], 2: [9] }) as [
    Activity,
    Activity,
    Activity,
    Activity,
  ];
  // Step 2 is open although it waits for 9, which does not exist, because the first step never
  // waits. Steps 4 and 5 share position 4 and keep the order they were given in.
  expect(show(stepsAtStart([four, three, two, { ...five, position: 4 }]))).toBe("[2] 3# 4 5");
});

const said = (activity: number, field: ActivityOverwrite["field"], value: boolean): ActivityOverwrite => ({
  activity,
  field,
  value,
  origin: { type: "units", data: [1] },
});

const afterOne = { 2: [1], 3: [1] };

// Columns: name, steps before, dependencies, finished step, overwrites, steps after. In the case
// with 2 waiting for 3, step 2 is judged before the overwrite completes 3, so it stays locked yet
// is proposed; 4 comes later and opens.
test.each<[string, string, needs: Record<number, number[]>, done: number, ActivityOverwrite[], string]>([
  ["opens those that waited for it", "[1] 2# 3#", { 2: [1], 3: [2] }, 1, [], "1x [2] 3#"],
  ["leaves those alone that only a route opens", "[1] 2# 9#", { 2: [1], 9: [1] }, 1, [], "1x [2] 9#"],
  ["proposes also a step that is locked", "[1] 2#", afterOne, 1, [said(2, "blocked", true)], "1x [2#]"],
  [
    "heeds the last word on each flag",
    "[1] 2# 3#",
    afterOne,
    1,
    [
      said(2, "blocked", true),
      said(3, "blocked", true),
      said(2, "completed", true),
      said(2, "blocked", false),
    ],
    "1x 2x [3#]",
  ],
  [
    "counts a step that a route completes for those after it",
    "[1] 2# 3# 4#",
    { 2: [3], 4: [3] },
    1,
    [said(3, "completed", true)],
    "1x [2#] 3x 4",
  ],
  ["proposes what comes next, not what was left out", "1 [2] 3", {}, 2, [], "1 2x [3]"],
  ["proposes nothing after the last one", "1 [2]", {}, 2, [], "1 2x"],
  ["leaves the person with the step that they chose since", "1 2 [3]", {}, 1, [], "1x 2 [3]"],
  ["that the visit lacks changes nothing", "[1] 2#", afterOne, 7, [], "[1] 2#"],
])("finishing a step %s", (_, before, needs, done, overwrites, expected) => {
  // Step 9 has a lock of its own, so finishing step 1 leaves it blocked even where it depends on
  // 1.
  const manual = [{ id: 9, options: { manualBlock: true } }] as unknown as ActionType[];
  expect(show(stepsAfter(done, read(before, needs), { actionTypes: manual, overwrites }))).toBe(expected);
});

test("a step that is open again holds up all that comes after it, until it is finished again", () => {
  const needs = { 2: [1], 3: [2], 9: [1] };
  const rules = {
    actionTypes: [{ id: 9, options: { manualBlock: true } }] as unknown as ActionType[],
    overwrites: [],
  };
  const open = stepsReopened(1, read("1x 2x 3 4 9x", needs), rules);
  // Step 3 needs only 2, which is still done, but 2 needs the reopened 1, and that holds up 3 as
  // well. Step 9 keeps its state because of its manual lock.
  expect(show(open)).toBe("1 2x# 3# 4 9x");
  expect(show(stepsAfter(4, open, rules))).toBe("1 2x# 3# 4x 9x");
  expect(show(stepsAfter(1, open, rules))).toBe("1x 2x [3] 4 9x");
});

test("a step that is open again, but kept locked by a route, holds up nothing", () => {
  const steps = read("1x 2x 3x 4 5", { 2: [1], 3: [2], 4: [3], 5: [2] });
  const rules = { actionTypes: [], overwrites: [said(2, "blocked", true), said(3, "blocked", false)] };
  // Step 5 waits directly for 2 and still opens, because a person had finished 2 before. Step 4
  // reaches 2 only through 3, so the locked 2 is passed over there too.
  expect(show(stepsReopened(2, steps, rules))).toBe("1x 2# 3x 4 5");
});

test("what an answer has ticked no longer holds up others, whatever locks are on them besides", () => {
  const steps = read("1x 2# 3# 4# 5", { 2: [1], 3: [1], 4: [3], 5: [4] });
  const rules = { actionTypes: [], overwrites: [said(1, "completed", true), said(3, "blocked", true)] };
  const unlocked = stepsUnlocked(steps, rules)!;
  // Locks are only taken away here, never added: 5 waits for the unfinished 4 and stays open all
  // the same. Step 3 keeps the lock from its overwrite, and 4 still waits for 3.
  expect(show(unlocked)).toBe("1x 2 3# 4# 5");
  expect(stepsUnlocked(unlocked, rules)).toBeUndefined();
});
