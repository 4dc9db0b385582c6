import { Logg_trackEvent } from "../../base/log/analytics.ts";
import { Util_latest } from "../../base/util/latest.ts";
import { dayjs, I18N_timeAgo } from "../../i18n/dates.ts";
import { IDB_locationTimelineEventsRead } from "../../storage/legacy-db/repositories.ts";
import type { LocationTimelineEvent } from "../../storage/rows/location-timeline.ts";
import { Loca_dispatch, LocationStore } from "./location-store.ts";

const ask = Util_latest();

/** Loads a location's timeline for the screen. Of two questions the later one's answer counts. */
export async function Loca_setTimeline(
  location: number,
  { read = IDB_locationTimelineEventsRead } = {},
): Promise<void> {
  Logg_trackEvent("Start", { label: "location.setTimeline" });
  const isLatest = ask();
  // What is on show stays until the new events are there: the list would jump.
  if (LocationStore.get().timeline.location !== location) {
    Loca_dispatch("SET_TIMELINE", { location, status: "loading", events: [] });
  }
  const events = await read(location).then(
    (timeline) => (timeline?.events ?? []).map(withAge),
    () => undefined,
  );
  if (!isLatest()) return;
  Loca_dispatch("SET_TIMELINE", { location, status: events ? "success" : "failure", events: events ?? [] });
}

function withAge(event: LocationTimelineEvent) {
  const now = dayjs();
  const date = dayjs(event.date);
  return { ...event, timeAgo: I18N_timeAgo(date.isAfter(now) ? now : date) };
}

/** Loads the shown location's timeline again. */
export function Loca_updateCurrentTimeline(): void {
  const location = LocationStore.get().selectedLocation;
  if (location) void Loca_setTimeline(location.id);
}
