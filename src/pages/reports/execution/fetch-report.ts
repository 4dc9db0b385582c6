/*
 * Gathers what the report page shows from the stored report, its answers and the reports related
 * to it. fetchReport loads the report with its workflow, finds the sub-tasks through the answers,
 * and looks up the parent last. A sub-task or parent that is not found leaves a gap in the result
 * and does not stop the page.
 */
import { createLogger } from "../../../base/log/create-logger.ts";
import type { Logger } from "../../../base/log/logger.ts";
import { Util_compact } from "../../../base/util/collections.ts";
import { Flow_loadReport } from "../../../domain/reports/load-report.ts";
import { Flow_getReportAnswers } from "../../../domain/reports/report-answers.ts";
import type { ExecutionPageReport } from "../../../domain/reports/shown-report.ts";
import {
  WF_getWorkflow,
  WF_resolveStoredWorkflow,
  WF_resolveWorkflow,
} from "../../../domain/workflows/workflow-store.ts";
import { Flow_subTaskIdsOfAnswers } from "../../../engine/answers.ts";
import { flowReports } from "../../../storage/main-db/main-db.ts";
import type { FlowReport } from "../../../storage/rows/flow-report.ts";
import { fetchSubTask } from "./sub-task-summary.ts";

/** The stored report as its page needs it. Null when there is none. */
export async function fetchReport(reportId: string): Promise<ExecutionPageReport | null> {
  const logger = createLogger("Flow_ExecutionPage.fetchReport");
  const report = await Flow_loadReport(logger, reportId, { resolveWorkflow: WF_resolveWorkflow });
  if (!report) return null;
  const { workflow, procedure, scheduledInstance, progenitorClientId, parentClientId } = report;
  logger.log("fetching answers", { reportId });
  const answers = await Flow_getReportAnswers(reportId);
  logger.log("fetching subtasks", { reportId });
  // The answers must be read first, as they name the sub-tasks. Lookups run side by side: one that
  // finds nothing is dropped, but one that fails makes the whole fetch fail.
  const subTasks = Util_compact(
    await Promise.all(Flow_subTaskIdsOfAnswers(answers).map((id) => fetchSubTask(logger, id))),
  );
  // Both titles start out equal. The sub-tasks are keyed by id because Evaluation looks up their
  // status that way. Without a parent, the last spread adds no keys at all.
  return {
    id: report.id,
    openState: report.status,
    flow: workflow.flow,
    flowTitle: report.title,
    storedTitle: report.title,
    workflowName: workflow.name,
    type: workflow.type,
    startDate: report.startDate,
    flowUnitIds: report.flowUnitIds,
    subjectUnitId: report.subjectUnitId,
    subjectUnitData: report.subjectUnitData ?? null,
    subjectUnitVersion: report.subjectUnitVersion ?? null,
    subtaskReports: new Map(subTasks.map((subTask) => [subTask.id, subTask])),
    dueDate: scheduledInstance?.dueDate,
    assignee: { teams: scheduledInstance?.teams?.map(({ name }) => name) },
    procedure: { id: procedure.id, name: procedure.name },
    progenitorClientId,
    ...(parentClientId && (await aboutParent(logger, parentClientId, progenitorClientId))),
  };
}

/** What the page shows of the parent report, as far as that is on the device. */
async function aboutParent(
  logger: Logger,
  parentClientId: string,
  progenitorClientId: string | null,
): Promise<Partial<ExecutionPageReport>> {
  const parent = await flowReports().get(parentClientId);
  const root = progenitorClientId ? await flowReports().get(progenitorClientId) : undefined;
  // The parent's id is given even when its row is absent, but then without a title. A title of
  // null gives way to the workflow's name, while an empty one is kept.
  return {
    parentClientId,
    parentReportTitle: parent?.title ?? (parent && (await workflowName(logger, parent))),
    parentSubjectUnitId: parent?.subjectUnitId ?? undefined,
    progenitorOpenState: root?.status,
  };
}

/** Without its version of the workflow, the report has the name of the newest version. */
async function workflowName(logger: Logger, { workflow }: FlowReport): Promise<string | undefined> {
  // A function, so that this lookup runs only after the first one has failed. Deleted workflows
  // are included because a report can outlast its workflow. If this fails too, the whole fetch
  // fails.
  const newest = () => WF_getWorkflow(logger, workflow.id, { includeDeleted: true });
  return (await WF_resolveStoredWorkflow(logger, workflow).catch(newest))?.name;
}
