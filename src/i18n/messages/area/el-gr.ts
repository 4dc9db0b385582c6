/*
 * Holds the Greek area texts, typed like the English ones.
 */
import type { AreaTexts } from "./en-gb.ts";

export const areaElGR: AreaTexts = {};
