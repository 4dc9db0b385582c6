import Dexie, { type Transaction } from "dexie";
import { writeThrough } from "./disk.ts";

/** One step of a database's history: what it changes about the stores, then what it does to the rows. */
export type Version = {
  version: number;
  /** Each store with its key and indexes; null deletes it. What is not named stays as it was. */
  stores?: Record<string, string | null>;
  upgrade?: (transaction: Transaction) => PromiseLike<unknown>;
};

/**
 * Declares a database; its first operation opens it. A new one starts at the last version, an older one goes
 * through every step above its own.
 */
export function declareDatabase(
  name: string,
  versions: readonly Version[],
  { commonStore, reload = () => location.reload() }: { commonStore?: string; reload?: () => void } = {},
): Dexie {
  const database = new Dexie(name);
  for (const { version, stores = {}, upgrade } of inFewerSteps(versions)) {
    const declared = database.version(version).stores(stores);
    if (upgrade) declared.upgrade(upgrade);
  }
  writeThrough(database, commonStore);
  refuseLaterRelease(database);
  closeWhenReplaced(database, reload);
  return database;
}

/** Dexie would open it all the same, and this release would write what the later one doesn't expect. */
function refuseLaterRelease(database: Dexie): void {
  const everyTime = true;
  database.on(
    "ready",
    () => {
      const stored = Math.floor(database.backendDB().version / 10);
      if (stored > database.verno) throw new Error(`${database.name} is of a later release: ${stored}`);
    },
    everyTime,
  );
}

/**
 * Another tab deletes or upgrades the database. Closed for good, so that nothing of this page's session
 * reaches the new one; then the page starts again with what is there.
 */
function closeWhenReplaced(database: Dexie, reload: () => void): void {
  database.on("versionchange", () => {
    database.close({ disableAutoOpen: true });
    reload();
    return false;
  });
}

/**
 * A step that only adds stores or indexes becomes part of the next one. Dexie reads every step again at each
 * further one: thirty of them took a tenth of the app's start.
 */
function inFewerSteps(versions: readonly Version[]): Version[] {
  const steps: Version[] = [];
  let waiting: NonNullable<Version["stores"]> = {};
  for (const step of versions) {
    const stores: typeof waiting = { ...waiting, ...step.stores };
    const staysApart = step.upgrade || Object.values(stores).includes(null) || step === versions.at(-1);
    if (staysApart) steps.push({ ...step, stores });
    waiting = staysApart ? {} : stores;
  }
  return steps;
}
