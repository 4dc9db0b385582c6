/*
 * Holds no module texts, so ModuleMessageTable gets null for srSP in each row.
 */
import type { ModuleTexts } from "./en-gb.ts";

export const moduleSrSP: ModuleTexts = {};
