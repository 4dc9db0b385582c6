import type { ReactNode } from "react";

/** A text of several lines as it shows on a screen. Blank lines stay. */
export function UI_splitLines(text: string): ReactNode[] {
  return text
    .split(/(\r\n|\r|\n)/)
    .map((piece, at) => {
      const isBreak = at % 2 === 1;
      // biome-ignore lint/suspicious/noArrayIndexKey: a piece has nothing but its place
      return isBreak ? <br key={at} /> : piece.trim();
    })
    .filter((piece) => piece !== "");
}
