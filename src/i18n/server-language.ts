import { err } from "../base/log/crash-report.ts";
import { DS_setData } from "../base/store/data-store.ts";
import { DS_getData } from "../base/store/get-data.ts";
import {
  IDB_languageOverridesReadAll,
  IDB_languageOverridesWrite,
} from "../storage/legacy-db/repositories.ts";
import { DB_lookup } from "../storage/main-db/lookup.ts";

type Texts = Record<string, string>;

/** The language data that comes with a sync: the customer's own words and texts. */
export type ServerLanguage = {
  /** A customer's text and what to show instead. */
  dynamic?: Texts | null;
  /** A message key and the text to show instead, in every language. */
  staticOverrides?: Texts | null;
};

/**
 * Adds what the server sent to what is in force, and stores it for the next start. Never rejects: gives false
 * when it could not be stored.
 */
export async function I18N_syncLanguage(
  language?: ServerLanguage | null,
  {
    storeSlugs = (slugs: Texts) => DB_lookup("slugs").set(slugs),
    storeOverrides = IDB_languageOverridesWrite,
    report = err,
  } = {},
): Promise<boolean> {
  const renamings = language?.dynamic ?? {};
  const overrides = language?.staticOverrides ?? {};
  if (isEmpty(renamings) && isEmpty(overrides)) return true;
  try {
    DS_setData("SyncLanguage", (data) => ({
      languageOverrides: { ...data.languageOverrides, ...overrides },
      slugs: { ...data.slugs, ...renamings },
    }));
    // Both writes begin without a wait: after one the databases may be somebody else's.
    await Promise.all([storeSlugs(DS_getData().slugs), storeOverrides(overrides)]);
    return true;
  } catch (error) {
    report(error, {});
    return false;
  }
}

/** Puts in force what earlier syncs stored: a step of the start-up, after the databases are open. */
export async function I18N_restoreLanguage(): Promise<void> {
  const [slugs = {}, languageOverrides] = await Promise.all([
    DB_lookup("slugs").get(),
    IDB_languageOverridesReadAll(),
  ]);
  DS_setData("LanguageInitialized", () => ({ slugs, languageOverrides }));
}

const isEmpty = (texts: Texts) => Object.keys(texts).length === 0;
