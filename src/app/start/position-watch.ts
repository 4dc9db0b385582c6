import { type LegacyEntityStore, selectCoordinates } from "../../storage/legacy-state/state-store.ts";

declare global {
  /** The desktop host defines it, and calls what the app puts in its place. */
  var onWinGeolocate: ((lat: number, lon: number) => void) | undefined;
}

/** Tells the older pages where the device is. A change counts from the fourth decimal, about ten metres. */
export function watchPosition(lists: LegacyEntityStore, geolocation = navigator.geolocation): void {
  const set = (lat: number, lon: number) => void lists.dispatch({ type: "common_COORDINATES_SET", lat, lon });
  if (globalThis.onWinGeolocate) {
    globalThis.onWinGeolocate = set;
    return;
  }

  const follow = ({ coords }: Partial<GeolocationPosition>) => {
    const known = selectCoordinates(lists.getState());
    if (coords) {
      const { latitude, longitude } = coords;
      if (!isSame(latitude, known.lat) || !isSame(longitude, known.lon)) set(latitude, longitude);
      return;
    }
    console.warn("Invalid coordinates received");
    if (known.lat !== null || known.lon !== null) lists.dispatch({ type: "common_COORDINATES_INVALIDATE" });
  };
  const watch = () => {
    const id = geolocation.watchPosition(
      (position) => follow(position ?? {}),
      ({ message, code }) => {
        console.error(`Coordinates error: ${message}`);
        if (code !== permissionDenied) return;
        geolocation.clearWatch(id);
        document.addEventListener("resume", watch, { once: true }); // people allow it in the device's settings
      },
      { enableHighAccuracy: true, maximumAge: Number.POSITIVE_INFINITY },
    );
  };
  if (geolocation) watch();
}

const permissionDenied = 1;

const isSame = (a: number | null, b: number | null) => a?.toFixed(4) === b?.toFixed(4);
