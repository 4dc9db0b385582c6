import { Util_dayText } from "../../base/util/dates.ts";
import type { LegacyEntities } from "../../storage/legacy-state/state.ts";
import type { CalendarEvent } from "../../storage/rows/calendar-event.ts";
import type { Campaign } from "../../storage/rows/campaign.ts";
import type { FocusList } from "../../storage/rows/focus-list.ts";
import type { Workflow } from "../../storage/rows/workflow.ts";
import { Plan_activeCampaigns, Plan_campaignsForLocation } from "../campaigns.ts";
import { visitWorkflowsOf } from "../visit-workflows.ts";

type Lists = Pick<LegacyEntities, "activities" | "campaigns" | "focusLists">;

/** A visit as it is being planned, and what there is to choose from. */
export type Plan = {
  campaigns: readonly Campaign[];
  campaign?: number;
  workflows: readonly Workflow[];
  workflow?: number;
  /** The three days are texts, as the date field has them. */
  day: string;
  firstDay: string;
  lastDay?: string;
};

type Place = { location: number; focusList?: FocusList };

/** A new visit, on the given date or as soon as the focus list allows. */
export function newPlan(lists: Lists, place: Place, now: Date, date?: Date): Plan {
  const { startDate, endDate } = place.focusList?.range ?? {};
  const first = laterOf(startDate, now);
  const limits = { firstDay: Util_dayText(first), lastDay: endDate && Util_dayText(new Date(endDate)) };
  return { ...limits, day: Util_dayText(date ?? first), ...choicesOn(lists, place, date ?? first) };
}

/** Another day has its own campaigns, and those their workflows. */
export function onDate(lists: Lists, place: Place, plan: Plan, date: Date): Plan {
  const choices = choicesOn(lists, place, date);
  return { ...plan, day: Util_dayText(date), ...choices, ...kept(choices.workflows, plan.workflow) };
}

export function forCampaign(lists: Lists, plan: Plan, campaign: Campaign, now: Date): Plan {
  const workflows = visitWorkflowsOf(campaign, lists.activities);
  const firstDay = Util_dayText(laterOf(campaign.startDate, now));
  const lastDay = campaign.endDate && Util_dayText(new Date(campaign.endDate));
  const limited = { ...plan, firstDay, lastDay };
  return {
    ...limited,
    day: isDayAllowed(limited) ? plan.day : firstDay,
    campaign: campaign.id,
    workflows,
    ...kept(workflows, plan.workflow),
  };
}

/** A planned visit keeps what it is for; only its day can change. */
export function planOf(lists: Lists, event: CalendarEvent, now: Date): Plan {
  return {
    campaigns: lists.campaigns.filter(({ id }) => id === event.campaign),
    campaign: event.campaign,
    workflows: lists.activities.filter(({ id }) => id === event.template),
    workflow: event.template,
    day: Util_dayText(new Date(event.startDate)),
    firstDay: Util_dayText(now),
  };
}

export function isDayAllowed({ day, firstDay, lastDay }: Plan): boolean {
  return day >= firstDay && (!lastDay || day <= lastDay);
}

const laterOf = (date: string | undefined, now: Date) =>
  new Date(Math.max(Number(now), Date.parse(date!) || 0));

function choicesOn(lists: Lists, { location, focusList }: Place, date: Date) {
  const campaigns = Plan_campaignsForLocation(lists.campaigns, lists.focusLists, location, date);
  const ofList = focusList ? Plan_activeCampaigns(lists.campaigns, [focusList.id], date) : [];
  const only = ofList.length === 1 && campaigns.includes(ofList[0]!) ? ofList[0] : undefined;
  const campaign = only ?? campaigns[0];
  const workflows = campaign ? visitWorkflowsOf(campaign, lists.activities) : [];
  return { campaigns, campaign: campaign?.id, workflows, ...kept(workflows, undefined) };
}

/** The choice that was made, if it is still there; else the only one. */
function kept(workflows: readonly Workflow[], chosen: number | undefined): Pick<Plan, "workflow"> {
  const isThere = workflows.some(({ id }) => id === chosen);
  return { workflow: isThere ? chosen : workflows.length === 1 ? workflows[0]!.id : undefined };
}
