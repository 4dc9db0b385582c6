import { readdirSync, readFileSync } from "node:fs";
import { areaEnGB } from "../src/i18n/messages/area/en-gb.ts";
import { areaNotes } from "../src/i18n/messages/area/notes.ts";
import { moduleEnGB } from "../src/i18n/messages/module/en-gb.ts";
import { moduleNotes, placeholderNotes } from "../src/i18n/messages/module/notes.ts";

/** The code that people get to see: no tests, no demos. */
export const shownFiles = (): string[] =>
  readdirSync("src", { recursive: true, encoding: "utf8" })
    .filter((name) => /\.tsx?$/.test(name) && !/\.test\.|demos|\/test-/.test(name))
    .sort();

/** The English texts that stand beside the code, each with the files that show it. */
export function inlineTexts(): Map<string, string[]> {
  const texts = new Map<string, string[]>();
  for (const file of shownFiles()) {
    const code = readFileSync(`src/${file}`, "utf8");
    for (const [, quoted, singleQuoted] of code.matchAll(
      /\benGB:\s*(?:("(?:[^"\\]|\\.)*")|'((?:[^'\\]|\\.)*)')/g,
    )) {
      const text: string = JSON.parse(
        quoted ?? `"${singleQuoted!.replaceAll('"', '\\"').replaceAll("\\'", "'")}"`,
      );
      texts.set(text, [...(texts.get(text) ?? []), file]);
    }
  }
  return texts;
}

/** Prints every text with what a translator should know: `npx tsx tools/texts.ts`. */
if (process.argv[1]?.endsWith("tools/texts.ts")) {
  const print = (part: string, key: string, text: string, note = "") =>
    console.log(`${part}\t${JSON.stringify(key)}\t${JSON.stringify(text)}\t${note}`);
  for (const [key, text] of Object.entries(areaEnGB)) print("area", key, text, areaNotes[key as "common.ok"]);
  for (const [key, text] of Object.entries(moduleEnGB))
    print("module", key, text, moduleNotes[key as "Sett.SyncData"]);
  for (const [text, files] of inlineTexts()) print("inline", text, text, files.join(" "));
  console.log("placeholders", JSON.stringify(placeholderNotes));
}
