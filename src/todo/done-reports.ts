import type { Logger } from "../base/log/logger.ts";
import { notBuilt } from "../base/not-built.ts";
import type { ReportPostInput } from "../posts/report-post.ts";

/** Lists the report among the finished work. */
export function Todo_saveDoneReport(_logger: Logger, _report: ReportPostInput): Promise<void> {
  return notBuilt("Todo_saveDoneReport", Promise.resolve())();
}
