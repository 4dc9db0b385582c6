import { notBuilt } from "../shell/not-built.ts";

export type InactivitySettings = { on: boolean; timeInMins: number };

export const Auth_getInactivitySettings: () => Promise<InactivitySettings> = notBuilt(
  "Auth_getInactivitySettings",
  Promise.resolve({ on: false, timeInMins: 5 }),
);

/** Signs out after a time without input, unless work is open or unsent. Never fails to its caller. */
export const Auth_checkInactivity: () => Promise<void> = notBuilt("Auth_checkInactivity", Promise.resolve());
