import type { Logger } from "../base/log/logger.ts";
import { notBuilt } from "../base/not-built.ts";
import type { FlowAnswer } from "../engine/answer-model.ts";
import type { FileMeta } from "../storage/rows/file-meta.ts";
import type { FullFlowReport, LoadedFlowReport } from "./report-records.ts";

export function Flow_loadReport(_logger: Logger, _reportId: string): Promise<LoadedFlowReport | null> {
  return notBuilt("Flow_loadReport", Promise.resolve(null))();
}

/** What the device knows of the files that the report's answers name, by their ids. */
export function Flow_getReportFilesMeta(_reportId: string): Promise<Map<string, FileMeta>> {
  return notBuilt("Flow_getReportFilesMeta", Promise.resolve(new Map()))();
}

/** The sub-tasks that the answers name, as far as they are on the device. */
export function Flow_getSubTaskReports(
  _logger: Logger,
  _answers: readonly FlowAnswer[],
): Promise<LoadedFlowReport[]> {
  return notBuilt("Flow_getSubTaskReports", Promise.resolve([]))();
}

export function Flow_getSubTaskReportMap(
  _logger: Logger,
  _answers: readonly FlowAnswer[],
): Promise<Map<string, LoadedFlowReport>> {
  return notBuilt("Flow_getSubTaskReportMap", Promise.resolve(new Map()))();
}

export function Flow_getFullReport(_logger: Logger, _reportId: string): Promise<FullFlowReport | null> {
  return notBuilt("Flow_getFullReport", Promise.resolve(null))();
}

/** Every open report that is no sub-task. */
export function Flow_getOpenReports(_logger: Logger): Promise<FullFlowReport[]> {
  return notBuilt("Flow_getOpenReports", Promise.resolve([]))();
}
