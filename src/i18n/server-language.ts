import { notBuilt } from "../shell/not-built.ts";

/** The language data that comes with a sync: the customer's own words and texts. */
export type ServerLanguage = {
  /** A customer's text and what to show instead. */
  dynamic?: Record<string, string> | null;
  /** A message key and the text to show instead, in every language. */
  staticOverrides?: Record<string, string> | null;
};

/** Keeps what the server sent, in the data store and on the device. Never rejects. */
export async function I18N_syncLanguage(language?: ServerLanguage | null): Promise<void> {
  notBuilt("I18N_syncLanguage")(language);
}

/** Puts what earlier syncs stored in force; a step of the start-up, after the databases are open. */
export async function I18N_restoreLanguage(): Promise<void> {
  notBuilt("I18N_restoreLanguage")();
}
