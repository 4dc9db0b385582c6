/**
 * Area texts in English, by key; the catalogue test measures translations against them.
 */
export const areaEnGB: Record<string, string> = {};
