import { Util_taskQueue } from "../../../base/util/async.ts";

/**
 * Everything that changes the open report, or opens forms, runs in this queue. In its turn it reads anew what is there.
 */
export const inTurn = Util_taskQueue();
