/**
 * Makes the icon font and its sheet from the list of names. Run it after changing the names or the artwork:
 *   npx tsx tools/icon-font/build.ts
 */
import { readFileSync, writeFileSync } from "node:fs";
// @ts-expect-error it comes without types
import svg2ttf from "svg2ttf";
import SvgPath from "svgpath";
import { compress } from "woff2-encoder";
import { UI_iconNames } from "../../src/app-core/ui/icon-names.ts";

const unitsPerEm = 960;
const descent = 120;
const firstCodePoint = 0xe000;

/** Which drawings stand for a name, or for all numbered names that begin with it. */
function readArtwork(): Map<string, string[]> {
  const lines = readFileSync(new URL("artwork.txt", import.meta.url), "utf8").split("\n");
  const entries = lines.filter((line) => line && !line.startsWith("#")).map((line) => line.split(" "));
  return new Map(entries.map(([name = "", ...drawings]) => [name, drawings]));
}

const artwork = readArtwork();
const names = [...new Set(UI_iconNames)];
const withoutNumbers = (name: string) => name.replace(/(-\d+)+$/, "");

function drawingOf(name: string): string {
  const stem = withoutNumbers(name);
  const drawings = artwork.get(name) ?? artwork.get(stem) ?? [stem];
  const siblings = names.filter((other) => withoutNumbers(other) === stem && !artwork.has(other));
  return drawings[Math.max(0, siblings.indexOf(name)) % drawings.length]!;
}

/** The drawings are 24 wide and high with y growing downwards; a font's y grows upwards from the baseline. */
function outline(drawing: string): string {
  const file = new URL(`../../node_modules/@mdi/svg/svg/${drawing}.svg`, import.meta.url);
  const path = / d="([^"]+)"/.exec(readFileSync(file, "utf8"))![1]!;
  const scale = unitsPerEm / 24;
  return SvgPath(path)
    .scale(scale, -scale)
    .translate(0, unitsPerEm - descent)
    .abs()
    .round(0)
    .toString();
}

const glyphs = names.map((name, index) => {
  const codePoint = (firstCodePoint + index).toString(16);
  return { name, codePoint, path: outline(drawingOf(name)) };
});

const svgFont = `<svg xmlns="http://www.w3.org/2000/svg"><defs><font id="icons" horiz-adv-x="${unitsPerEm}">
<font-face font-family="icons" units-per-em="${unitsPerEm}" ascent="${unitsPerEm - descent}" descent="-${descent}"/>
${glyphs.map(({ codePoint, path }) => `<glyph unicode="&#x${codePoint};" d="${path}"/>`).join("\n")}
</font></defs></svg>`;
const ttf = svg2ttf(svgFont, { ts: 0 }).buffer;
writeFileSync("public/res/icons.woff2", await compress(ttf));

const rules = glyphs.map(({ name, codePoint }) => `.icon-${name}::before{--glyph:"\\${codePoint}"}`);
writeFileSync("src/css/icon-glyphs.css", `${rules.join("\n")}\n`);
