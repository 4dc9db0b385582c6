import { notBuilt } from "../base/not-built.ts";
import type { Campaign } from "../storage/rows/campaign.ts";

/** The campaigns this person works for, by name. */
export function Plan_getAssignedCampaigns(): Promise<Campaign[]> {
  return notBuilt("Plan_getAssignedCampaigns", Promise.resolve([]))();
}
