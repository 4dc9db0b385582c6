/** In milliseconds. */
export const Util_second = 1000;
export const Util_minute = 60 * Util_second;
export const Util_hour = 60 * Util_minute;
export const Util_day = 24 * Util_hour;

export const Util_maxSafeInteger = Number.MAX_SAFE_INTEGER;

/** A timer set for longer fires at once. */
export const Util_longestTimer = 2 ** 31 - 1;
