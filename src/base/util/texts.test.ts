/*
 * Pins down the text and number helpers with tables of inputs and expected results. The two
 * parsers share one table, which shows where they differ, and written numbers are read once as
 * English and once as German. Search is tested from what is typed to whether a name is found.
 */
import { expect, test } from "vitest";
import {
  Util_initials,
  Util_mod,
  Util_padZeros,
  Util_parseDecimal,
  Util_parseInteger,
  Util_plainNumber,
  Util_roundTo,
  Util_textSearch,
} from "./texts.ts";

test.each([
  [" ann  mary lee ", "AL"],
  ["Ann", "A"],
  ["", ""],
  ["😀 lee", "😀L"],
])("the initials of %j are %j", (text, initials) => {
  expect(Util_initials(text)).toBe(initials);
});

// The decimal parser reads as far as it can, so "1.2.3" gives 1.2. "1e3" is refused by the pattern
// beforehand, although parseFloat alone would make 1000 of it.
test.each([
  ["-7", -7, -7],
  ["12", 12, 12],
  ["1.5", null, 1.5],
  ["1.2.3", null, 1.2],
  [".5", null, 0.5],
  [".", null, null],
  ["-", null, null],
  ["..5", null, null],
  ["1e3", null, null],
  ["12a", null, null],
  [" 12", null, null],
  ["", null, null],
])("%j is the whole number %s and the decimal number %s", (text, integer, decimal) => {
  expect(Util_parseInteger(text)).toBe(integer);
  expect(Util_parseDecimal(text)).toBe(decimal);
});

// "1,000" depends on the reader, and German gets null rather than a guess. A second separator
// settles the matter: "-12,000.5" and "1,000,000" read the same in both.
test.each([
  // written, as English reads it, as German does
  ["12,5", "12.5", "12.5"],
  ["-0,125 ", "-0.125", "-0.125"],
  ["1.250", "1.250", "1.250"], // as fields and stored answers have it
  ["1,000", "1000", null],
  ["-12,000.5", "-12000.5", "-12000.5"],
  ["1.234,5", "1234.5", "1234.5"],
  ["1,000,000", "1000000", "1000000"],
  ["1.000.000", "1000000", "1000000"],
  ["1\u202f234 567,5", "1234567.5", "1234567.5"],
  ["1,2,3", null, null],
  ["12,5 kg", null, null],
])("%j is %s in English, and %s in German", (written, english, german) => {
  expect([Util_plainNumber(written, "en-GB"), Util_plainNumber(written, "de-DE")]).toEqual([english, german]);
});

// The mark of "й" survives, so "краи" does not find "Край", while "ё" loses its own and matches
// "е". A space alone is looked for as it is, and "Pump" has none.
test.each([
  ["depot ", "Dépôt Nord", true],
  ["Dépôt", "DEPOT", true],
  ["sacre-coeur", "Sacré-Cœur", true],
  ["hauptstrasse", "Hauptstraße", true],
  ["ΚΩΣ", "Κώστας", true],
  ["lodz", "Łódź", true],
  ["istanbul", "İSTANBUL", true],
  ["елка", "Ёлка", true],
  ["краи", "Край", false],
  ["バス", "パス", false],
  [" ", "Pump", false],
])("whether somebody who types %j means %j: %s", (typed, name, isMeant) => {
  expect(Util_textSearch(typed)(name)).toBe(isMeant);
});

test("numbers", () => {
  expect(Util_padZeros(7, 3)).toBe("007");
  expect(Util_padZeros(1234, 3)).toBe("1234");
  // The nearest floating-point number to 1.005 lies slightly below it, so it rounds down.
  expect(Util_roundTo(1.005, 2)).toBe(1);
  expect(Util_roundTo(1.23456, 2)).toBe(1.23);
  expect(Util_roundTo(null, 2)).toBeNull();
  // -1 % 7 is -1 in JavaScript; adding 7 and taking the remainder again gives 6.
  expect(Util_mod(-1, 7)).toBe(6);
});
