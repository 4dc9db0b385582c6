/*
 * Holds the catalogues against the English texts. The first test checks the English side and its
 * notes for translators; the second runs once for each file in the catalogues folder and looks for
 * entries that do not fit, are absent or still read as English. Both compare by key, and an inline
 * text is its own key.
 */
import { readdirSync } from "node:fs";
import { expect, test } from "vitest";
import { leftInEnglish } from "../../test/left-in-english.ts";
import { inlineTexts } from "../../tools/texts.ts";
import type { Catalogue } from "./catalogue.ts";
import { areaEnGB } from "./messages/area/en-gb.ts";
import { moduleEnGB } from "./messages/module/en-gb.ts";
import { moduleNotes, placeholderNotes } from "./messages/module/notes.ts";
import { namesInText } from "./placeholders.ts";

const inline = [...inlineTexts().keys()];
const english = {
  area: areaEnGB as Record<string, string>,
  module: moduleEnGB as Record<string, string>,
  inline: Object.fromEntries(inline.map((text) => [text, text])),
};

test("no English text but one is empty, and translators have notes", () => {
  const empty = Object.entries(areaEnGB).filter(([, text]) => !text);
  // Compares the whole list, so a second empty text fails, and so does filling this one without
  // changing the test.
  expect(empty).toEqual([["leaderboard.badgeSub.professional", ""]]);
  for (const [key, text] of Object.entries(moduleEnGB)) {
    expect(moduleNotes[key as keyof typeof moduleNotes], key).toBeTruthy();
    for (const name of namesInText(text)) expect(placeholderNotes[name], name).toBeTruthy();
  }
});

/** Whatever stands in braces, or between stars, is put in or stressed by the app. */
function marks(text: string): string {
  // Stars come in pairs, so an odd count leaves one unpaired. The number of pairs is not compared.
  const stars = text.split("*").length - 1;
  // Sorted, because a translation may put its placeholders in another order: "{b} of {a}" and "{a}
  // of {b}" both give "{a},{b},".
  return [...(text.match(/\{[^}]*\}/g) ?? []).sort(), stars % 2 === 0 ? "" : "a lone star"].join();
}

const parts = ["area", "module", "inline"] as const;

/** Names, and words that are the same in English. */
const sameInEnglish: Record<string, string[]> = {
  all: ["Quelby", "DataMure"],
  "de-de": [
    ...["Champion", "Global", "Info", "April", "August", "September", "November", "Route", "Smart Data"],
    ...["Workflow", "Workflows", "Name", "Website", "Website: ", "Videos", "Video", "Support", "Status"],
    ...["Barcode", "Text", "Teams"],
  ],
  "el-gr": ["Email", "Email: ", "Barcode"],
  "es-es": ["No", "Global", "Info", "Error"],
  "fr-fr": [
    ...["Date", "Champion", "Description", "Note", "Image", "Workflow", "Workflows", "Contact", "Action"],
    ...["action", "Discussion", "Photo", "Photos", "guide", "Options", "Notifications"],
  ],
  "it-it": ["No", "Info", "Video"],
  "pt-br": ["Info", "Status"],
  "pt-pt": ["Info"],
  "sr-sp": ["Status", "Video"],
};

// Reads the folder from the working directory, so the tests have to start at the project's root. A
// new catalogue is picked up without being listed here.
test.each(readdirSync("src/i18n/catalogues").map((file) => file.replace(".ts", "")))(
  "%s has every text, and fits the English ones",
  async (name) => {
    const module: Record<string, Catalogue> = await import(`./catalogues/${name}.ts`);
    const catalogue = Object.values(module)[0]!;
    const texts = parts.flatMap((part) =>
      Object.entries(catalogue[part]).map((text) => [part, ...text] as const),
    );

    // A misfit has a key that English lacks, is empty where English is not (or the reverse), or
    // differs in its placeholders or stars.
    const misfits = texts.filter(([part, key, text]) => {
      const original = english[part][key];
      return original === undefined || !text !== !original || marks(text!) !== marks(original);
    });
    expect(misfits).toEqual([]);

    const mayBeMissing = leftInEnglish[name] ?? [];
    const missing = parts.flatMap((part) =>
      Object.keys(english[part]).filter((key) => !(key in catalogue[part]) && !mayBeMissing.includes(key)),
    );
    expect(missing, "without a translation").toEqual([]);

    const known = [...sameInEnglish.all!, ...(sameInEnglish[name] ?? [])];
    // Placeholders are cut out first, and two Latin letters in a row must remain. "{a} / {b}" may
    // therefore equal the English text.
    const forgotten = texts.filter(
      ([part, key, text]) =>
        text === english[part][key] &&
        /[a-z]{2}/i.test(text.replace(/\{.*?\}/g, "")) &&
        !known.includes(text),
    );
    expect(forgotten, "still in English").toEqual([]);
  },
);
