import type { Bus } from "../base/bus.ts";
import type { Logger } from "../base/log/logger.ts";
import { notBuilt } from "../base/not-built.ts";
import type { SectionSummary } from "../engine/summary.ts";

/** Done: the report is handed over, the person is taken on, and a sync runs. */
export function Flow_reportDone(_reportId: string, _bus: Bus): Promise<void> {
  return notBuilt("Flow_reportDone", Promise.resolve())();
}

export function markReportAsCompleted(
  _logger: Logger,
  _reportId: string,
  _summary: SectionSummary,
  _isFinalised?: boolean,
): Promise<void> {
  return notBuilt("markReportAsCompleted", Promise.resolve())();
}

export function markReportAsIncomplete(_logger: Logger, _reportId: string): Promise<void> {
  return notBuilt("markReportAsIncomplete", Promise.resolve())();
}
