import { Util_dayText, Util_isSameDay } from "../../../base/util/dates.ts";
import { plannedTime } from "../../../domain/planner/calendar-events.ts";
import {
  Plan_activeCampaigns,
  Plan_campaignsForLocation,
  Plan_isRunning,
} from "../../../domain/planner/campaigns.ts";
import { visitWorkflowsOf } from "../../../domain/planner/visit-workflows.ts";
import type { LegacyEntities } from "../../../storage/legacy-state/state.ts";
import type { CalendarEvent } from "../../../storage/rows/calendar-event.ts";
import type { Campaign } from "../../../storage/rows/campaign.ts";
import type { FocusList } from "../../../storage/rows/focus-list.ts";
import type { Workflow } from "../../../storage/rows/workflow.ts";

type Lists = Pick<LegacyEntities, "activities" | "campaigns" | "focusLists">;

/** A visit as it is being planned, and what there is to choose from. */
export type Plan = {
  campaigns: readonly Campaign[];
  campaign?: number;
  /** The campaign, if the person has chosen it, and not the form. */
  chosenCampaign?: number;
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
  const first = date ?? laterOf(place.focusList?.range.startDate, now);
  return {
    ...limitsOf(place.focusList?.range, now),
    day: Util_dayText(first),
    ...choicesOn(lists, place, date ? { visit: date, from: date, until: date } : timesOfDay(first, now)),
  };
}

/** Moves the plan to another day, which has its own campaigns and workflows. Choices stay if the day has them, too. */
export function onDate(lists: Lists, place: Place, plan: Plan, date: Date, now: Date): Plan {
  const choices = choicesOn(lists, place, timesOfDay(date, now), plan.chosenCampaign);
  return { ...plan, day: Util_dayText(date), ...choices, ...kept(choices.workflows, plan.workflow) };
}

export function forCampaign(lists: Lists, plan: Plan, campaign: Campaign, now: Date): Plan {
  const workflows = visitWorkflowsOf(campaign, lists.activities);
  const limited = { ...plan, ...limitsOf(campaign, now) };
  return {
    ...limited,
    day: isDayAllowed(limited) ? plan.day : limited.firstDay,
    campaign: campaign.id,
    chosenCampaign: campaign.id,
    workflows,
    ...kept(workflows, plan.workflow),
  };
}

/** A planned visit keeps what it is for; only its day can change. */
export function planOf(lists: Lists, event: CalendarEvent, now: Date, focusList?: FocusList): Plan {
  return {
    campaigns: lists.campaigns.filter(({ id }) => id === event.campaign),
    campaign: event.campaign,
    workflows: lists.activities.filter(({ id }) => id === event.template),
    workflow: event.template,
    day: Util_dayText(new Date(event.startDate)),
    ...limitsOf(focusList?.range, now),
  };
}

export function isDayAllowed({ day, firstDay, lastDay }: Plan): boolean {
  return day >= firstDay && (!lastDay || day <= lastDay);
}

function limitsOf({ startDate, endDate }: { startDate?: string; endDate?: string } = {}, now: Date) {
  return {
    firstDay: Util_dayText(laterOf(startDate, now)),
    lastDay: endDate ? Util_dayText(new Date(endDate)) : undefined,
  };
}

/** Whether there is no workflow to choose, whichever campaign is chosen. */
export function hasNothingToDo({ activities }: Lists, { campaigns }: Plan): boolean {
  return campaigns.every((campaign) => visitWorkflowsOf(campaign, activities).length === 0);
}

const laterOf = (date: string | undefined, now: Date) =>
  new Date(Math.max(Number(now), Date.parse(date!) || 0));

/** When the visit begins, and the period in which the campaigns run that are offered for it. */
type Times = { visit: Date; from: Date; until: Date };

/** A visit is planned for a day: what begins only in the afternoon runs on it, too. Today, what is over does not. */
function timesOfDay(date: Date, now: Date): Times {
  const planned = plannedTime(date);
  const visit = planned < now ? now : planned;
  const until = new Date(date.getFullYear(), date.getMonth(), date.getDate() + 1);
  return { visit, from: Util_isSameDay(date, now) ? now : visit, until };
}

function choicesOn(lists: Lists, { location, focusList }: Place, times: Times, chosen?: number) {
  const { from, until } = times;
  const campaigns = Plan_campaignsForLocation(lists.campaigns, lists.focusLists, location, from, until);
  const ofList = focusList ? Plan_activeCampaigns(lists.campaigns, [focusList.id], from, until) : [];
  const only = ofList.length === 1 && campaigns.includes(ofList[0]!) ? ofList[0] : undefined;
  const campaign = campaigns.find(({ id }) => id === chosen) ?? only ?? likeliest(campaigns, times);
  const workflows = campaign ? visitWorkflowsOf(campaign, lists.activities) : [];
  return { campaigns, campaign: campaign?.id, workflows, ...kept(workflows, undefined) };
}

/** What runs when the visit begins comes before what runs at another hour. With one location, some may be long over. */
function likeliest(campaigns: readonly Campaign[], { visit, from, until }: Times): Campaign | undefined {
  return (
    campaigns.find((campaign) => Plan_isRunning(campaign, visit)) ??
    campaigns.find((campaign) => Plan_isRunning(campaign, from, until)) ??
    campaigns[0]
  );
}

/** The choice that was made, if it is still there; else the only one. */
function kept(workflows: readonly Workflow[], chosen: number | undefined): Pick<Plan, "workflow"> {
  const isThere = workflows.some(({ id }) => id === chosen);
  return { workflow: isThere ? chosen : workflows.length === 1 ? workflows[0]!.id : undefined };
}
