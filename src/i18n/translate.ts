import { err } from "../base/log/crash-report.ts";
import type { AppData } from "../base/store/app-data.ts";
import { DS_getData } from "../base/store/get-data.ts";
import { I18N_catalogue } from "./catalogue.ts";
import { type AreaMessageKey, areaEnGB } from "./messages/area/en-gb.ts";
import { type ModuleMessageKey, moduleEnGB } from "./messages/module/en-gb.ts";
import { fillInOrder, splitAtNames } from "./placeholders.ts";

export type { AreaMessageKey, ModuleMessageKey };

/** The text of an area message, each argument placed in the next "{%}". */
export function I18N_translate(
  key: AreaMessageKey,
  args: readonly (string | number)[] = [],
  data: AppData = DS_getData(),
  { report = err } = {},
): string {
  return fillInOrder(message("area", key, data, report), args);
}

/** Lets a key that arrives as data through to the lookup. One that the table lacks is shown as it is. */
export function I18N_areaKey(text: string): AreaMessageKey {
  return text as AreaMessageKey;
}

/**
 * The pieces of a module message in text order, each "{%:Name}" replaced by the value of that name. A value
 * may be a piece of a screen: show the list as the children of one element.
 */
export function I18N_translateNamedParts<Value>(
  key: ModuleMessageKey,
  substitutions: { readonly [name: string]: Value } = {},
  data: AppData = DS_getData(),
  { report = err } = {},
): (string | NonNullable<Value>)[] {
  const pieces = splitAtNames(message("module", key, data, report));
  return pieces.map((piece, index) => {
    const isName = index % 2 === 1;
    if (!isName) return piece;
    const value = own(substitutions, piece);
    if (value != null) return value;
    report("i18n: missing substitution", { tags: { key: piece } });
    return `{%:${piece}}`;
  });
}

export function I18N_translateNamed(
  key: ModuleMessageKey,
  substitutions: { readonly [name: string]: string | number | null | undefined } = {},
  data: AppData = DS_getData(),
  { report = err } = {},
): string {
  return I18N_translateNamedParts(key, substitutions, data, { report }).join("");
}

const english = { area: areaEnGB, module: moduleEnGB };

/** The server's text for the key, else the one in the person's language, else the English one. */
function message(table: keyof typeof english, key: string, data: AppData, report: typeof err): string {
  const override = own(data.languageOverrides, key);
  if (override != null) return override;
  const inEnglish = own<string>(english[table], key);
  if (inEnglish === undefined) {
    report("Could not find translation for path", { extra: { path: key } });
    return key;
  }
  return own<string>(I18N_catalogue(data.user?.language)?.[table] ?? {}, key) ?? inEnglish;
}

/** The customer's own word for a text, or the text itself. */
export function I18N_slug<Text extends string | null | undefined>(
  text: Text,
  data: AppData = DS_getData(),
): Text | string {
  return text == null ? text : (own(data.slugs, text) ?? text);
}

export function I18N_slugRecord<Row extends { name?: string | null }>(record: Row): Row {
  return { ...record, name: I18N_slug(record.name) };
}

export function I18N_slugRecords<Row extends { name?: string | null }>(records: readonly Row[]): Row[] {
  return records.map((record) => I18N_slugRecord(record));
}

/** Names come from the server and from customers: "constructor" must find nothing. */
function own<Value>(record: { readonly [name: string]: Value }, name: string): Value | undefined {
  return Object.hasOwn(record, name) ? record[name] : undefined;
}
