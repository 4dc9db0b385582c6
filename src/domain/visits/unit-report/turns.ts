import { Util_taskQueue } from "../../../base/util/async.ts";

/** What changes the open report, or opens forms, waits for its turn, and then reads again what is there. */
export const inTurn = Util_taskQueue();
