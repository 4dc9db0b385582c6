import { notBuilt } from "../shell/not-built.ts";

/** Wipes the signed-in person's data from the device. Later callers share the run that is going on. */
export const Auth_cleanse: (options?: { keepUploads?: boolean }) => Promise<void> = notBuilt(
  "Auth_cleanse",
  Promise.resolve(),
);
