import { notBuilt } from "../shell/not-built.ts";
import type { DB_syncParams, SyncParams } from "../storage/main-db/lookup.ts";

/** How one kind of record is brought up to date. */
export type IncrementalSyncSpec<Result extends { syncTime: Date; teams: number[] }> = {
  params: ReturnType<typeof DB_syncParams>;
  /** The stores that `clear` and `write` use, in one transaction with the cursor. */
  tables: string[];
  sync(cursor: SyncParams): Promise<Result>;
  clear(): Promise<unknown>;
  write(result: Result): Promise<unknown>;
  /** What is no work of the database: runs once the result is stored. */
  afterwards?(result: Result): unknown;
};

/** Stores what has changed since the last time. Never fails: failures are reported. */
export const Sync_incremental: <Result extends { syncTime: Date; teams: number[] }>(
  spec: IncrementalSyncSpec<Result>,
) => Promise<void> = notBuilt("Sync_incremental", Promise.resolve());
