/*
 * Runs the sync and the restore of the customer's words against the real browser databases. The
 * tests build on each other and must keep their order: the second expects "Shop" from the first,
 * and the third expects the "Nope" that the second stored. A restart is imitated by emptying the
 * store in memory and reading the databases again.
 */
import { beforeAll, expect, test, vi } from "vitest";
import { DS_setData } from "../base/store/data-store.ts";
import { DS_getData } from "../base/store/get-data.ts";
import { IDB_open } from "../storage/legacy-db/open.ts";
import { IDB_languageOverridesReadAll } from "../storage/legacy-db/repositories.ts";
import { DB_open } from "../storage/main-db/main-db.ts";
import { I18N_restoreLanguage, I18N_syncLanguage } from "./server-language.ts";
import { I18N_slug, I18N_translate } from "./translate.ts";

beforeAll(async () => {
  DB_open();
  await IDB_open();
});

/**
 * Clears the words in memory but not in the databases. The check in between proves that what shows
 * afterwards was read from storage.
 */
const restart = async () => {
  DS_setData("CleanseDataCleared", () => ({ slugs: {}, languageOverrides: {} }));
  expect(I18N_slug("Store")).toBe("Store");
  await I18N_restoreLanguage();
};

test("the customer's words show at once, in every language, and after a restart", async () => {
  const shown = () => [I18N_slug("Store"), I18N_slug("store"), I18N_translate("common.ok")];
  // Not awaited yet: the words must show as soon as the call returns, before the writes are done.
  const merged = I18N_syncLanguage({ dynamic: { Store: "Shop" }, staticOverrides: { "common.ok": "Fine" } });
  expect(shown()).toEqual(["Shop", "store", "Fine"]);
  await merged;
  // The overrides apply in German too, because they are looked up before the person's language.
  DS_setData("LanguageUpdated", () => ({ user: { language: "de-DE" } as never }));
  expect(shown()).toEqual(["Shop", "store", "Fine"]);
  await restart();
  expect(shown()).toEqual(["Shop", "store", "Fine"]);
});

// "common.ok" goes from "Fine" to "Good", while "Store" survives a sync that names only "Unit".
test("later data adds to earlier data, and replaces what it names again", async () => {
  await I18N_syncLanguage({ staticOverrides: { "common.ok": "Good", "common.no": "Nope" } });
  await I18N_syncLanguage({ dynamic: { Unit: "Machine" } });
  await restart();
  expect(DS_getData()).toMatchObject({
    slugs: { Store: "Shop", Unit: "Machine" },
    languageOverrides: { "common.ok": "Good", "common.no": "Nope" },
  });
});

test("nothing sent changes nothing; a failed write is reported and leaves the words in force", async () => {
  const [storeSlugs, storeOverrides, report] = [vi.fn(), vi.fn(), vi.fn()];
  // The copy keeps the reference to the slugs object, which the identity check below needs.
  const before = { ...DS_getData() };
  for (const nothing of [undefined, null, {}, { dynamic: {}, staticOverrides: {} }, { dynamic: null }]) {
    await I18N_syncLanguage(nothing, { storeSlugs, storeOverrides, report });
  }
  // The same object, not just an equal one: a sync that went on would have put a new one in the
  // store.
  expect(DS_getData().slugs).toBe(before.slugs);
  expect(storeSlugs).not.toHaveBeenCalled();

  const full = new Error("full");
  // Only the write of the slugs fails; the mock for the overrides returns undefined, which
  // Promise.all accepts.
  storeSlugs.mockRejectedValue(full);
  await I18N_syncLanguage(
    { dynamic: { Team: "Crew" }, staticOverrides: { "common.no": "Never" } },
    { storeSlugs, storeOverrides, report },
  );
  expect(report).toHaveBeenCalledExactlyOnceWith(full, {});
  expect(I18N_slug("Team")).toBe("Crew");
  // The overrides went to a mock, so the database still has the text of the second test.
  expect(await IDB_languageOverridesReadAll()).toMatchObject({ "common.no": "Nope" });
});
