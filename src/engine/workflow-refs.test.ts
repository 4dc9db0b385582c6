/*
 * Checks that a versioned reference stays as it is, and that a whole workflow yields its number of
 * versions.
 */
import { expect, test } from "vitest";
import { toWorkflowVersionRef } from "./workflow-refs.ts";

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
