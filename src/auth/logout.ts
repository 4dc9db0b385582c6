import { notBuilt } from "../shell/not-built.ts";

/** Signs out, here and on the sign-on server, and wipes the person's data. */
export const Auth_logout: () => Promise<void> = notBuilt("Auth_logout", Promise.resolve());

/** Keeps what has not been sent on the device, then signs out. Never fails to its caller. */
export const Auth_safeLogout: () => Promise<void> = notBuilt("Auth_safeLogout", Promise.resolve());
