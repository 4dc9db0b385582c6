/*
 * Joins the workflows that are not deleted with the procedures whose activity templates name them.
 */
import { Util_sorted, Util_withoutDeleted } from "../../base/util/collections.ts";
import { Util_compareTexts } from "../../base/util/texts.ts";
import { I18N_slugRecords } from "../../i18n/translate.ts";
import { IDB_workflowsReadAll } from "../../storage/legacy-db/repositories.ts";
import type { Campaign } from "../../storage/rows/campaign.ts";
import type { Workflow } from "../../storage/rows/workflow.ts";
import { Plan_getCampaigns } from "../planner/campaigns.ts";

export type ProcedureWorkflowPair = { workflow: Workflow; procedure: Campaign };

/** Each workflow with each procedure that offers it, by their names. */
export async function WF_listProcedureWorkflows(): Promise<ProcedureWorkflowPair[]> {
  // Slugging comes before sorting, so the order follows the names as they come out of it.
  const stored = I18N_slugRecords(Util_withoutDeleted(await IDB_workflowsReadAll()));
  const workflows = Util_sorted(stored, (a, b) => Util_compareTexts(a.name, b.name));
  const procedures = await Plan_getCampaigns();
  // A workflow in two procedures gives two pairs, and one in none is left out. Within a workflow
  // the pairs keep the order of `procedures`.
  return workflows.flatMap((workflow) =>
    procedures
      .filter(({ activityTemplates }) => activityTemplates?.includes(workflow.id))
      .map((procedure) => ({ workflow, procedure })),
  );
}
