/*
 * Checks the order of the names found, the limit of 100 and the ending of an older search. A
 * search may show one list and then a fuller one, so most checks look at the last list handed to
 * the callback.
 */
import { expect, test } from "vitest";
import { NameIndex } from "./name-index.ts";

const named = (names: string[]) => names.map((name) => ({ name }));

/** What is shown, one list after the other. */
async function find(index: NameIndex<{ name: string }>, text: string): Promise<string[][]> {
  const shown: string[][] = [];
  await index.find(text, (results) => shown.push(results.map(({ name }) => name)));
  return shown;
}

test.each([
  ["pump", ["Pump", "Pump 2", "Old pump house", "Pumq"]],
  ["pump ", ["Pump", "Pump 2", "Old pump house", "Pumq"]],
  ["old pmp", ["Old pump house"]],
  ["depot", ["Dépôt"]],
  ["", ["Crane", "Dépôt", "Old pump house", "Pump", "Pump 2", "Pumq"]],
  ["xyz", []],
])("%j finds the best match first", async (text, expected) => {
  const index = new NameIndex(named(["Pumq", "Old pump house", "Pump 2", "Crane", "Dépôt", "Pump"]));
  expect((await find(index, text)).at(-1)).toEqual(expected);
});

test("a long list shows its first hundred, and ends a search when the next one begins", async () => {
  const names = Array.from({ length: 20_000 }, (_, id) => `Unit ${String(id).padStart(5, "0")}`);
  // Each reading is one later than the last. The first sets the pause after 8, the ninth portion
  // reads 9, and the search pauses there, however fast the machine is.
  let time = 0;
  const index = new NameIndex(named(names), () => time++);
  expect(await find(index, "")).toEqual([names.slice(0, 100)]);

  const older = find(index, "unit 12345");
  const newer = find(index, "unit 00017");
  expect(await older).toEqual([["Unit 12345"]]);
  expect((await newer).at(-1)![0]).toBe("Unit 00017");
  expect(await newer).toHaveLength(2);
});

test("who types an accent finds the names with it, however many have the plain letter", async () => {
  const index = new NameIndex(named([...Array(200).fill("Armatur"), "Alte Tür im Hof", "Tür"]));
  // The four-word name ranks behind 200 one-word names, so it survives the cut to 100 only because
  // the accented names move up before it.
  const [names] = await find(index, "tür");
  expect(names!.slice(0, 3)).toEqual(["Tür", "Alte Tür im Hof", "Armatur"]);
});
