import type { Bus } from "../shell/bus.ts";
import { notBuilt } from "../shell/not-built.ts";

/** Adds a location that only the server knows to the person's own. */
export const Loca_addLocationToUser: (locationId: number, bus: Bus) => Promise<void> = notBuilt(
  "Loca_addLocationToUser",
  Promise.resolve(),
);
