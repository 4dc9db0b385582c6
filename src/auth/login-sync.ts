import type { Bus } from "../shell/bus.ts";
import { notBuilt } from "../shell/not-built.ts";
import type { Customer, User } from "./records.ts";

/** The first full download after a sign-in. Never fails to its caller. */
export const Auth_loginSync: (bus: Bus) => Promise<void> = notBuilt("Auth_loginSync", Promise.resolve());

/** Fetches the signed-in person's record and makes it the current one. */
export const Auth_fetchUser: (customer: Customer) => Promise<{ user: User }> = notBuilt("Auth_fetchUser");

export const Auth_finishLogin: (user: User, bus: Bus) => Promise<void> = notBuilt(
  "Auth_finishLogin",
  Promise.resolve(),
);
