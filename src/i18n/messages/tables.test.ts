/*
 * Checks both message tables as a whole, rather than single messages. The first test sends each
 * key through the translate functions and fails on a lost text, an unfilled placeholder or a
 * report. The second compares each translation with its English text through misfits, which
 * returns the offenders by key and language, so that a failure names what to correct.
 */
import { expect, test, vi } from "vitest";
import { DS_getData } from "../../base/store/get-data.ts";
import { namesInText } from "../placeholders.ts";
import {
  type AreaMessageKey,
  I18N_translate,
  I18N_translateNamed,
  type ModuleMessageKey,
} from "../translate.ts";
import { moduleNotes, placeholderNotes } from "./module/notes.ts";
import { AreaMessageTable, type MessageEntry, ModuleMessageTable } from "./tables.ts";

const areaKeys = Object.keys(AreaMessageTable) as AreaMessageKey[];
const moduleKeys = Object.keys(ModuleMessageTable) as ModuleMessageKey[];

test("every key has its English text", () => {
  const report = vi.fn();
  const data = DS_getData();
  // Adding or removing an English message must change these counts. They also keep the loops below
  // from passing on an empty table.
  expect([areaKeys.length, moduleKeys.length]).toEqual([387, 134]);

  // Just one message may have an empty English text; a second one would appear in this list.
  const empty = areaKeys.filter((key) => !I18N_translate(key, [], data, { report }));
  expect(empty).toEqual(["leaderboard.badgeSub.professional"]);

  for (const key of moduleKeys) {
    const names = namesInText(ModuleMessageTable[key].enGB!);
    // The translators' notes serve as values here. A name without a note gives undefined, so its
    // placeholder stays in the text and is reported.
    const substitutions = Object.fromEntries(names.map((name) => [name, placeholderNotes[name]]));
    expect(moduleNotes[key], key).not.toBe("");
    // Fails on an empty text and on a brace that was left over.
    expect(I18N_translateNamed(key, substitutions, data, { report }), key).not.toMatch(/^$|[{}]/);
  }
  expect(report).not.toHaveBeenCalled();
});

/** The translations that do not fit their English text. */
function misfits(table: Record<string, MessageEntry>, fits: (text: string, english: string) => boolean) {
  // A null is skipped because English shows in its place. English is compared with itself, so
  // stray braces in it are found too.
  return Object.entries(table).flatMap(([key, texts]) =>
    Object.entries(texts)
      .filter(([, text]) => text !== null && !fits(text, texts.enGB!))
      .map(([language]) => `${key} ${language}`),
  );
}

test("every translation has the placeholders of its English text", () => {
  // Splitting gives one piece more than there are placeholders: "{%} of {%}" makes three pieces,
  // so the count is 2.
  const count = (text: string) => text.split("{%}").length - 1;
  const braces = (text: string) => text.replaceAll("{%}", "").match(/[{}]/);
  // Sorting lets a translation change the word order, while a name used twice must still occur
  // twice.
  const names = (text: string) => namesInText(text).sort().join();

  // A translation may do without its last placeholder.
  const inOrder = (text: string, english: string) => count(text) <= count(english) && !braces(text);
  // One "{%}" against two in English passes; three would fail, as the third might never get an
  // argument.
  expect(misfits(AreaMessageTable, inOrder)).toEqual([]);

  // A bare "{%}" is refused because module messages are filled by name alone.
  const byName = (text: string, english: string) => names(text) === names(english) && !text.includes("{%}");
  expect(misfits(ModuleMessageTable, byName)).toEqual([]);
});
