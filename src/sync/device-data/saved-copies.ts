import { notBuilt } from "../../shell/not-built.ts";

/** The originals are about to be deleted: from now on the saved copies are the work. */
export const Devi_confirmSavedCopies: () => Promise<void> = notBuilt(
  "Devi_confirmSavedCopies",
  Promise.resolve(),
);

/** The originals stay where they are: forgets copies that were never confirmed. */
export const Devi_discardSavedCopies: () => Promise<void> = notBuilt(
  "Devi_discardSavedCopies",
  Promise.resolve(),
);
