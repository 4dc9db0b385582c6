/*
 * Draws the pictures of the coffee demo as SVG text from a few shared shapes. poured works out one
 * frame of a filling cup from a share, while coffeePictures holds fixed drawings under the keys
 * that other modules pass to pictureId.
 */
import { box, dark, dot, floor, line, scene, shape, sky, steel, wall } from "../building/drawing.ts";

/** Coffee running into a cup, from empty (0) to full (1). */
export function poured(share: number): string {
  // Runs from y 186, the bottom of the coffee, up to 142, which is still below the rim at 126;
  // half full gives 164.
  const level = 186 - 44 * share;
  const spout = box(120, 20, 80, 44, dark, 6) + box(150, 64, 20, 14, dark, 2);
  // Starts at 78, where the spout ends, and stops at the surface; a full cup has no stream.
  const stream = share < 1 ? box(157, 78, 6, level - 78, "#5b3a22") : "";
  const cup = shape("M112 126h96l-12 66h-72z", "#f6f8f9") + line("M206 138q30 0 24 22t-32 16", "#f6f8f9", 8);
  // The cup widens upwards, so the surface does too: half its width goes from 34 when empty to 42
  // when full, with 38 in the middle.
  const half = 34 + ((186 - level) / 44) * 8;
  // At share 0 the top edge falls on the bottom edge, from 126 to 194 at y 186, and the shape has
  // no height.
  const coffee = shape(`M${160 - half} ${level}h${2 * half}L194 186h-68z`, "#5b3a22");
  return scene(wall, "#8a5f3c", 196, spout + cup + coffee + stream);
}

export const coffeePictures = {
  espresso: scene(
    wall,
    "#8a5f3c",
    184,
    `${box(62, 74, 196, 108, "#b9c4cb", 12)}${box(62, 74, 196, 30, dark, 10)}${box(100, 112, 34, 16, dark, 3)}
    ${box(186, 112, 34, 16, dark, 3)}${box(106, 150, 24, 24, "#f6f8f9", 4)}${box(192, 150, 24, 24, "#f6f8f9", 4)}${dot(160, 90, 7, "#edae49")}`,
  ),
  bean: scene(
    wall,
    "#8a5f3c",
    190,
    `${box(104, 66, 112, 124, dark, 12)}${shape("M120 66l10-34h60l10 34z", "#a9744b")}${box(118, 82, 84, 40, "#56a8cf", 4)}
    ${box(134, 136, 52, 46, "#14202a", 4)}${box(150, 156, 20, 22, "#f6f8f9", 3)}`,
  ),
  grinder: scene(
    wall,
    "#8a5f3c",
    190,
    `${shape("M112 46h96l-18 56h-60z", "#d9b48f")}${box(130, 102, 60, 74, "#b9c4cb", 6)}${box(116, 176, 88, 14, dark, 3)}
    ${box(142, 136, 36, 8, dark, 2)}${dot(160, 118, 7, "#d1495b")}`,
  ),
  filter: scene(
    wall,
    floor,
    190,
    `${box(110, 50, 34, 128, "#2d6da3", 14)}${box(176, 50, 34, 128, "#56a8cf", 14)}${line("M40 44h240", steel, 10)}
    ${line("M127 44v10M193 44v10", steel, 10)}`,
  ),
  shop: scene(
    sky,
    floor,
    184,
    `${box(50, 70, 220, 118, "#f4f1ea")}${shape("M44 92l12-34h208l12 34z", "#2f7d6b")}${box(70, 112, 90, 54, "#56a8cf", 3)}
    ${box(188, 108, 50, 80, "#8a5f3c", 3)}${dot(228, 150, 4, "#edae49")}`,
  ),
  logo: `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 240 240" width="480" height="480">
${box(44, 92, 124, 96, "#7a4322", 22)}${line("M168 112q40 0 40 26t-40 26", "#7a4322", 14)}${box(28, 202, 156, 12, "#2f7d6b", 6)}
${line("M78 72q-14-18 0-34M112 72q-14-18 0-34M146 72q-14-18 0-34", "#2f7d6b", 10)}</svg>`,
};
