import type { RecentUser, User } from "../../base/store/session-records.ts";
import { dayjs } from "../../i18n/dates.ts";
import { recentUsers } from "../../storage/device-db/device-db.ts";

const daysListed = 14;

/** Remembers on this device that the person signed in here. */
export async function Auth_rememberRecentUser(user: User): Promise<void> {
  const { id, email, name, profileImageUrl, profileCircleColor } = user;
  await recentUsers().put({
    id,
    email,
    name,
    profileImageUrl,
    profileCircleColor,
    lastActive: new Date(),
  } as RecentUser);
}

/** The accounts that were active on this device in the last fortnight. */
export async function Auth_recentUsers(): Promise<RecentUser[]> {
  const since = dayjs().subtract(daysListed, "day");
  return recentUsers()
    .filter(({ lastActive }) => since.isBefore(lastActive))
    .toArray();
}
