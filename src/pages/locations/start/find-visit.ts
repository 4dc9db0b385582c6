import { err } from "../../../base/log/crash-report.ts";
import { Util_isSameDay } from "../../../base/util/dates.ts";
import { getProcessedCalendarEvents } from "../../../domain/locations/processed-selectors.ts";
import { Plan_activeCampaigns } from "../../../domain/planner/campaigns.ts";
import { Plan_focusListsOfLocation } from "../../../domain/planner/focus-lists.ts";
import { visitWorkflowsOf, WF_isActivityWorkflow } from "../../../domain/planner/visit-workflows.ts";
import type { LegacyState } from "../../../storage/legacy-state/state.ts";
import type { CalendarEvent } from "../../../storage/rows/calendar-event.ts";
import type { FocusList } from "../../../storage/rows/focus-list.ts";

/** The planned visit or the focus list from which the person has opened the location. */
type Origin = { event?: CalendarEvent["id"]; focusList?: number };

type Visit =
  | { kind: "planned"; event: CalendarEvent }
  | { kind: "only"; workflow: number; campaign: number }
  /** The person chooses one of today's events, or describes a new one. */
  | { kind: "choice"; events: CalendarEvent[] };

/** Finds out which visit a tap on Start begins. */
export function findVisit(lists: LegacyState, location: number, origin: Origin, now: Date): Visit {
  const { campaigns, focusLists, activities } = lists.entities;
  const events = openEvents(lists, location);
  const event = events.find(({ id }) => id === origin.event);
  if (event) return { kind: "planned", event };
  const today = events.filter(({ startDate }) => Util_isSameDay(new Date(startDate), now));
  if (today.length > 0) return { kind: "choice", events: today };

  const list = focusListOfOrigin(focusLists, location, origin);
  const serving = list ? [list] : Plan_focusListsOfLocation(focusLists, location);
  const [campaign, ...others] = Plan_activeCampaigns(
    campaigns,
    serving.map(({ id }) => id),
    now,
  );
  const workflows = campaign && others.length === 0 ? visitWorkflowsOf(campaign, activities) : [];
  if (campaign && workflows.length === 1) {
    return { kind: "only", workflow: workflows[0]!.id, campaign: campaign.id };
  }
  return { kind: "choice", events: [] };
}

/** The focus list from which the person came, if this location is on it. */
export function focusListOfOrigin(
  focusLists: readonly FocusList[],
  location: number,
  origin: Origin,
): FocusList | undefined {
  return Plan_focusListsOfLocation(focusLists, location).find(({ id }) => id === origin.focusList);
}

/** The location's planned visits that can still be done. */
function openEvents(lists: LegacyState, location: number): CalendarEvent[] {
  const workflows = new Map(lists.entities.activities.map((workflow) => [workflow.id, workflow]));
  return getProcessedCalendarEvents(lists).filter((event) => {
    if (event.location !== location || event.complete || event.hasLocalReport) return false;
    const workflow = workflows.get(event.template);
    if (!workflow) err("Missing template in StartActivity", { extra: { event: event.id } });
    return !!workflow && !workflow.isDeleted && WF_isActivityWorkflow(workflow);
  });
}
