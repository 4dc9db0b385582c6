import type { Bus } from "../base/bus.ts";
import { notBuilt } from "../base/not-built.ts";

/** Adds a location that only the server knows to the person's own. */
export function Loca_addLocationToUser(_locationId: number, _bus: Bus): Promise<void> {
  return notBuilt("Loca_addLocationToUser", Promise.resolve())();
}
