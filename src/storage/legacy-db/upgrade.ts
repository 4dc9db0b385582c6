/*
 * Brings the stores in line with the schema, collects complaints about unknown ones and removes
 * former databases and stores, depending on the version left behind. It must run inside an
 * upgrade, as IndexedDB allows stores to be created or deleted only there.
 */
import type { err } from "../../base/log/crash-report.ts";
import type { StoreSchema } from "./schema.ts";

/**
 * Complaints are gathered before former stores are deleted, so even a store that this upgrade
 * removes is reported unless it is named here.
 */
const toleratedStores = ["image_processing_tasks", "domains", "issue_categories", "backup", "slugs"];

const olderDatabases = [
  "MURE5.4.0",
  "MURE5.3.0",
  "MURE5.2.0",
  "MURE5.1.0",
  "MURE5.0.1",
  "MURE4.3.0",
  "MURE4.2.1",
  "MURE2.5.8",
];

const mayBeMissing = true;
/**
 * `below` is compared with the old version: coming from 600, "domains" and "issue_categories" are
 * deleted, and the rows for 570 and 580 are skipped.
 */
const formerStores: { below: number; name: string; mayBeMissing?: boolean }[] = [
  { below: 570, name: "product_categories", mayBeMissing },
  { below: 570, name: "comments", mayBeMissing },
  { below: 570, name: "products", mayBeMissing },
  { below: 570, name: "dropplets", mayBeMissing },
  { below: 570, name: "sku_lists", mayBeMissing },
  { below: 570, name: "action_steps", mayBeMissing },
  { below: 580, name: "image_processing_tasks" },
  { below: 610, name: "domains" },
  { below: 710, name: "issue_categories" },
];

type Deps = { factory: IDBFactory; schema: readonly StoreSchema[]; reportError: typeof err };

/** Brings the stores up to date. Gives what is wrong with stores that nobody knows any more. */
export function upgradeStores(
  database: IDBDatabase,
  oldVersion: number,
  { factory, schema, reportError }: Deps,
): string[] {
  // An existing store is left as it is, so changed options in the schema do not reach it.
  for (const { name, options } of schema) {
    if (!database.objectStoreNames.contains(name)) database.createObjectStore(name, options);
  }
  const known = [...schema.map(({ name }) => name), ...toleratedStores];
  const complaints = [...database.objectStoreNames]
    .filter((name) => !known.includes(name))
    .map((name) => `MURE[006]: Table '${name}' unexpectedly removed from schema`);

  if (oldVersion <= 550) {
    try {
      for (const name of olderDatabases) factory.deleteDatabase(name);
    } catch (error) {
      reportError(new Error("Failed to remove legacy databases"), { extra: { error } });
    }
  }
  for (const { below, name, mayBeMissing } of formerStores) {
    if (oldVersion >= below) continue;
    // Each deletion has its own `try`, so that a store that is not there does not stop the rest.
    try {
      database.deleteObjectStore(name);
    } catch (error) {
      if (!mayBeMissing) reportError(new Error(`Failed to remove ${name} table`), { extra: { error } });
    }
  }
  return complaints;
}
