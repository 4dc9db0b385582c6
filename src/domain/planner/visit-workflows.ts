import type { Campaign } from "../../storage/rows/campaign.ts";
import type { ActivityWorkflow, Workflow } from "../../storage/rows/workflow.ts";
import { Plan_workflowsOfCampaign } from "./campaigns.ts";

/** Only these lead through a visit. */
export const WF_isActivityWorkflow = (workflow: Workflow): workflow is ActivityWorkflow => !workflow.flow;

/** What a new visit for the campaign can be about. */
export function visitWorkflowsOf(campaign: Campaign, workflows: readonly Workflow[]): ActivityWorkflow[] {
  return Plan_workflowsOfCampaign(campaign, workflows)
    .filter(({ isDeleted }) => !isDeleted)
    .filter(WF_isActivityWorkflow);
}
