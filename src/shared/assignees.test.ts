/*
 * Checks that the fields of a record decide between person and team, and that a bare `id` counts
 * as neither.
 */
import { expect, test } from "vitest";
import { assigneeId, isTeamAssignee, isUserAssignee } from "./assignees.ts";

test("tells people from teams", () => {
  expect(assigneeId({ id: 1 })).toBe(1);
  expect(assigneeId({ userId: 2 })).toBe(2);
  expect([{ userId: 2 }, { teamId: 3 }, { id: 1 }].map(isUserAssignee)).toEqual([true, false, false]);
  expect([{ userId: 2 }, { teamId: 3 }, { id: 1 }].map(isTeamAssignee)).toEqual([false, true, false]);
});
