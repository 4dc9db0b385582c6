import { isOnlineForSync } from "../api/is-online.ts";
import { err } from "../base/log/crash-report.ts";
import { Util_sleep } from "../base/util/async.ts";
import { Util_isValidDate } from "../base/util/dates.ts";
import type { DB_syncParams } from "../storage/main-db/lookup.ts";
import { DB_handle } from "../storage/main-db/main-db.ts";
import type { SyncParams } from "../storage/main-db/sync-params.ts";
import { holdSession } from "./session.ts";

/** How one kind of record is brought up to date. */
export type IncrementalSyncSpec<Result extends { syncTime: Date; teams: readonly number[] }> = {
  params: ReturnType<typeof DB_syncParams>;
  /**
   * The stores of the main database that `clear` and `write` use: they change together with the cursor, or
   * not at all. Without any, the rows lie in another database: they are stored first, and then the cursor.
   */
  tables: string[];
  sync(cursor: SyncParams): Promise<Result>;
  clear(): Promise<unknown>;
  write(result: Result): Promise<unknown>;
  /** Runs once the result is stored: for what does more than write to the database. */
  afterwards?(result: Result): unknown;
};

/** Stores what has changed since the last time. Never fails: failures are reported. */
export async function Sync_incremental<Result extends { syncTime: Date; teams: readonly number[] }>(
  { params, tables, sync, clear, write, afterwards }: IncrementalSyncSpec<Result>,
  { online = isOnlineForSync, report = err } = {},
): Promise<void> {
  const session = holdSession();
  try {
    if (!(await online())) return;
    const cursor = await params.get();
    session.check();
    const result = await sync(cursor);
    // The next request sends this time back: stored, a wrong one would make every later sync fail.
    if (!Util_isValidDate(result.syncTime)) throw new Error("An answer came without the time of its sync");
    await Util_sleep(0); // reading a large answer has kept the page busy: input comes first
    session.check();

    const store = async () => {
      if (cursor.teams.length > 0 && !isSameSet(cursor.teams, result.teams)) await clear();
      await write(result);
    };
    const moveCursor = () => params.set({ lastSyncTime: result.syncTime, teams: [...result.teams] });
    if (tables.length > 0) {
      await DB_handle().transaction("rw", [...tables, "lookup"], async () => {
        await store();
        await moveCursor();
      });
    } else {
      await store();
      session.check();
      await moveCursor();
    }
    await afterwards?.(result);
  } catch (error) {
    if (session.isCurrent()) report(error, {});
  }
}

function isSameSet(one: readonly number[], other: readonly number[]): boolean {
  return one.every((id) => other.includes(id)) && other.every((id) => one.includes(id));
}
