/*
 * Checks how dateText words a date in several locales, and that unreadable text comes back
 * unchanged.
 */
import { expect, test, vi } from "vitest";
import { dateText } from "./date-text.ts";

test.each([
  ["en-US", "2026-05-01", "Fri, May 1, 2026"],
  ["en-US", "2026-05-01T14:05", "Fri, May 1, 2026, 2:05 PM"],
  ["de-DE", "2026-05-01T14:05", "Fr., 1. Mai 2026, 14:05"],
  ["sr-SP", "2026-05-01", "pet, 1. maj 2026."],
  ["en-GB", "soon", "soon"],
])("in %s %s reads %s, in every time zone", (locale, value, text) => {
  // These zones are 24 hours apart; midnight UTC on 1 May is still 30 April in Honolulu.
  for (const zone of ["Pacific/Honolulu", "Pacific/Kiritimati"]) {
    vi.stubEnv("TZ", zone);
    expect(dateText(locale, value)).toBe(text);
  }
  vi.unstubAllEnvs();
});
