/*
 * Exports what notBuilt makes of this name and a resolved promise.
 */
import { notBuilt } from "../shell/not-built.ts";

export const pruneReports = notBuilt("pruneReports", Promise.resolve());
