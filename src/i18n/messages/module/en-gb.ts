/**
 * Keys of this record become the rows of ModuleMessageTable, and translate.ts falls back to its
 * texts.
 */
export const moduleEnGB: Record<string, string> = {};
