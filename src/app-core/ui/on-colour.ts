import type { CSSProperties } from "react";
import { isLightColour, Util_isHexColor, Util_shadeColor } from "./hex-colour.ts";

/** The colour as a ground, with a text that can be read on it. */
export const onColour = (colour: string): CSSProperties => ({
  background: colour,
  color: isLightColour(colour) ? "var(--darkGrey)" : "var(--white)",
});

/** The bar of a step: in a darker shade of the step's colour, where it has one. */
export const stepBarStyle = (colour: string | null | undefined): CSSProperties | undefined =>
  colour && Util_isHexColor(colour) ? onColour(Util_shadeColor(colour, -0.2)) : undefined;
