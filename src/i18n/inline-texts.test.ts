import { afterEach, expect, test } from "vitest";
import { DS_setData } from "../base/store/data-store.ts";
import { I18N_pick, I18N_pickCurrent } from "./inline-texts.ts";

const texts = { enGB: "Save", deDE: "Speichern", ptBR: null, frFR: "" };

test.each([
  ["de-DE", "Speichern"],
  ["pt-BR", "Save"],
  ["fr-FR", "Save"],
  ["it-IT", "Save"],
  ["en-US", "Save"],
  [undefined, "Save"],
])("the text for %s is %s", (language, text) => {
  expect(I18N_pick(language, texts)).toBe(text);
});

const build = ENV.defaultLanguage;
afterEach(() => {
  ENV.defaultLanguage = build;
  DS_setData("LoggedOut", () => ({ user: null }));
});

test.each([
  // the person's language, the build's, text
  [null, "de-DE", "Speichern"],
  ["", "de-DE", "Speichern"],
  ["en-GB", "de-DE", "Save"],
  ["de-DE", "en-GB", "Speichern"],
  [null, "", "Save"],
])("a person with %j in a build for %j reads %s", (language, defaultLanguage, text) => {
  ENV.defaultLanguage = defaultLanguage;
  DS_setData("UserFetched", () => ({ user: language === null ? null : ({ language } as never) }));
  expect(I18N_pickCurrent(texts)).toBe(text);
});
