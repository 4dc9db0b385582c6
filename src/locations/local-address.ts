import { notBuilt } from "../base/not-built.ts";

/** Puts the address of where the device is into the form of a new location. Tells whether one was found. */
export function Loca_getLocalAddress(): Promise<boolean> {
  return notBuilt("Loca_getLocalAddress", Promise.resolve(false))();
}
