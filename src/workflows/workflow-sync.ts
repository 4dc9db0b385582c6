import type { Logger } from "../base/log/logger.ts";
import { notBuilt } from "../base/not-built.ts";

/** Brings the workflows of visits and of flow reports up to date. Never fails. */
export function WF_syncWorkflows(_logger: Logger): Promise<void> {
  return notBuilt("WF_syncWorkflows", Promise.resolve())();
}
