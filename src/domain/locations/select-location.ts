import { Logg_trackEvent } from "../../base/log/analytics.ts";
import { Loca_dispatch, LocationStore } from "./location-store.ts";

/** Makes one of the person's locations the one whose pages are open. */
export function Loca_setLocation(id: number): void {
  Logg_trackEvent("Start", { label: "location.setLocation" });
  if (LocationStore.get().selectedLocation?.id !== id) Loca_dispatch("SELECT_LOCATION", id);
}

/** The next start at the location is not for the planned visit by way of which the person came. */
export function Loca_clearSelectedEvent(): void {
  Logg_trackEvent("Start", { label: "location.clearSelectedEvent" });
  Loca_dispatch("SET_REPORT_FOCUSLIST", undefined);
  Loca_dispatch("SET_REPORT_EVENT", undefined);
}
