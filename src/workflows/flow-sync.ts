import type { Logger } from "../base/log/logger.ts";
import { notBuilt } from "../base/not-built.ts";

/** Sends finished text actions, and exchanges shared reports with the server. Never fails. */
export const Flow_sync: () => Promise<void> = notBuilt("Flow_sync", Promise.resolve());

/** Brings every shared report up to date, both ways. Never fails. */
export function Flow_syncOngoingReports(_logger: Logger): Promise<void> {
  return notBuilt("Flow_syncOngoingReports", Promise.resolve())();
}
