import { notBuilt } from "../shell/not-built.ts";
import type { RecentUser, User } from "./records.ts";

/** Remembers on this device that the person signed in here. */
export const Auth_rememberRecentUser: (user: User) => Promise<void> = notBuilt(
  "Auth_rememberRecentUser",
  Promise.resolve(),
);

/** The accounts that were active on this device in the last fortnight. */
export const Auth_recentUsers: () => Promise<RecentUser[]> = notBuilt(
  "Auth_recentUsers",
  Promise.resolve([]),
);
