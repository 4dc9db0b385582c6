/*
 * Checks how dates are worded, first through dayjs itself and then through the I18N functions,
 * which turn to the platform's formats for languages that dayjs was not given. Most cases are told
 * from Tuesday, 17 March 2026. The dayjs locale and the clock are shared by the tests, so both are
 * put back after each one.
 */
import { afterEach, expect, test, vi } from "vitest";
import { acme, ann, setSignIn } from "../../test/signed-in-device.ts";
import { lastWeekday } from "./calendar-wording.ts";
import { I18N_loadLanguage } from "./catalogue.ts";
import {
  dayjs,
  daysFromToday,
  I18N_calendarText,
  I18N_formatDate,
  I18N_setDateLocale,
  I18N_timeAgo,
} from "./dates.ts";

afterEach(() => {
  I18N_setDateLocale("en-GB");
  vi.useRealTimers();
});

// These cases call dayjs directly, so Italian reads as English here. "constructor" is a property
// that every plain object inherits; it must not pass for a language code.
test.each([
  // language, a week in the wording of its dates
  ["en-GB", "Yesterday at 13:05", "Last Friday at 13:05", "02/03/2026", "2 hours ago"],
  ["de-DE", "Gestern um 13:05 Uhr", "Letzten Freitag um 13:05 Uhr", "02.03.2026", "vor 2 Stunden"],
  ["es-ES", "Ayer a las 13:05", "El viernes pasado a las 13:05", "02/03/2026", "hace 2 horas"],
  ["fr-FR", "Hier à 13:05", "vendredi dernier à 13:05", "02/03/2026", "il y a 2 heures"],
  ["pt-BR", "Ontem às 13:05", "Última sexta-feira às 13:05", "02/03/2026", "há 2 horas"],
  ["pt-PT", "Ontem às 13:05", "Última sexta-feira às 13:05", "02/03/2026", "há 2 horas"],
  ["it-IT", "Yesterday at 13:05", "Last Friday at 13:05", "02/03/2026", "2 hours ago"],
  ["en-US", "Yesterday at 13:05", "Last Friday at 13:05", "02/03/2026", "2 hours ago"],
  ["constructor", "Yesterday at 13:05", "Last Friday at 13:05", "02/03/2026", "2 hours ago"],
])("dates follow the language %s", (language, yesterday, lastWeek, longAgo, ago) => {
  I18N_setDateLocale(language);
  const now = "2026-03-17T15:05";
  // One day back is "yesterday", four days back is "last week", and 15 days back is too far for
  // either and shows as a plain date.
  const told = ["2026-03-16T13:05", "2026-03-13T13:05", "2026-03-02T13:05"].map((day) =>
    dayjs(day).calendar(now),
  );
  expect(told).toEqual([yesterday, lastWeek, longAgo]);
  expect(dayjs("2026-03-17T13:05").from(now)).toBe(ago);
});

test("the wording agrees with the hour and the weekday", () => {
  // Setting the locale on one date returns a copy and leaves the shared locale alone.
  const told = (day: string, locale: string) => dayjs(day).locale(locale).calendar("2026-03-17T15:05");
  expect(told("2026-03-17T01:05", "es")).toBe("Hoy a la 1:05");
  // A Sunday, so the masculine "Último"; the Friday below takes "Última".
  expect(told("2026-03-15T13:05", "pt")).toBe("Último domingo às 13:05");
  expect(lastWeekday(dayjs("2026-03-13").locale("pt"))).toBe("Última sexta-feira");
  expect(lastWeekday(dayjs("2026-03-13").locale("fr"))).toBe("vendredi dernier");
});

test("where the clocks change at midnight tomorrow is still tomorrow", () => {
  // The zone has to be set before the dates are made, since they are read as local time.
  vi.stubEnv("TZ", "America/Santiago");
  const changed = new Date("2026-09-06T09:00"); // a day that begins at one o'clock
  // From one o'clock on the 6th to midnight on the 7th is 23 hours, or 0.96 of a day. Cut off,
  // that would be 0; rounded, it is 1.
  const days = ["2026-09-05", "2026-09-06", "2026-09-07"].map((day) =>
    daysFromToday(`${day}T11:00`, changed),
  );
  // Comes before the expectation, so that a failure does not leave the zone changed for later
  // tests.
  vi.unstubAllEnvs();
  expect(days).toEqual([-1, 0, 1]);
});

test("day and month stand in the order of the language", () => {
  // A function, so that the date is formatted again after the locale has changed.
  const text = () => I18N_formatDate("2026-03-02T13:05", "MMMM DD, YYYY", "LL");
  expect(text()).toBe("March 02, 2026");
  I18N_setDateLocale("de-DE");
  expect(text()).toBe("2. März 2026");
});

test.each([
  // language, how it tells of 8 days, 4 days, a day and a few seconds ago, and how it writes a date
  [
    "en-GB",
    ["09/03/2026 8 days ago", "Last Friday at 13:05 4 days ago", "Yesterday at 13:05 a day ago"],
    "Today at 13:05 a few seconds ago",
    "Tuesday, 17 Mar",
  ],
  [
    "it-IT",
    ["09/03/2026 8 giorni fa", "Ven 13 mar, 13:05 4 giorni fa", "Ieri, 13:05 1 giorno fa"],
    "Oggi, 13:05 pochi secondi fa",
    "martedì, 17/03/2026",
  ],
] as const)("dates read like the rest of the page in %s", async (language, earlier, now, date) => {
  // Fakes the date alone, so real timers keep running while the language loads. The clock stands
  // ten seconds past 13:05, which makes the last date younger than a minute, the smallest unit of
  // I18N_timeAgo.
  vi.useFakeTimers({ now: new Date("2026-03-17T13:05:10"), toFake: ["Date"] });
  // The user's language and the dayjs locale are set separately, and the choice between dayjs and
  // the platform's formats depends on both.
  setSignIn({ status: "complete" }, { accessToken: "token", customer: acme, user: { ...ann, language } });
  I18N_setDateLocale(language);
  await I18N_loadLanguage(language);
  const told = [9, 13, 16, 17].map((day) => new Date(2026, 2, day, 13, 5));
  expect(told.map((day) => `${I18N_calendarText(day)} ${I18N_timeAgo(day)}`)).toEqual([...earlier, now]);
  expect(I18N_formatDate(new Date(), "dddd, DD MMM", "dddd, L")).toBe(date);
  // An invalid date must go to dayjs in every language, because the platform's formatter throws on
  // one.
  expect(I18N_calendarText("soon")).toBe("Invalid Date");
});
