/*
 * Lists the stops of a route with a running number and a button that closes the route. Each
 * location gets its distance from the current coordinates, which leaves the order of the route
 * untouched. Whether a stop is complete is worked out from the visits passed in, and the row
 * itself receives no visit, so a tap on it sets none for the report.
 */
import { classNames } from "../../app-core/class-names.ts";
import { IconButton } from "../../app-core/controls/icon-button.tsx";
import { useLegacyState } from "../../app-core/use-legacy-state.ts";
import { Loca_withDistance } from "../../domain/locations/with-distance.ts";
import { I18N_pickCurrent } from "../../i18n/inline-texts.ts";
import { I18N_translate } from "../../i18n/translate.ts";
import type { Location } from "../../storage/rows/location.ts";
import { Plan_LocationRow, type PlannedVisit } from "./location-row.tsx";
import { Plan_clearRoute } from "./planner-changes.ts";

/** The locations of a route, in the order in which to visit them. */
export function Plan_OptimisedRoute({
  route,
  events,
}: {
  route: readonly Location[];
  events: readonly PlannedVisit[];
}) {
  const lat = useLegacyState(({ common }) => common.lat);
  const lon = useLegacyState(({ common }) => common.lon);
  return (
    <section className="locations-list route-list">
      <header>
        <h2>{I18N_translate("planner.optimizedRoutes")}</h2>
        <IconButton
          className="close-btn"
          label={I18N_pickCurrent({ enGB: "Close the route" })}
          onClick={Plan_clearRoute}
        >
          <span className="icon icon-cross" />
        </IconButton>
      </header>
      <ol>
        {route.map(Loca_withDistance(lat, lon)).map((location, index) => {
          const here = events.filter((event) => event.location === location.id);
          // Each visit to the location has to be complete or have a local report. For a location
          // without visits in the list, every gives true, so that stop is marked as complete.
          const isCompleted = here.every(({ complete, hasLocalReport }) => complete || hasLocalReport);
          return (
            <li
              key={location.locationId}
              id={`store_${location.locationId}`}
              className={classNames(isCompleted && "complete")}
            >
              <span className="counter">{index + 1}</span>
              <span className="dots" />
              <Plan_LocationRow location={location} isCompleted={isCompleted} showDivider={false} />
            </li>
          );
        })}
      </ol>
    </section>
  );
}
