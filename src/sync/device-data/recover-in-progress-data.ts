import { notBuilt } from "../../shell/not-built.ts";

/** Gives a person's unfinished work back after a new sign-in. Never fails. */
export const Devi_recoverInProgressData: (customerId: number, userId: number) => Promise<void> = notBuilt(
  "Devi_recoverInProgressData",
  Promise.resolve(),
);
