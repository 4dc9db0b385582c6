import { notBuilt } from "../../shell/not-built.ts";
import type { WorkOwner } from "./work-owner.ts";

/** Copies unfinished work to where it outlives a sign-out. The copies count only once they are confirmed. */
export const Devi_saveInProgressData: (owner?: WorkOwner) => Promise<void> = notBuilt(
  "Devi_saveInProgressData",
  Promise.resolve(),
);
