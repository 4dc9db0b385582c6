import { notBuilt } from "../../shell/not-built.ts";
import type { WorkOwner } from "./work-owner.ts";

/** Copies finished work that still has to be sent, likewise. */
export const Devi_saveCompletedData: (owner?: WorkOwner) => Promise<void> = notBuilt(
  "Devi_saveCompletedData",
  Promise.resolve(),
);
