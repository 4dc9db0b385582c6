/*
 * Checks that capitals follow the language of the user in the data store: Greek loses its accents
 * and German ß becomes SS. The user is cleared after each case.
 */
import { afterEach, expect, test } from "vitest";
import { DS_setData } from "../base/store/data-store.ts";
import { I18N_inCapitals } from "./capitals.ts";

afterEach(() => DS_setData("LoggedOut", () => ({ user: null })));

test.each([
  // language, text, in capitals
  ["el-GR", "Ρυθμίσεις", "ΡΥΘΜΙΣΕΙΣ"],
  ["de-DE", "Maßnahme für Köln", "MASSNAHME FÜR KÖLN"],
  ["not_a_language", "Settings", "SETTINGS"],
])("capitals follow the language %s", (language, text, capitals) => {
  // toLocaleUpperCase throws a RangeError for a malformed tag such as "not_a_language", so this
  // case needs the fallback to English.
  DS_setData("UserFetched", () => ({ user: { language } as never }));
  expect(I18N_inCapitals(text)).toBe(capitals);
});
