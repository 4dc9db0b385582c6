import { notBuilt } from "../shell/not-built.ts";
import type { LegacyStore } from "../storage/legacy-db/legacy-store.ts";
import type { LocationTimeline } from "../storage/legacy-db/records.ts";

/** Brings down the timelines of the given locations, and keeps the events made on the device. */
export const Loca_syncTimelines: (
  legacyStore: LegacyStore,
  stored: LocationTimeline[],
  locationIds: number[],
  onChanged: () => void,
) => Promise<void> = notBuilt("Loca_syncTimelines", Promise.resolve());
