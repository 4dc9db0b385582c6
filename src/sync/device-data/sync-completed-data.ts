import { notBuilt } from "../../shell/not-built.ts";

/** Sends what earlier people of this device left unsent. */
export const Devi_syncCompletedData: () => Promise<void> = notBuilt(
  "Devi_syncCompletedData",
  Promise.resolve(),
);
