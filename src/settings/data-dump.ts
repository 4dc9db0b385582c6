import { notBuilt } from "../base/not-built.ts";

/** Takes a debug dump that a person picks into this device, for support staff. */
export const loadDataDump = notBuilt("loadDataDump", Promise.resolve());
