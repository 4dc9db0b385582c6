import { notBuilt } from "../base/not-built.ts";

/** Loads a location's timeline for the screen. */
export function Loca_setTimeline(_locationId: number): Promise<void> {
  return notBuilt("Loca_setTimeline", Promise.resolve())();
}

/** Loads the shown location's timeline again. */
export const Loca_updateCurrentTimeline: () => void = notBuilt("Loca_updateCurrentTimeline");
