/*
 * Pairs the campaigns at a location with their workflows, to give the choices for a preview.
 */
import { Plan_campaignsForLocation } from "../../../domain/planner/campaigns.ts";
import { visitWorkflowsOf } from "../../../domain/planner/visit-workflows.ts";
import type { LegacyEntities } from "../../../storage/legacy-state/state.ts";
import type { Campaign } from "../../../storage/rows/campaign.ts";
import type { ActivityWorkflow } from "../../../storage/rows/workflow.ts";

type Choice = { key: string; workflow: ActivityWorkflow; campaign: Campaign };

/** Every workflow of each campaign that runs at the location, in the order in which the campaign lists them. */
export function previewChoices(
  { campaigns, focusLists, activities }: Pick<LegacyEntities, "campaigns" | "focusLists" | "activities">,
  locationId: number,
  now: Date,
): Choice[] {
  return Plan_campaignsForLocation(campaigns, focusLists, locationId, now).flatMap((campaign) => {
    const workflows = visitWorkflowsOf(campaign, activities);
    // An id without a matching workflow adds nothing: the list 2, 3, 1 with only workflows 1 and 2
    // gives 2, 1. The order of visitWorkflowsOf is used only if the campaign has no list; an empty
    // list gives no choices.
    const inOrder =
      campaign.activityTemplates?.flatMap((id) => workflows.find((workflow) => workflow.id === id) ?? []) ??
      workflows;
    // Two campaigns can offer the same workflow, so the key needs both ids, as in "1-7" and "1-8".
    return inOrder.map((workflow) => ({ key: `${workflow.id}-${campaign.id}`, workflow, campaign }));
  });
}
