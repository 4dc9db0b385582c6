import type { SubTaskSummary } from "../../../app-core/flow/widget-contract.ts";
import type { Logger } from "../../../base/log/logger.ts";
import { Flow_loadReport, isOpenSubTask } from "../../../domain/reports/load-report.ts";
import type { LoadedFlowReport } from "../../../domain/reports/report-records.ts";
import { WF_getWorkflow } from "../../../domain/workflows/workflow-store.ts";
import { I18N_slug } from "../../../i18n/translate.ts";
import { flowReports } from "../../../storage/main-db/main-db.ts";
import type { FlowReport } from "../../../storage/rows/flow-report.ts";

/** What a sub-task's tile shows. Without its version of the workflow, it has the name of the newest version. */
export async function fetchSubTask(logger: Logger, reportId: string): Promise<SubTaskSummary | null> {
  const stored = await flowReports().get(reportId);
  if (!stored) return null;
  try {
    const report = await Flow_loadReport(logger, reportId);
    if (!report) return null;
    return { ...summaryOf(report), ...((await isOpenSubTask(logger, stored)) && { status: "open" }) };
  } catch {
    const newest = await WF_getWorkflow(logger, stored.workflow.id, { includeDeleted: true });
    return summaryOf({ ...stored, workflow: newest ?? stored.workflow });
  }
}

function summaryOf(report: LoadedFlowReport | FlowReport): SubTaskSummary {
  const { id, startDate, status, title, procedure, workflow } = report;
  return {
    id,
    startDate,
    status,
    reportTitle: title,
    procedureName: I18N_slug(procedure.name),
    workflowName: "name" in workflow ? workflow.name : "",
    ...("subjectUnit" in report && report.subjectUnit && { subjectUnitName: report.subjectUnit.name }),
  };
}
