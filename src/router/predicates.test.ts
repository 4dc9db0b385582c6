/*
 * Checks small predicates and conversions on plain objects: which kind of target a post has,
 * whether an assignee is a person or a team, and which version of a workflow is referred to.
 */
import { expect, test } from "vitest";
import { toWorkflowVersionRef } from "../engine/workflow-refs.ts";
import { assigneeId, isTeamAssignee, isUserAssignee } from "../shared/assignees.ts";
import { Post_isLocationTarget, Post_isProcedureTarget, Post_isUnitTarget } from "./post-targets.ts";

test.each([
  [{ unit: 0, location: 3 }, "unit"],
  [{ unit: null, location: 3, procedure: 4 }, "location"],
  [{ location: null, procedure: 4 }, "procedure"],
])("%j is the target of a %s post", (target, kind) => {
  const kinds = {
    unit: Post_isUnitTarget,
    location: Post_isLocationTarget,
    procedure: Post_isProcedureTarget,
  };
  // Collecting the names of all predicates that match makes a row fail on two matches as well as
  // on none.
  const matching = Object.entries(kinds).filter(([, matches]) => matches(target as any));
  expect(matching.map(([name]) => name)).toEqual([kind]);
});

test("tells people from teams", () => {
  expect(assigneeId({ id: 1 })).toBe(1);
  expect(assigneeId({ userId: 2 })).toBe(2);
  // An object with a bare id has an assignee id, yet counts neither as user nor as team.
  expect([{ userId: 2 }, { teamId: 3 }, { id: 1 }].map(isUserAssignee)).toEqual([true, false, false]);
  expect([{ userId: 2 }, { teamId: 3 }, { id: 1 }].map(isTeamAssignee)).toEqual([false, true, false]);
});

// An explicit version is kept, 3 versions without one give version 3, and with neither there is no
// reference.
test.each([
  [
    { id: 7, version: 2 },
    { id: 7, version: 2 },
  ],
  [
    { id: 7, numberOfVersions: 3 },
    { id: 7, version: 3 },
  ],
  [{ id: 7 }, undefined],
])("%j refers to %j", (workflow, reference) => {
  expect(toWorkflowVersionRef(workflow)).toEqual(reference);
});
