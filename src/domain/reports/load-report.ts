import type { Logger } from "../../base/log/logger.ts";
import { Util_filterAsync } from "../../base/util/async.ts";
import { Util_msBetween } from "../../base/util/dates.ts";
import { Flow_filesSelectIds } from "../../engine/answer-files.ts";
import type { FlowAnswer } from "../../engine/answer-model.ts";
import { Flow_sortAnswersNewestFirst, Flow_subTaskIdsOfAnswers } from "../../engine/answers.ts";
import { Flow_reportTitle } from "../../engine/report-title.ts";
import { Flow_sectionSummary } from "../../engine/summary.ts";
import { I18N_slugRecord } from "../../i18n/translate.ts";
import { filesMeta, flowReports } from "../../storage/main-db/main-db.ts";
import type { FileMeta } from "../../storage/rows/file-meta.ts";
import type { FlowReport } from "../../storage/rows/flow-report.ts";
import { fetchUnit } from "../workflows/units.ts";
import { WF_resolveStoredWorkflow } from "../workflows/workflow-store.ts";
import { Flow_getReportAnswers } from "./report-answers.ts";
import type { FullFlowReport, LoadedFlowReport } from "./report-records.ts";
import { withUnitData } from "./unit-data.ts";

/** Lists and tiles take what the device has. Who opens one report may give `WF_resolveWorkflow`, which asks the server. */
type Options = { resolveWorkflow?: typeof WF_resolveStoredWorkflow };

export async function Flow_loadReport(
  logger: Logger,
  reportId: string,
  options?: Options,
): Promise<LoadedFlowReport | null> {
  const report = await flowReports().get(reportId);
  if (report) return load(logger, report, options);
  logger.warn("could not find report", { reportClientId: reportId });
  return null;
}

/** What the device knows of the files that the report's answers name, by their ids. */
export async function Flow_getReportFilesMeta(reportId: string): Promise<Map<string, FileMeta>> {
  const fileIds = Flow_filesSelectIds(await Flow_getReportAnswers(reportId));
  const known = await filesMeta().where("fileId").anyOf(fileIds).toArray();
  return new Map(known.map((meta) => [meta.fileId, meta]));
}

/** The sub-tasks that the answers name, as far as they are on the device. */
export async function Flow_getSubTaskReports(
  logger: Logger,
  answers: readonly FlowAnswer[],
): Promise<LoadedFlowReport[]> {
  return loadable(logger, await subTaskRows(answers), (row) => load(logger, row));
}

export async function Flow_getSubTaskReportMap(
  logger: Logger,
  answers: readonly FlowAnswer[],
): Promise<Map<string, LoadedFlowReport>> {
  const reports = await Flow_getSubTaskReports(logger, answers);
  return new Map(reports.map((report) => [report.id, report]));
}

export async function Flow_getFullReport(
  logger: Logger,
  reportId: string,
  options?: Options,
): Promise<FullFlowReport | null> {
  logger.log("fetching full report", { reportClientId: reportId });
  const report = await Flow_loadReport(logger, reportId, options);
  if (!report) return null;
  const { workflow, startDate, subjectUnitData } = report;

  logger.log("fetching answers", { reportClientId: reportId });
  const flowAnswers = await Flow_getReportAnswers(reportId);
  flowAnswers.sort((one, other) => Util_msBetween(one.timestamp, other.timestamp));
  logger.log("fetching subtasks", { reportClientId: reportId });
  const subTasks = await subTaskRows(flowAnswers);
  const subtasksReports = await loadable(logger, subTasks, (row) => load(logger, row));

  logger.log("deriving summary", { reportClientId: reportId });
  // Decided by the stored rows: a sub-task that could not be loaded above may still be open.
  const open = await Util_filterAsync((row: FlowReport) => isOpenSubTask(logger, row))(subTasks);
  const isOpen = (subTaskId: string) => open.some(({ id }) => id === subTaskId);
  const flowSummary = Flow_sectionSummary(workflow.flow, flowAnswers, startDate, subjectUnitData, isOpen);
  const title = Flow_reportTitle(workflow.flow, flowSummary);
  logger.log("fetched full report", { reportClientId: reportId });
  return { ...report, flowAnswers, subtasksReports, flowSummary, title };
}

/** One that cannot be loaded is reported, and hides no other. */
export function loadFullReports(logger: Logger, rows: FlowReport[]): Promise<FullFlowReport[]> {
  return loadable(logger, rows, ({ id }) => Flow_getFullReport(logger, id));
}

/**
 * Whether the sub-task still has to be finished. That includes one that is done, while something below it is open
 * again, or when it was changed after its end: the finished report would come without that.
 */
export async function isOpenSubTask(
  logger: Logger,
  { id, status, collaborators }: FlowReport,
): Promise<boolean> {
  if (status !== "completed") return status === "open";
  const [newest, ...earlier] = Flow_sortAnswersNewestFirst(await Flow_getReportAnswers(id));
  if (newest?.type === "section" && Flow_subTaskIdsOfAnswers(earlier).length === 0) return false;
  const report = await Flow_getFullReport(logger, id).catch(() => null);
  if (!report) return false;
  const { completedDate, validationFailures } = report.flowSummary;
  if (!completedDate && !collaborators) return true;
  return validationFailures.some(({ reason }) => reason === "incompleteSubtask");
}

async function load(
  logger: Logger,
  report: FlowReport,
  { resolveWorkflow = WF_resolveStoredWorkflow }: Options = {},
): Promise<LoadedFlowReport> {
  const { subjectUnitId } = report;
  const [workflow, subjectUnit] = await Promise.all([
    resolveWorkflow(logger, report.workflow),
    subjectUnitId == null ? null : fetchUnit(logger, subjectUnitId),
  ]);
  if (!workflow) throw new Error("The report's workflow has no flow");
  return {
    ...(subjectUnit ? await withUnitData(logger, report, subjectUnit) : report),
    procedure: I18N_slugRecord(report.procedure),
    workflow: I18N_slugRecord(workflow),
    subjectUnit: subjectUnit ?? false,
  };
}

async function subTaskRows(answers: readonly FlowAnswer[]): Promise<FlowReport[]> {
  const rows = await flowReports().bulkGet(Flow_subTaskIdsOfAnswers(answers));
  return rows.filter((row) => row !== undefined);
}

/** Those that can be loaded. The others are reported. */
async function loadable<Report>(
  logger: Logger,
  rows: FlowReport[],
  loadOne: (row: FlowReport) => Promise<Report | null>,
): Promise<Report[]> {
  const reports = await Promise.all(
    rows.map((row) =>
      loadOne(row).catch((error) => {
        logger.error(error, { reportClientId: row.id });
        return null;
      }),
    ),
  );
  return reports.filter((report) => report !== null);
}
