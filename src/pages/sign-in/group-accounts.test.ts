/*
 * Checks sorting and grouping together, since groupAccounts expects sorted input: capitals come
 * before small letters, so the group of "Zoe" precedes that of "ann", and an empty name falls
 * under "#".
 */
import { expect, test } from "vitest";
import { groupAccounts, sortAccounts } from "./group-accounts.ts";

const accounts = (names: string[]) => names.map((name) => ({ name }));

test.each([
  [
    ["ann", "Zoe", "1st floor"],
    ["1: 1st floor", "Z: Zoe", "A: ann"],
  ],
  [
    ["anna", "Bob", "Ann", "bea", "2nd", "1st"],
    ["1: 1st", "2: 2nd", "A: Ann, anna", "B: Bob, bea"],
  ],
  [
    ["élan", ""],
    ["#: ", "É: élan"],
  ],
])("groups %j", (names, expected) => {
  const groups = groupAccounts(sortAccounts(accounts(names)));
  const shown = groups.map(([letter, group]) => `${letter}: ${group.map(({ name }) => name).join(", ")}`);
  expect(shown).toEqual(expected);
});
