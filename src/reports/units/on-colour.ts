import type { CSSProperties } from "react";
import { isLightColour } from "../../app-core/ui/hex-colour.ts";

/** The colour as a ground, with a text that can be read on it. */
export const onColour = (colour: string): CSSProperties => ({
  background: colour,
  color: isLightColour(colour) ? "var(--darkGrey)" : "var(--white)",
});
