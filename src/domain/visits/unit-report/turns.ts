import { Util_taskQueue } from "../../../base/util/async.ts";

/** What changes the open report waits for its turn, and then reads the report again. */
export const inTurn = Util_taskQueue();
