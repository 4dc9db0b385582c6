/*
 * Holds no module texts, so ModuleMessageTable gets null for uk in each row.
 */
import type { ModuleTexts } from "./en-gb.ts";

export const moduleUk: ModuleTexts = {};
