/*
 * Checks the search by name on a few records: which it finds, in what order, and how it treats
 * case, accents and spaces.
 */
import { expect, test } from "vitest";
import { searchByName } from "./search-by-name.ts";

const records = ["Brewery North", "Harbour office", "North Brewery", "Dépôt", "Łi"].map((name) => ({ name }));
const names = (text: string) => searchByName(records, text).map(({ name }) => name);

test("finds records whose names resemble the text, the closest first", () => {
  expect(names("")).toEqual(records.map(({ name }) => name));
  expect(names("ofice")).toEqual(["Harbour office"]);
  // Only the first place is checked, since "Brewery North" may resemble the text too.
  expect(names("north brew")[0]).toBe("North Brewery");
  expect(names("depot")).toEqual(["Dépôt"]);
  expect(names("li ")).toEqual(["Łi"]);
  expect(names("xyz")).toEqual([]);
});

// The second text spells é as an e with a combining accent. Joseph stands first in the list, so
// keeping the list's order would fail.
test.each(["José ", "Jose\u0301"])(
  "who types an accent, as in %j, finds the names with it first",
  (typed) => {
    const people = [{ name: "Joseph Hill" }, { name: "José Hill" }];
    expect(searchByName(people, typed)[0]).toBe(people[1]);
  },
);
