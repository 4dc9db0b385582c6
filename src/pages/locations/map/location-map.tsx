/*
 * Joins the React world to a MapView, which lives outside React's drawing. The first effect makes
 * the map once, and the later ones pass on the position, the first view and the pins. They run in
 * the order in which they are written, so the map exists before the others use it. Moves of the
 * map start a search whose results come back through the store.
 */
import { useEffect, useRef } from "react";
import { useLegacyState } from "../../../app-core/use-legacy-state.ts";
import { type ListedLocation, Loca_withDistance } from "../../../domain/locations/with-distance.ts";
import { User_hasAppPrivilege } from "../../../session/user.ts";
import { firstView } from "./first-view.ts";
import { MapView } from "./map-view.ts";
import { clearMapLocations, Loca_searchMapBounds } from "./search-bounds.ts";

type LocationMapProps = {
  ownLocations: readonly ListedLocation[];
  ownLocationIds: ReadonlySet<number>;
  selectedLocation: ListedLocation | null;
  onMarkerClick: (location: ListedLocation) => void;
  dismissLocation: () => void;
  /**
   * Takes the place of the real search when given, for example in a test.
   */
  search?: typeof Loca_searchMapBounds;
};

/** A map of the person's own locations. Who manages locations also sees those of others in the part that it shows. */
export function Loca_LocationMap(props: LocationMapProps) {
  const { ownLocations, ownLocationIds, selectedLocation } = props;
  const lat = useLegacyState(({ common }) => common.lat);
  const lon = useLegacyState(({ common }) => common.lon);
  const found = useLegacyState(({ location }) => location.mapLocations);
  const place = useRef<HTMLDivElement>(null);
  const view = useRef<MapView>(undefined);
  const latest = useRef({ ...props, lat, lon });
  // The map's handlers are made once, at the start. They read this ref and so see the props and
  // position of the last draw instead of the first.
  latest.current = { ...props, lat, lon };

  useEffect(() => {
    const { lat, lon, ownLocations } = latest.current;
    view.current = new MapView(place.current!, firstView(lat, lon, ownLocations), {
      onMove: (map) => void (latest.current.search ?? Loca_searchMapBounds)(map),
      onBackgroundTap: () => latest.current.dismissLocation(),
      // A pin holds a plain location; its distance is worked out at the tap, from the position at
      // that moment.
      onPinTap: (location) => {
        const { lat, lon, onMarkerClick } = latest.current;
        onMarkerClick(Loca_withDistance(lat, lon)(location));
      },
    });
    // Clearing the store as well keeps the next map from starting with what this one found.
    return () => {
      view.current!.remove();
      clearMapLocations();
    };
  }, []);

  useEffect(() => view.current!.setPosition(lat, lon), [lat, lon]);

  // After a restart the map may be there before the locations are read.
  const hasOwn = ownLocations.length > 0;
  useEffect(() => {
    const { lat, lon, ownLocations } = latest.current;
    if (hasOwn) view.current!.beginWith(firstView(lat, lon, ownLocations));
  }, [hasOwn]);

  // An empty result also means own locations, as happens when the map is zoomed out too far to
  // search. The array itself matters: Pins groups the locations anew when it gets another one.
  const shown = User_hasAppPrivilege("manageLocations") && found.length > 0 ? found : ownLocations;
  useEffect(
    () => view.current!.pins.show(shown, ownLocationIds, selectedLocation?.id),
    [shown, ownLocationIds, selectedLocation?.id],
  );

  return <div className="Loca_LocationMap" ref={place} />;
}
