/*
 * Runs three target predicates over each sample and expects exactly one of them to accept it.
 */
import { expect, test } from "vitest";
import { Post_isLocationTarget, Post_isProcedureTarget, Post_isUnitTarget } from "./post-targets.ts";

// Unit 0 still counts as a unit, and a location given beside a procedure wins over it.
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
  const matching = Object.entries(kinds).filter(([, matches]) => matches(target as any));
  expect(matching.map(([name]) => name)).toEqual([kind]);
});
