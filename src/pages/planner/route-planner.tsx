/*
 * Builds a checklist of the locations that have a calendar event on the given day, above a button
 * that starts `optimise`. Events and locations come from the legacy store, while `routeLocations`
 * comes from the caller and decides only whether the button can be pressed. A tick goes straight
 * from its row to `Plan_toggleRouteLocation`; this component keeps no list of ticks itself.
 */
import { useMemo, useRef } from "react";
import { UI_BannerButton } from "../../app-core/ui/banner-button.tsx";
import { UI_LongList } from "../../app-core/ui/long-list.tsx";
import { useLegacyState } from "../../app-core/use-legacy-state.ts";
import { simpleError } from "../../base/log/crash-report.ts";
import { Util_isSameDay } from "../../base/util/dates.ts";
import { getProcessedLocations } from "../../domain/locations/processed-selectors.ts";
import type { ListedLocation } from "../../domain/locations/with-distance.ts";
import { I18N_pickCurrent } from "../../i18n/inline-texts.ts";
import { I18N_translate } from "../../i18n/translate.ts";
import { Loca_LocationListItem } from "../locations/location-list-item.tsx";
import { Plan_optimiseRoute } from "./optimise-route.ts";
import { Plan_toggleRouteLocation } from "./planner-changes.ts";

type Props = { date: Date; routeLocations: readonly number[]; optimise?: () => Promise<void> };

/** Lets the person pick the day's locations that a route is to lead to. */
export function Plan_RoutePlanner({ date, routeLocations, optimise = Plan_optimiseRoute }: Props) {
  const events = useLegacyState(({ entities }) => entities.calendarEvents);
  const locations = useLegacyState(getProcessedLocations);
  // The set folds several events at one location into one row, and the rows keep the order of
  // `locations`, not of the events. `date` is compared by identity, so a caller that passes a new
  // `Date` object on each render makes this run each time.
  const offered = useMemo(() => {
    const ofDay = events.filter(({ startDate }) => Util_isSameDay(new Date(startDate), date));
    const planned = new Set(ofDay.map(({ location }) => location));
    // A location without both coordinates gets no row even when a visit is planned there.
    return locations.filter(({ id, xCoord, yCoord }) => planned.has(id) && xCoord && yCoord);
  }, [events, locations, date]);
  return (
    <div className="route-planner">
      <header>
        <img src="res/route-planning.png" alt={I18N_pickCurrent({ enGB: "Compass" })} />
        <p>{I18N_translate(offered.length > 0 ? "planner.selectStores" : "planner.noEvents")}</p>
      </header>
      <UI_LongList
        rows={offered.map((location) => () => (
          <li key={location.id}>
            <PickRow location={location} />
          </li>
        ))}
      />
      <div className="route-btn">
        <UI_BannerButton
          label={I18N_translate("planner.findMyRoute")}
          disabled={routeLocations.length === 0}
          onClick={() => void optimise().catch(simpleError)}
        />
      </div>
    </div>
  );
}

/** The box keeps for itself whether it is ticked: `Loca_LocationListItem` is not drawn again for that. */
function PickRow({ location }: { location: ListedLocation }) {
  // A click on the row is handed to the box as a real click, so it ends in the same `onChange` as
  // a click on the box, and `target.checked` already holds the new value there.
  const box = useRef<HTMLInputElement>(null);
  return (
    <Loca_LocationListItem
      location={location}
      onClick={() => box.current?.click()}
      leftCheckbox={
        <label className="CheckBox">
          <input
            ref={box}
            type="checkbox"
            aria-label={location.name}
            onChange={({ target }) => Plan_toggleRouteLocation(location.id, target.checked)}
          />
        </label>
      }
    />
  );
}
