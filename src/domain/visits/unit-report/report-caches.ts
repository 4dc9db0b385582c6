/*
 * Holds five sets of records from the local database in memory, so that synchronous code can use
 * them. loadCaches fills them, get hands out what was read last, and clearCaches puts the empty
 * start value back. Before the first load, get gives that empty value instead of failing.
 */
import { err } from "../../../base/log/crash-report.ts";
import { Util_mapBy } from "../../../base/util/collections.ts";
import {
  IDB_fixesReadAll,
  IDB_formsReadAll,
  IDB_issuesReadAll,
  IDB_unitListsReadAll,
  IDB_unitTypesReadAll,
} from "../../../storage/legacy-db/repositories.ts";

/** Records that the report pages read without waiting. One that could not be loaded fails when it is read. */
function cache<Content>(name: string, read: () => Promise<Content>, empty: NoInfer<Content>) {
  let content: Content | undefined = empty;
  return {
    async load(): Promise<void> {
      try {
        content = await read();
      } catch (error) {
        err(error);
        // Undefined marks the failed read until the next load or clear, and get throws on it. An
        // empty list would look like a successful read.
        content = undefined;
      }
    },
    get(): Content {
      if (content === undefined) throw new Error(`Could not get ${name} as read from idb failed previously`);
      return content;
    },
    clear(): void {
      content = empty;
    },
  };
}

const byId = async <Row extends { id: number }>(rows: Promise<Row[]>) => Util_mapBy(await rows, "id");

export const Rpts_cacheFixes = cache("fixes", IDB_fixesReadAll, []);
export const Rpts_cacheForms = cache("forms", () => byId(IDB_formsReadAll()), new Map());
export const Rpts_cacheIssues = cache("issues", IDB_issuesReadAll, []);
export const Rpts_cacheUnitLists = cache("unitLists", IDB_unitListsReadAll, []);
export const Rpts_cacheUnitTypes = cache("unitTypes", IDB_unitTypesReadAll, []);

const caches = [Rpts_cacheFixes, Rpts_cacheForms, Rpts_cacheIssues, Rpts_cacheUnitLists, Rpts_cacheUnitTypes];

export async function loadCaches(): Promise<void> {
  // One read ends before the next begins. As load catches a failed read, trouble with the fixes
  // does not keep the forms from loading.
  for (const one of caches) await one.load();
}

export function clearCaches(): void {
  for (const one of caches) one.clear();
}
