import { sendWatched } from "../../api/server-methods.ts";
import type { Bus } from "../../base/bus.ts";
import { Logg_trackEvent } from "../../base/log/analytics.ts";
import { Util_unixTime } from "../../base/util/date-value.ts";
import { IDB_currentLegacyStore } from "../../storage/legacy-db/legacy-store.ts";
import { Sync_sync } from "../../sync/ask.ts";
import { holdSession } from "../../sync/session.ts";
import { Loca_dispatch, LocationStore } from "./location-store.ts";
import { Loca_getLocations } from "./own-locations.ts";
import { forgetRemoval } from "./remove-location.ts";

/** Adds a location that only the server knows to the person's own. Its rows show that it is on its way. */
export async function Loca_addLocationToUser(
  locationId: number,
  bus: Bus,
  { send = sendWatched, sync = Sync_sync } = {},
): Promise<void> {
  Logg_trackEvent("Start", { label: "location.addLocationToUser" });
  const session = holdSession();
  mark(locationId, true);
  try {
    await send("locations.addStore", { location: locationId });
    session.check();
    forgetRemoval(locationId);
    // The next sync asks for everything anew: what belongs to the new location may be older than the last one.
    for (const stamp of ["sync", "timeline"])
      IDB_currentLegacyStore!.setlastDBupdate(stamp, Util_unixTime(0));
    await sync("Location added", bus);
    await Loca_getLocations();
  } finally {
    if (session.isCurrent()) mark(locationId, false);
  }
}

/** Marks the location as on its way. The marks are read anew each time: other locations may be on their way, too. */
function mark(locationId: number, isOnItsWay: boolean): void {
  const marks = new Set(LocationStore.get().downloadingLocations);
  if (isOnItsWay) marks.add(locationId);
  else marks.delete(locationId);
  Loca_dispatch("SET_DOWNLOADING_LOCATIONS", marks);
}
