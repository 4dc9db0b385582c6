/*
 * Joins the texts of twelve languages into one row per message, once for area and once for module
 * messages. The function table takes the keys from the English record and calls the given entry
 * function for each while this module loads. A key that only a translation has is therefore never
 * read. A text that a translation lacks becomes null, whereas an empty string stays empty, since
 * ?? replaces null and undefined only.
 */
import type { LanguageKey } from "../languages.ts";
import { areaDeDE } from "./area/de-de.ts";
import { areaElGR } from "./area/el-gr.ts";
import { type AreaMessageKey, areaEnGB } from "./area/en-gb.ts";
import { areaEsES } from "./area/es-es.ts";
import { areaFrFR } from "./area/fr-fr.ts";
import { areaItIT } from "./area/it-it.ts";
import { areaPtBR } from "./area/pt-br.ts";
import { areaPtPT } from "./area/pt-pt.ts";
import { areaRuRU } from "./area/ru-ru.ts";
import { areaSrSP } from "./area/sr-sp.ts";
import { areaUk } from "./area/uk.ts";
import { areaZhCN } from "./area/zh-cn.ts";
import { moduleDeDE } from "./module/de-de.ts";
import { moduleElGR } from "./module/el-gr.ts";
import { type ModuleMessageKey, moduleEnGB } from "./module/en-gb.ts";
import { moduleEsES } from "./module/es-es.ts";
import { moduleFrFR } from "./module/fr-fr.ts";
import { moduleItIT } from "./module/it-it.ts";
import { modulePtBR } from "./module/pt-br.ts";
import { modulePtPT } from "./module/pt-pt.ts";
import { moduleRuRU } from "./module/ru-ru.ts";
import { moduleSrSP } from "./module/sr-sp.ts";
import { moduleUk } from "./module/uk.ts";
import { moduleZhCN } from "./module/zh-cn.ts";

/** One message in each language. What is null shows in English. The notes for translators stay out of the app. */
export type MessageEntry = Record<LanguageKey, string | null>;

/** Texts whose "{%}" are filled in order. */
export const AreaMessageTable = table<AreaMessageKey>(areaEnGB, (key) => ({
  enGB: areaEnGB[key],
  deDE: areaDeDE[key] ?? null,
  ptBR: areaPtBR[key] ?? null,
  ptPT: areaPtPT[key] ?? null,
  frFR: areaFrFR[key] ?? null,
  esES: areaEsES[key] ?? null,
  itIT: areaItIT[key] ?? null,
  zhCN: areaZhCN[key] ?? null,
  ruRU: areaRuRU[key] ?? null,
  srSP: areaSrSP[key] ?? null,
  elGR: areaElGR[key] ?? null,
  uk: areaUk[key] ?? null,
}));

/** Texts whose "{%:Name}" are filled by name. */
export const ModuleMessageTable = table<ModuleMessageKey>(moduleEnGB, (key) => ({
  enGB: moduleEnGB[key],
  deDE: moduleDeDE[key] ?? null,
  ptBR: modulePtBR[key] ?? null,
  ptPT: modulePtPT[key] ?? null,
  frFR: moduleFrFR[key] ?? null,
  esES: moduleEsES[key] ?? null,
  itIT: moduleItIT[key] ?? null,
  zhCN: moduleZhCN[key] ?? null,
  ruRU: moduleRuRU[key] ?? null,
  srSP: moduleSrSP[key] ?? null,
  elGR: moduleElGR[key] ?? null,
  uk: moduleUk[key] ?? null,
}));

/**
 * Builds the rows in the order of the English keys. It can stand below the two tables that call it
 * because a function declaration is hoisted; as a const arrow function it would not be initialised
 * yet when they are built.
 */
function table<Key extends string>(
  english: Record<Key, string>,
  entry: (key: Key) => MessageEntry,
): Readonly<Record<Key, MessageEntry>> {
  // Object.keys is typed as string[], so the cast restores the key type that entry needs.
  const keys = Object.keys(english) as Key[];
  // Readonly in the return type binds the compiler only: the object is not frozen at run time.
  return Object.fromEntries(keys.map((key) => [key, entry(key)])) as Record<Key, MessageEntry>;
}
