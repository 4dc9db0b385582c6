import { readdirSync } from "node:fs";
import { expect, test } from "vitest";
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

test("the English texts are all there, with notes for those who translate them", () => {
  expect([Object.keys(areaEnGB).length, Object.keys(moduleEnGB).length]).toEqual([387, 134]);
  const empty = Object.entries(areaEnGB).filter(([, text]) => !text);
  expect(empty).toEqual([["leaderboard.badgeSub.professional", ""]]);
  for (const [key, text] of Object.entries(moduleEnGB)) {
    expect(moduleNotes[key as keyof typeof moduleNotes], key).toBeTruthy();
    for (const name of namesInText(text)) expect(placeholderNotes[name], name).toBeTruthy();
  }
});

/** Whatever stands in braces, or between stars, is put in or stressed by the app. */
function marks(text: string): string {
  const stars = text.split("*").length - 1;
  return [...(text.match(/\{[^}]*\}/g) ?? []).sort(), stars % 2 === 0 ? "" : "a lone star"].join();
}

test.each(readdirSync("src/i18n/catalogues"))("%s fits the English texts", async (file) => {
  const module: Record<string, Catalogue> = await import(`./catalogues/${file}`);
  const catalogue = Object.values(module)[0]!;
  const misfits = (["area", "module", "inline"] as const).flatMap((part) =>
    Object.entries(catalogue[part]).filter(([key, text]) => {
      const original = english[part][key];
      return original === undefined || marks(text!) !== marks(original);
    }),
  );
  expect(misfits).toEqual([]);
});
