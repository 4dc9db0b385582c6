import { notBuilt } from "../shell/not-built.ts";

/** Whether anything on the device still has to reach the server. */
export const Sync_hasUnsyncedData: () => Promise<boolean> = notBuilt(
  "Sync_hasUnsyncedData",
  Promise.resolve(false),
);
