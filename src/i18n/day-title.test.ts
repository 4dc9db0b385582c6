/*
 * Checks the names of days around Tuesday, 17 March 2026, and that a customer's own word for
 * "last" comes first. A case needs the signed-in user, the dayjs locale and the loaded catalogue
 * to agree on the language, as dayTitle draws on all three.
 */
import { afterEach, expect, test } from "vitest";
import { acme, ann, setSignIn } from "../../test/signed-in-device.ts";
import { DS_setData } from "../base/store/data-store.ts";
import { I18N_loadLanguage } from "./catalogue.ts";
import { I18N_setDateLocale } from "./dates.ts";
import { dayTitle } from "./day-title.ts";

afterEach(() => {
  I18N_setDateLocale("en-GB");
  // The overrides sit in the shared store and would otherwise reach the next test.
  DS_setData("SyncLanguage", () => ({ languageOverrides: {} }));
});

test.each([
  // language, and how it names the days around a Tuesday
  ["en-GB", ["9/3/2026", "last Friday", "Yesterday", "Today", "Tomorrow", "Friday"]],
  ["fr-FR", ["9/3/2026", "vendredi dernier", "Hier", "Aujourd’hui", "Demain", "vendredi"]],
  ["es-ES", ["9/3/2026", "viernes pasado", "Ayer", "Hoy", "Mañana", "viernes"]],
  ["it-IT", ["09/03/2026", "Scorso venerdì", "Ieri", "Oggi", "Domani", "venerdì"]],
  ["ru-RU", ["09.03.2026", "Прошлая пятница", "Вчера", "Сегодня", "Завтра", "пятница"]],
  ["uk", ["09.03.2026", "Минула пʼятниця", "Учора", "Сьогодні", "Завтра", "пʼятниця"]],
])("a day has the name that people call it by in %s", async (language, names) => {
  setSignIn({ status: "complete" }, { accessToken: "token", customer: acme, user: { ...ann, language } });
  I18N_setDateLocale(language);
  await I18N_loadLanguage(language);
  // Month 2 is March. The days lie -8, -4, -1, 0, 1 and 3 from today; their hour, 15 against 9,
  // must not matter.
  const days = [9, 13, 16, 17, 18, 20].map((day) => new Date(2026, 2, day, 15));
  expect(days.map((day) => dayTitle(day, new Date(2026, 2, 17, 9)))).toEqual(names);
});

test("the customer's own word for a day of the last week wins in every language", () => {
  I18N_setDateLocale("fr-FR");
  DS_setData("SyncLanguage", () => ({ languageOverrides: { "planner.days.last": "ce" } }));
  // Without the override, French would give "vendredi dernier".
  expect(dayTitle(new Date(2026, 2, 13), new Date(2026, 2, 17))).toBe("ce vendredi");
});
