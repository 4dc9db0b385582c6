import type { Bus } from "../shell/bus.ts";
import { notBuilt } from "../shell/not-built.ts";

/** Adds a location that only the server knows to the person's own. */
export function Loca_addLocationToUser(_locationId: number, _bus: Bus): Promise<void> {
  return notBuilt("Loca_addLocationToUser", Promise.resolve())();
}
