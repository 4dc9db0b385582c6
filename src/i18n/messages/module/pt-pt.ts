/*
 * Holds no module texts, so ModuleMessageTable gets null for ptPT in each row.
 */
import type { ModuleTexts } from "./en-gb.ts";

export const modulePtPT: ModuleTexts = {};
