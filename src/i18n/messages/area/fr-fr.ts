/*
 * Holds the French area texts, typed like the English ones.
 */
import type { AreaTexts } from "./en-gb.ts";

export const areaFrFR: AreaTexts = {};
