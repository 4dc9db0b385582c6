import { Cust_isSingleLocationMode } from "../../base/config/preferences.ts";
import { err } from "../../base/log/crash-report.ts";
import { Util_sorted } from "../../base/util/collections.ts";
import { Util_compareTexts } from "../../base/util/texts.ts";
import { I18N_slugRecords } from "../../i18n/translate.ts";
import { IDB_campaignsReadAll } from "../../storage/legacy-db/repositories.ts";
import { procedures } from "../../storage/main-db/main-db.ts";
import type { Campaign } from "../../storage/rows/campaign.ts";
import type { FocusList } from "../../storage/rows/focus-list.ts";
import type { Workflow } from "../../storage/rows/workflow.ts";
import { Plan_focusListsOfLocation } from "./focus-lists.ts";

/** Every campaign in the customer's own words, by name. */
export async function Plan_getCampaigns(): Promise<Campaign[]> {
  const campaigns = I18N_slugRecords(await IDB_campaignsReadAll());
  return Util_sorted(campaigns, (a, b) => Util_compareTexts(a.name, b.name));
}

/** Those that this person works for. Without an answer of the database there are none. */
export async function Plan_getAssignedCampaigns({ report = err } = {}): Promise<Campaign[]> {
  const campaigns = await Plan_getCampaigns();
  try {
    const rows = await procedures().bulkGet(campaigns.map(({ id }) => id));
    return campaigns.filter((_, index) => rows[index]?.isAssigned && !rows[index].isDeleted);
  } catch (error) {
    report(error, {});
    return [];
  }
}

/** What can be run under the campaign: everything, unless it lists its workflows. */
export function Plan_workflowsOfCampaign(
  { activityTemplates }: Pick<Campaign, "activityTemplates">,
  workflows: readonly Workflow[],
): Workflow[] {
  return workflows.filter(({ id }) => activityTemplates?.includes(id) ?? true);
}

/** Whether the campaign runs at the date, or at any time from then until the other one. */
export function Plan_isRunning({ startDate, endDate }: Campaign, date: Date, until = date): boolean {
  return new Date(startDate!) < until && date < new Date(endDate!);
}

/**
 * Those that serve one of the lists and run at the date, or at any time from then until the other one. Without
 * locations, every one.
 */
export function Plan_activeCampaigns(
  campaigns: readonly Campaign[],
  focusListIds: readonly number[],
  date: Date,
  until = date,
): readonly Campaign[] {
  if (Cust_isSingleLocationMode()) return campaigns;
  return campaigns.filter(
    (campaign) =>
      Plan_isRunning(campaign, date, until) && campaign.focusLists?.some((id) => focusListIds.includes(id)),
  );
}

export function Plan_campaignsForLocation(
  campaigns: readonly Campaign[],
  focusLists: readonly FocusList[],
  locationId: number,
  date: Date,
  until = date,
): readonly Campaign[] {
  const ids = Plan_focusListsOfLocation(focusLists, locationId).map(({ id }) => id);
  return Plan_activeCampaigns(campaigns, ids, date, until);
}
