/*
 * Renders the icon names in a real browser and reads the character that the styles put in each
 * ::before. Each character is then drawn on one shared canvas and its pixels are compared with
 * those of a character taken to be absent from the font.
 */
import { expect, test } from "vitest";
import { render } from "vitest-browser-react";
import { UI_Icon } from "./icon.tsx";
import { UI_iconNames } from "./icon-names.ts";

test("every name has a glyph of its own", async () => {
  const names = [...new Set(UI_iconNames)];
  const { container } = await render(names.map((name) => <i key={name}>{UI_Icon(name)}</i>));
  const contents = [...container.querySelectorAll(".icon")].map(
    (icon) => getComputedStyle(icon, "::before").content,
  );
  const glyphs = contents.map((content) => /^"(.)" \/ ""$/u.exec(content)![1]!); // drawn, and not read out
  // A canvas does not wait for a font: without this, the pictures could come from a fallback font.
  await document.fonts.load("16px icons", glyphs[0]);

  const notInFont = picture("\uf8fe");
  expect(names.filter((_, at) => picture(glyphs[at]!) === notInFont)).toEqual([]);
  // Two names that share a character would make this set smaller.
  expect(new Set(glyphs).size).toBe(1715);
});

const canvas = new OffscreenCanvas(16, 16).getContext("2d", { willReadFrequently: true })!;

function picture(glyph: string): string {
  canvas.font = "16px icons";
  canvas.clearRect(0, 0, 16, 16);
  canvas.fillText(glyph, 0, 14);
  // Joined into one string, the 1024 bytes of 16 by 16 pixels can be compared with ===.
  return canvas.getImageData(0, 0, 16, 16).data.join();
}

test("a name without a glyph gives an empty box", async () => {
  const { container } = await render(UI_Icon("no-such-thing"));
  expect(container.innerHTML).toBe('<div class="icon icon-no-such-thing"></div>');
  expect(getComputedStyle(container.firstElementChild!, "::before").content).toBe("none");
});
