import { Cust_hasFeature } from "../../base/config/feature-flags.ts";
import type { Logger } from "../../base/log/logger.ts";
import { Util_newId } from "../../base/util/new-id.ts";
import { fromHere } from "../../router/from-here.ts";
import { Rout_push, Rout_replace } from "../../router/navigate.ts";
import { Rout_flowExecutionPath } from "../../router/routes/flow.ts";
import {
  DB_handle,
  flowAnswers,
  flowReports,
  oldWorkflows,
  posts,
  procedures,
  reportStatus,
} from "../../storage/main-db/main-db.ts";
import { Post_reportPostRow } from "../posts/report-post.ts";
import { fetchCandidateUnits } from "../workflows/candidate-units.ts";
import type { SyncFlowWorkflow } from "../workflows/flow-workflow.ts";
import { fetchUnit } from "../workflows/units.ts";
import { WF_getWorkflow } from "../workflows/workflow-store.ts";
import { newReport, newReportPost, type ReportOptions, type StartedInstance } from "./life/new-report.ts";
import { Flow_saveDefaultAnswers } from "./new-answers.ts";
import { Flow_publishOpenStateChange } from "./report-updates.ts";

declare global {
  /** A test's own start date for new reports. */
  var E2E_fakeNow: Date | undefined;
}

export type { ReportOptions, StartedInstance };

/** Creates a report with its post and its default answers. Gives its id. */
export async function Flow_saveReport(
  logger: Logger,
  procedureId: number,
  workflow: SyncFlowWorkflow,
  options: ReportOptions = {},
): Promise<string> {
  const { parentClientId, subjectUnitId } = options;
  const id = Util_newId();
  const workflowId = workflow.id;
  logger.log("preparing report to save", { reportClientId: id, procedureId, workflowId });

  const procedure = await procedures().get(procedureId);
  if (!procedure) throw new Error("saveReport: Couldn't find procedure");
  const status = await defaultStatus(workflowId);
  if (!status) throw new Error("saveReport: Couldn't find reportStatus");
  const candidates = await fetchCandidateUnits([workflow.flow]);
  const present = await WF_getWorkflow(logger, workflowId, { includeDeleted: true });
  const report = newReport({
    id,
    procedure,
    workflow,
    reportStatusId: status.id,
    candidates,
    subjectUnit: subjectUnitId == null ? null : await fetchUnit(logger, subjectUnitId),
    isShared: await isShared(parentClientId),
    startDate: globalThis.E2E_fakeNow ?? new Date(),
    options,
  });
  const about = { userId: report.createdBy, now: new Date() };
  const post = Post_reportPostRow(newReportPost(report, workflow), about);

  logger.log("saving report", { reportClientId: id });
  const tables = [flowReports(), posts(), flowAnswers(), oldWorkflows()];
  await DB_handle().transaction("rw", tables, async () => {
    await flowReports().add(report);
    // The sync may have replaced and forgotten the version since the page that starts the report has opened.
    if (present?.numberOfVersions !== workflow.numberOfVersions) await oldWorkflows().put(workflow);
    await posts().add(post);
    await Flow_saveDefaultAnswers(id, report.startDate, [workflow.flow], candidates);
  });
  logger.log("saved report", { reportClientId: id });
  return id;
}

/** Creates a report and opens its first section. Whoever has gone elsewhere meanwhile finds it in the to-do list. */
export async function Flow_createAndOpenReport(
  logger: Logger,
  procedureId: number,
  workflow: SyncFlowWorkflow,
  options: ReportOptions = {},
  { open = Rout_push, goOn = fromHere() } = {},
): Promise<void> {
  const reportId = await Flow_saveReport(logger, procedureId, workflow, options);
  const sectionId = workflow.flow.id;
  logger.log("navigating to new report", { reportId, sectionId });
  const isLedOn = goOn(() => open(Rout_flowExecutionPath(reportId, { sectionId })));
  if (!isLedOn) Flow_publishOpenStateChange(reportId, "open"); // the to-do list may be on show by now
}

/** The same, but the report takes the place of the page that started it: nobody comes back there and starts another. */
export const Flow_createReportInPlace: typeof Flow_createAndOpenReport = (
  logger,
  procedureId,
  workflow,
  options,
  deps,
) => Flow_createAndOpenReport(logger, procedureId, workflow, options, { ...deps, open: Rout_replace });

function defaultStatus(workflowId: number) {
  return reportStatus()
    .where({ workflowId })
    .filter(({ isDefault }) => isDefault)
    .first();
}

/** Whether a new report is shared. A sub-task is when its parent is, whatever has been switched on since. */
async function isShared(parentClientId: string | null | undefined): Promise<boolean> {
  const parent = parentClientId ? await flowReports().get(parentClientId) : undefined;
  return parent ? !!parent.collaborators : Cust_hasFeature("multi-user-reports-v1");
}
