/*
 * Checks which text is picked: first for a given language, then for the one that follows from the
 * user and the build.
 */
import { afterEach, expect, test } from "vitest";
import { DS_setData } from "../base/store/data-store.ts";
import { I18N_pick, I18N_pickCurrent } from "./inline-texts.ts";

// A text that is in no catalogue: other tests may have loaded some.
const texts = { enGB: "Stow", deDE: "Verstauen", ptBR: null, frFR: "" };

test.each([
  ["de-DE", "Verstauen"],
  ["pt-BR", "Stow"],
  ["fr-FR", "Stow"],
  ["it-IT", "Stow"],
  ["en-US", "Stow"],
  [undefined, "Stow"],
])("the text for %s is %s", (language, text) => {
  expect(I18N_pick(language, texts)).toBe(text);
});

/**
 * Kept because the cases below overwrite the global setting.
 */
const build = ENV.defaultLanguage;
afterEach(() => {
  ENV.defaultLanguage = build;
  DS_setData("LoggedOut", () => ({ user: null }));
});

// A null language means nobody is signed in. An empty one counts as unset too, for the person and
// for the build; with neither set, English is shown.
test.each([
  // the person's language, the build's, text
  [null, "de-DE", "Verstauen"],
  ["", "de-DE", "Verstauen"],
  ["en-GB", "de-DE", "Stow"],
  ["de-DE", "en-GB", "Verstauen"],
  [null, "", "Stow"],
])("a person with %j in a build for %j reads %s", (language, defaultLanguage, text) => {
  ENV.defaultLanguage = defaultLanguage;
  DS_setData("UserFetched", () => ({ user: language === null ? null : ({ language } as never) }));
  expect(I18N_pickCurrent(texts)).toBe(text);
});
