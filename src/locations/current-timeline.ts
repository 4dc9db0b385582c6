import { notBuilt } from "../shell/not-built.ts";

/** Loads the shown location's timeline again. */
export const Loca_updateCurrentTimeline: () => void = notBuilt("Loca_updateCurrentTimeline");
