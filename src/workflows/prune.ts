import { notBuilt } from "../base/not-built.ts";

/** Deletes what ended more than two days ago. */
export const Flow_reportsPrune = notBuilt("Flow_reportsPrune", Promise.resolve());
