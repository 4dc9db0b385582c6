import type { Logger } from "../shell/log/logger.ts";
import { notBuilt } from "../shell/not-built.ts";

/** The syncs that every sync and the login run; none of them lets a failure out. */
export const Sync_syncCommon: (logger: Logger) => Promise<void> = notBuilt(
  "Sync_syncCommon",
  Promise.resolve(),
);

/** Downloads the process flows that changed since the time in milliseconds. */
export const Sync_processFlows: (since: number) => Promise<void> = notBuilt(
  "Sync_processFlows",
  Promise.resolve(),
);
