import { notBuilt } from "../shell/not-built.ts";

/** Takes up the sign-in that the device remembers. */
export const Auth_restoreStoredLogin: () => Promise<void> = notBuilt(
  "Auth_restoreStoredLogin",
  Promise.resolve(),
);
