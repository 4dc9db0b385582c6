/*
 * Holds no Chinese area texts, so AreaMessageTable gets null for zhCN in each row.
 */
import type { AreaTexts } from "./en-gb.ts";

export const areaZhCN: AreaTexts = {};
