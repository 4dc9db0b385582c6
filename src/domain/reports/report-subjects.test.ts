/*
 * Checks when a report needs a subject, which unit it gets when started from one, and which units
 * are offered. Everything runs on a small tree in memory, with loaders passed in, so no database
 * is involved. The expected ids follow from that tree.
 */
import { expect, test } from "vitest";
import { Util_compact } from "../../base/util/collections.ts";
import type { SubjectType } from "../../engine/model.ts";
import type { Unit } from "../../storage/rows/unit.ts";
import {
  Rpts_hasRequiredSubject,
  Rpts_possibleSubjectUnits,
  Rpts_subjectUnitFor,
  Rpts_workflowHasRequiredSubject,
} from "./report-subjects.ts";

const [site, hall, machine] = [1, 2, 3];
const subjectType: SubjectType = { type: "SubjectTypeUnit", unitType: machine };

const unit = (id: number, type: number, parents: number[], children: number[] = []): Unit => ({
  kind: "KnownUnit",
  id,
  type,
  name: "",
  data: {},
  parents,
  children,
  isDeleted: false,
});

/** A site with two halls, which hold two machines and one. */
const units = [
  unit(1, site, [], [2, 3]),
  unit(2, hall, [1], [4, 5]),
  unit(3, hall, [1], [6]),
  unit(4, machine, [2]),
  unit(5, machine, [2]),
  unit(6, machine, [3]),
];
/**
 * Unknown ids are dropped, so loading 99 gives an empty list.
 */
const byIds = async (ids: readonly number[]) =>
  Util_compact(ids.map((id) => units.find((one) => one.id === id)));
const byType = async (types: readonly number[]) => units.filter(({ type }) => types.includes(type));

test("a report needs the subject that its flow asks for", () => {
  expect(Rpts_hasRequiredSubject(null, { subjectUnitId: null })).toBe(true);
  expect(Rpts_hasRequiredSubject(subjectType, { subjectUnitId: null })).toBe(false);
  // Zero is a valid unit id; only null and undefined count as no subject.
  expect(Rpts_hasRequiredSubject(subjectType, { subjectUnitId: 0 })).toBe(true);
  // An unknown kind of subject throws, so it cannot pass for "none needed".
  expect(() => Rpts_hasRequiredSubject({ type: "Other" } as any, {})).toThrow("Unexpected object: ");
  const visit = { id: 1, name: "", type: "task" as const, activities: [] };
  expect(Rpts_workflowHasRequiredSubject(visit, {})).toBe(true);
});

// Unit 4 is a machine itself. Hall 3 holds only machine 6, but hall 2 holds 4 and 5, and with two
// candidates none is chosen.
test.each([
  ["itself", 4, 4],
  ["the one below", 3, 6],
  ["neither of two", 2, null],
])("a report that is started from a unit is about %s", async (_, from, subject) => {
  const [start] = await byIds([from]);
  expect(await Rpts_subjectUnitFor({ subjectType }, start, byIds)).toBe(subject);
  expect(await Rpts_subjectUnitFor({}, start, byIds)).toBeNull();
});

// Above machines 4, 5 and 6 come halls 2 and 3, then site 1 alone, where the walk stops. Machines
// 4 and 5 share hall 2, so there is nothing to browse by. Unit 99 is not found, and the offer
// falls back to every machine.
test.each([
  ["everywhere", undefined, [4, 5, 6], [2, 3]],
  ["in a hall", 2, [4, 5], []],
  ["for an unknown unit", 99, [4, 5, 6], [2, 3]],
])("subjects are offered %s, browsed by what tells them apart", async (_, from, offered, ancestors) => {
  const found = await Rpts_possibleSubjectUnits(subjectType, byType, byIds, from);
  expect(found?.units.map(({ id }) => id)).toEqual(offered);
  expect(found?.ancestors.map(({ id }) => id)).toEqual(ancestors);
});
