import type { Dot } from "./ink-stroke.ts";

/** Who only touches a pad, or scrolls over it, leaves less. */
const leastSignatureWidth = 40;
/** Fingers that only touch a pad may roll, but not as far. */
const leastLetterWidth = 10;

/** Whether what was drawn, stroke by stroke, can be taken for a signature. */
export const isSignature = (strokes: readonly Dot[][]): boolean =>
  extent(strokes.flat(), "x") >= leastSignatureWidth;

/**
 * Whether it may be a small one, such as a cross or a letter: some stroke leads aside. Touches leave dots, and scrolls
 * upright lines.
 */
export const isLetter = (strokes: readonly Dot[][]): boolean =>
  strokes.some((dots) => {
    const width = extent(dots, "x");
    return width >= leastLetterWidth && width > extent(dots, "y") / 3;
  });

function extent(dots: readonly Dot[], axis: "x" | "y"): number {
  let [least, most] = [Infinity, -Infinity];
  for (const { [axis]: place } of dots) {
    least = Math.min(least, place);
    most = Math.max(most, place);
  }
  return most - least;
}
