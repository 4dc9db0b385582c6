/*
 * Counts the visits that a focus list still needs, has planned and has completed, for one location
 * or summed over several. An event counts only if its campaign serves the list. Events are grouped
 * by location once per array, and later calls with the same array reuse the groups.
 */
import { Util_groupBy } from "../../base/util/collections.ts";
import type { CalendarEvent } from "../../storage/rows/calendar-event.ts";
import type { Campaign } from "../../storage/rows/campaign.ts";
import type { FocusList } from "../../storage/rows/focus-list.ts";

export type VisitCounts = { toSchedule: number; scheduled: number; completed: number };

type Entry = Pick<FocusList["locations"][number], "id" | "callQuantity">;
type ListId = Pick<FocusList, "id">;
type Event = Pick<CalendarEvent, "location" | "campaign" | "complete"> & { hasLocalReport: boolean };
type Serving = Pick<Campaign, "id" | "focusLists">;

/** How far the visits are that a focus list wants of one location. Planned ones count whatever their date. */
export function Plan_locationVisitCounts(
  { id, callQuantity = 0 }: Entry,
  focusList: ListId,
  events: readonly Event[],
  campaigns: readonly Serving[],
): VisitCounts {
  const serving = campaigns.filter(({ focusLists }) => focusLists?.includes(focusList.id));
  const campaignIds = new Set(serving.map((campaign) => campaign.id));
  // An event without a campaign is never in the set, so it doesn't count for any list.
  const planned = eventsAt(id, events).filter(({ campaign }) => campaignIds.has(campaign!));
  // A report on the device completes a visit even before the event itself is marked complete.
  const completed = planned.filter(({ complete, hasLocalReport }) => complete || hasLocalReport).length;
  return {
    toSchedule: Math.max(0, callQuantity - planned.length),
    scheduled: planned.length - completed,
    completed,
  };
}

export function Plan_focusListVisitTotals(
  entries: readonly Entry[],
  focusList: ListId,
  events: readonly Event[],
  campaigns: readonly Serving[],
): VisitCounts {
  // Each location is capped at zero before summing, so a surplus at one doesn't hide a shortage at
  // another.
  const counts = entries.map((entry) => Plan_locationVisitCounts(entry, focusList, events, campaigns));
  const total = (name: keyof VisitCounts) => counts.reduce((sum, one) => sum + one[name], 0);
  return { toSchedule: total("toSchedule"), scheduled: total("scheduled"), completed: total("completed") };
}

/**
 * The key is the array itself, not its contents. Events added to an array in place after its first
 * use would be missed, so changes need a new array. The weak keys let groups go along with their
 * array.
 */
const byLocation = new WeakMap<readonly Event[], Map<number, Event[]>>();

/** Lists of thousands ask for each location: the events are gone through once. */
function eventsAt(location: number, events: readonly Event[]): Event[] {
  const groups = byLocation.get(events) ?? Util_groupBy(events, (event) => event.location);
  byLocation.set(events, groups);
  return groups.get(location) ?? [];
}
