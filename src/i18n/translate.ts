import { notBuilt } from "../shell/not-built.ts";
import type { AppData } from "../shell/store/app-data.ts";
import { DS_getData } from "../shell/store/data-store.ts";
import type { areaEnGB } from "./messages/area/en-gb.ts";
import type { moduleEnGB } from "./messages/module/en-gb.ts";

export type AreaMessageKey = keyof typeof areaEnGB;
export type ModuleMessageKey = keyof typeof moduleEnGB;

/** The text of an area message, each argument placed in the next "{%}". */
export function I18N_translate(
  key: AreaMessageKey,
  args: readonly (string | number)[] = [],
  data: AppData = DS_getData(),
): string {
  return notBuilt("I18N_translate", key)(args, data);
}

/** Lets a key that arrives as data through to the lookup. One that no table knows is shown as it is. */
export function I18N_areaKey(text: string): AreaMessageKey {
  return text as AreaMessageKey;
}

/** The pieces of a module message in text order, each named placeholder replaced by its value. */
export function I18N_translateNamedParts<Value>(
  key: ModuleMessageKey,
  substitutions: Record<string, Value> = {},
  data: AppData = DS_getData(),
): (string | Value)[] {
  return notBuilt<(string | Value)[]>("I18N_translateNamedParts", [key])(substitutions, data);
}

export function I18N_translateNamed(
  key: ModuleMessageKey,
  substitutions: Record<string, string | number> = {},
  data: AppData = DS_getData(),
): string {
  return I18N_translateNamedParts(key, substitutions, data).join("");
}

/** The customer's own word for a text, or the text itself. */
export function I18N_slug<Text extends string | null | undefined>(
  text: Text,
  data: AppData = DS_getData(),
): Text | string {
  return notBuilt<Text | string>("I18N_slug", text)(data);
}

export function I18N_slugRecord<Row extends { name?: string | null }>(record: Row): Row {
  return { ...record, name: I18N_slug(record.name) };
}

export function I18N_slugRecords<Row extends { name?: string | null }>(records: readonly Row[]): Row[] {
  return records.map(I18N_slugRecord);
}
