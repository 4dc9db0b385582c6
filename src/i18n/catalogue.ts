import { I18N_languageKey, type LanguageKey } from "./languages.ts";
import type { AreaTexts } from "./messages/area/en-gb.ts";
import type { ModuleTexts } from "./messages/module/en-gb.ts";

/** Every text of one language. English comes with the app's first script, the others when somebody reads them. */
export type Catalogue = {
  area: AreaTexts;
  module: ModuleTexts;
  /** Translations of the texts that stand beside the code which shows them, by their English text. */
  inline: Readonly<Record<string, string>>;
};

const files: { [Key in Exclude<LanguageKey, "enGB">]: () => Promise<Catalogue> } = {
  deDE: async () => (await import("./catalogues/de-de.ts")).deDE,
  elGR: async () => (await import("./catalogues/el-gr.ts")).elGR,
  esES: async () => (await import("./catalogues/es-es.ts")).esES,
  frFR: async () => (await import("./catalogues/fr-fr.ts")).frFR,
  itIT: async () => (await import("./catalogues/it-it.ts")).itIT,
  ptBR: async () => (await import("./catalogues/pt-br.ts")).ptBR,
  ptPT: async () => (await import("./catalogues/pt-pt.ts")).ptPT,
  ruRU: async () => (await import("./catalogues/ru-ru.ts")).ruRU,
  srSP: async () => (await import("./catalogues/sr-sp.ts")).srSP,
  uk: async () => (await import("./catalogues/uk.ts")).uk,
  zhCN: async () => (await import("./catalogues/zh-cn.ts")).zhCN,
};

const loaded = new Map<LanguageKey, Catalogue>();

/** Loads the texts of a language, unless they are here already. */
export async function I18N_loadLanguage(language: unknown): Promise<void> {
  const key = I18N_languageKey(language);
  if (key !== "enGB" && !loaded.has(key)) loaded.set(key, await files[key]());
}

/** None for English, and for a language that is not loaded: both show in English. */
export function I18N_catalogue(language: unknown): Catalogue | undefined {
  return loaded.get(I18N_languageKey(language));
}
