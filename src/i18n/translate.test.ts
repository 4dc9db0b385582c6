/*
 * Pins how a text is chosen and how its placeholders are filled. Texts are looked up in the order
 * server override, person's language, English, and an unknown key comes back as itself. Most tests
 * pass their own app data and a mocked report, so that neither the live store nor the crash report
 * takes part. Several use "constructor", a name that plain objects inherit, to prove that only own
 * properties count.
 */
import { expect, test, vi } from "vitest";
import { DS_initialData } from "../base/store/app-data.ts";
import type { LanguageCode } from "./languages.ts";
import { splitAtNames } from "./placeholders.ts";
import {
  I18N_areaKey,
  I18N_slug,
  I18N_slugRecords,
  I18N_translate,
  I18N_translateNamed,
  I18N_translateNamedParts,
} from "./translate.ts";

/**
 * Builds app data from the initial state. Without a language there is no user at all, which is a
 * different case from a user whose language is empty.
 */
const data = (changes: { language?: string; overrides?: object; slugs?: object } = {}) => ({
  ...DS_initialData(),
  user: changes.language === undefined ? null : ({ language: changes.language as LanguageCode } as never),
  languageOverrides: { ...changes.overrides } as Record<string, string>,
  slugs: { ...changes.slugs } as Record<string, string>,
});

// A missing argument leaves its "{%}" and a surplus one is dropped. "$&" stays literal because
// fillInOrder replaces through a function. In the last row the first argument is itself "{%}", so
// the 2 lands in it and the second placeholder remains.
test.each([
  // arguments, text
  [[1, 10], "Please enter a number between 1 and 10"],
  [[1], "Please enter a number between 1 and {%}"],
  [[1, 10, 100], "Please enter a number between 1 and 10"],
  [["$&", "$1"], "Please enter a number between $& and $1"],
  [["{%}", 2], "Please enter a number between 2 and {%}"],
])("the arguments %j fill the placeholders in order", (args, text) => {
  expect(I18N_translate("activity.form.numMinMax", args)).toBe(text);
});

test("an unknown key is shown as it is, and reported each time", () => {
  const report = vi.fn();
  // "x.y" comes twice to show that repeated reports are not held back.
  for (const key of ["x.y", "constructor", "x.y"]) {
    expect(I18N_translate(I18N_areaKey(key), [], data(), { report })).toBe(key);
  }
  expect(report.mock.calls.map(([message, { extra }]) => [message, extra.path])).toEqual([
    ["Could not find translation for path", "x.y"],
    ["Could not find translation for path", "constructor"],
    ["Could not find translation for path", "x.y"],
  ]);
  // @ts-expect-error: a key written in the code must exist
  I18N_translate("sett.about.release", [], data(), { report });
});

// Overrides are read before the English table, so "x.y" is not reported although no message has
// that key. An empty override counts as a text; only null or undefined would fall through.
// Placeholders in an override are filled like those of a built-in text.
test("the server's text wins in every language, for known and unknown keys, even when it is empty", () => {
  const report = vi.fn();
  const overridden = data({
    language: "de-DE",
    overrides: { "common.ok": "Fine", "common.cancel": "", "x.y": "{%} new", "Todo.Time.due": "By {%:Time}" },
  });
  expect(I18N_translate("common.ok", [], overridden)).toBe("Fine");
  expect(I18N_translate("common.cancel", [], overridden)).toBe("");
  expect(I18N_translate(I18N_areaKey("x.y"), [3], overridden, { report })).toBe("3 new");
  expect(I18N_translateNamed("Todo.Time.due", { Time: "noon" }, overridden)).toBe("By noon");
  expect(report).not.toHaveBeenCalled();
});

test.each([undefined, "", "en-US", "constructor", "pt-BR"])("the language %j shows English", (language) => {
  // ENV is shared, so the value is kept and put back after the check.
  const build = ENV.defaultLanguage;
  ENV.defaultLanguage = "de-DE"; // counts for texts beside the code only
  expect(I18N_translate("common.cancel", [], data({ language }))).toBe("Cancel");
  ENV.defaultLanguage = build;
});

test("a named message comes in parts, so that a value can be a piece of a screen", () => {
  const Author = { bold: "Ada" };
  // Names stand at odd positions, so a text that starts with one begins with an empty piece. The 0
  // is kept because only null and undefined count as missing, and the object passes through
  // without becoming a string.
  const parts = I18N_translateNamedParts("Post.TimelinePhoto.commentOther", { Author, Commenter: 0 });
  expect(parts).toEqual(["", 0, " commented on ", Author, "'s image"]);
  expect(I18N_translateNamedParts("Todo.ToDoPage.todo")).toEqual(["To Do"]);
});

// Adjacent names have an empty text between them. "{%:}" is no placeholder, as a name needs at
// least one character. A name may contain "{%:", since it runs to the first closing brace. An
// opening that is not closed on its line stays ordinary text, and the search goes on after that
// line.
test.each([
  ["{%:A}{%:B}", ["", "A", "", "B", ""]],
  ["a {%:} b}", ["a {%:} b}"]],
  ["{%:{%:A}", ["", "{%:A", ""]],
  ["{%:a {%:b\n{%:C} {%:d", ["{%:a {%:b\n", "C", " {%:d"]],
])("%j is cut at its names", (text, pieces) => {
  expect(splitAtNames(text)).toEqual(pieces);
});

// The empty string for Number is a value and fills its place, which is why the result starts with
// the slash. Gone is null and "constructor" is merely inherited, so both placeholders stay
// readable in the text.
test("a placeholder without a value stays, and is reported by its name", () => {
  const report = vi.fn();
  const overridden = data({ overrides: { "Post.common.steps": "{%:Number}/{%:constructor}/{%:Gone}" } });
  const text = I18N_translateNamed("Post.common.steps", { Number: "", Gone: null }, overridden, { report });
  expect(text).toBe("/{%:constructor}/{%:Gone}");
  expect(report.mock.calls).toEqual([
    ["i18n: missing substitution", { tags: { key: "constructor" } }],
    ["i18n: missing substitution", { tags: { key: "Gone" } }],
  ]);
});

test("the customer's renamings replace whole texts only", () => {
  // An empty renaming blanks the text, while a null one leaves it alone. Case and trailing spaces
  // count in the match, and a null text comes back as null.
  const renamed = data({ slugs: { Store: "Shop", Nothing: "", Null: null } });
  const texts = ["Store", "store", "Store ", "Nothing", "Null", "constructor", null];
  expect(texts.map((text) => I18N_slug(text, renamed))).toEqual([
    "Shop",
    "store",
    "Store ",
    "",
    "Null",
    "constructor",
    null,
  ]);
  // Called without data, so the renamings come from the live store.
  const units = [{ id: 1, name: "constructor" }];
  expect(I18N_slugRecords(units)).toEqual(units);
  // Each record is copied, so renaming does not alter the caller's rows.
  expect(I18N_slugRecords(units)[0]).not.toBe(units[0]);
});
