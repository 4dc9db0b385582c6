/*
 * Lists the planned visits of one day, or shows a cheerful picture when there are none. Visits are
 * ordered by `rank` and joined to their locations by id before they become rows. The picture is
 * picked by a number computed from the date, so drawing again does not change it.
 */
import { useMemo } from "react";
import { UI_LongList } from "../../app-core/ui/long-list.tsx";
import { useLegacyState } from "../../app-core/use-legacy-state.ts";
import { Util_mapBy, Util_sorted } from "../../base/util/collections.ts";
import type { ListedLocation } from "../../domain/locations/with-distance.ts";
import { I18N_translate } from "../../i18n/translate.ts";
import { Plan_LocationRow, type PlannedVisit } from "./location-row.tsx";

type Props = { date: Date; events: readonly PlannedVisit[]; locations: readonly ListedLocation[] };

/** The planned visits of a day. Those that are done come last. */
export function Plan_DayEvents({ date, events, locations }: Props) {
  const workflows = useLegacyState(({ entities }) => entities.activities);
  const byId = useMemo(() => Util_mapBy(locations, "locationId"), [locations]);
  if (events.length === 0) return <NoEvents date={date} />;
  // Visits whose location is not in `locations` are dropped here, and the `!` in the rows relies
  // on that. If this drops every visit, the list is empty but `NoEvents` does not appear, since
  // that was decided on `events`.
  const known = Util_sorted(events, (a, b) => rank(a) - rank(b)).filter(({ location }) => byId.has(location));
  // The workflow is passed on only when there is more than one to tell apart.
  return (
    <section className="locations-list">
      <UI_LongList
        rows={known.map((event, index) => () => (
          <li key={event.id}>
            <Plan_LocationRow
              location={byId.get(event.location)!}
              event={event}
              isCompleted={!!event.complete}
              workflow={workflows.length > 1 ? workflows.find(({ id }) => id === event.template) : undefined}
              showDivider={index < known.length - 1}
            />
          </li>
        ))}
      />
    </section>
  );
}

/**
 * The order of the checks matters: a completed visit ranks last even if it also has a report.
 * Visits with an open report come first, then those without any, then those with a local report.
 */
function rank({ complete, hasLocalReport, hasOpenReport }: PlannedVisit): number {
  if (complete) return 3;
  if (hasLocalReport) return 2;
  return hasOpenReport ? 0 : 1;
}

function NoEvents({ date }: { date: Date }) {
  const [picture, title] =
    chance(date) < 0.5
      ? ["res/donut.png", I18N_translate("planner.haveADonut")]
      : ["res/balloons.png", I18N_translate("planner.letsDance")];
  return (
    <section className="no-events">
      <img src={picture} alt="" />
      <h2>{title}</h2>
      <p>{I18N_translate("planner.addNewWorkflow")}</p>
      <img className="arrow" src="res/arrow.png" alt="" />
    </section>
  );
}

/** A number from 0 to 1, always the same for a date: the picture must not change while somebody looks at it. */
function chance(date: Date): number {
  let state = 17;
  // The first 16 characters of the ISO text reach to the minute, in UTC. Dates that differ only in
  // seconds get the same picture.
  for (const letter of date.toISOString().slice(0, 16)) {
    // For a text that begins with "20", the state goes from 17 to 17 * 31 + 50 = 577 and then to
    // 577 * 31 + 48 = 17935. The remainder keeps it below 65521, so the result stays below 1.
    state = (state * 31 + letter.charCodeAt(0)) % 65_521;
  }
  return state / 65_521;
}
