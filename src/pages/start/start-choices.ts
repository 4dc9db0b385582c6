/*
 * Collects what the start dialog shows: the open visit, the workflows of each assigned campaign,
 * and the pairs of procedure and workflow used last. The reads run one after another, because the
 * campaigns tell which workflows to fetch. The resulting procedures are used twice: they are
 * returned, and they decide which done reports still count as recent. The readers are parameters
 * with defaults, so a caller can put others in their place.
 */
import type { Logger } from "../../base/log/logger.ts";
import { Plan_getAssignedCampaigns } from "../../domain/planner/campaigns.ts";
import { WF_getWorkflows } from "../../domain/workflows/workflow-store.ts";
import { I18N_slug } from "../../i18n/translate.ts";
import { doneReports } from "../../storage/main-db/main-db.ts";
import { Rpts_openReportRead } from "../../storage/main-db/open-report.ts";
import type { OpenReport } from "../../storage/rows/open-report.ts";
import type { Workflow } from "../../storage/rows/workflow.ts";

export type StartChoices = {
  /** The visit in progress. */
  openWorkflow: InProgressWorkflow | null;
  procedures: StartProcedure[];
  /**
   * At most three, newest first, no pair twice.
   */
  recentlyUsedWorkflows: RecentWorkflow[];
};

type InProgressWorkflow = { procedureName?: string; workflowName: string; workflowType: Workflow["type"] };
type StartProcedure = { id: number; name: string; workflows: Workflow[] };
type RecentWorkflow = {
  procedureId: number;
  procedureName: string;
  workflowId: number;
  workflowName: string;
  workflowType: Workflow["type"];
  adHoc?: boolean;
};

type DoneWorkflow = { procedure: number; workflow: number };

const recentCount = 3;

/** What a person may start now, and what they started last. */
export async function WF_startChoices(
  logger: Logger,
  {
    readOpenReport = Rpts_openReportRead,
    getCampaigns = Plan_getAssignedCampaigns,
    getWorkflows = WF_getWorkflows,
    readDoneReports = newestDoneReports,
  } = {},
): Promise<StartChoices> {
  const openReport = await readOpenReport();
  const campaigns = await getCampaigns();
  // Campaigns can share a workflow, so [1, 2, 99] and [3, 1] ask for four ids, not five.
  const ids = new Set(campaigns.flatMap(({ activityTemplates = [] }) => activityTemplates));
  const found = await getWorkflows(logger, [...ids], false);
  // Sorting once here is enough, as the filter below keeps this order within each procedure.
  const workflows = found.filter((workflow) => workflow !== null).sort(byName);
  const procedures = campaigns.map(({ id, name, activityTemplates = [] }) => ({
    id,
    name,
    workflows: workflows.filter((workflow) => activityTemplates.includes(workflow.id)),
  }));
  return {
    openWorkflow: openReport ? inProgress(openReport) : null,
    procedures,
    recentlyUsedWorkflows: recentlyUsed(await readDoneReports(), procedures),
  };
}

function newestDoneReports(): Promise<DoneWorkflow[]> {
  // Newest first is what `recentlyUsed` relies on. No limit is set here, since repeats and
  // unassigned pairs are dropped only later.
  return doneReports().orderBy("startDate").reverse().toArray();
}

function inProgress({ procedure, workflow }: OpenReport): InProgressWorkflow {
  return {
    procedureName: I18N_slug(procedure?.name),
    workflowName: I18N_slug(workflow.name),
    workflowType: workflow.type,
  };
}

function recentlyUsed(done: DoneWorkflow[], procedures: StartProcedure[]): RecentWorkflow[] {
  const recent = new Map<string, RecentWorkflow>();
  for (const row of done) {
    const procedure = procedures.find(({ id }) => id === row.procedure);
    const workflow = procedure?.workflows.find(({ id }) => id === row.workflow);
    // The space keeps 1 and 23 apart from 12 and 3.
    const pair = `${row.procedure} ${row.workflow}`;
    if (!procedure || !workflow || recent.has(pair)) continue;
    recent.set(pair, {
      procedureId: procedure.id,
      procedureName: procedure.name,
      workflowId: workflow.id,
      workflowName: workflow.name,
      workflowType: workflow.type,
      adHoc: workflow.adHoc,
    });
    // The map keeps the order of insertion, so stopping here leaves the newest three.
    if (recent.size === recentCount) break;
  }
  return [...recent.values()];
}

function byName(a: Workflow, b: Workflow): number {
  return a.name.localeCompare(b.name);
}
