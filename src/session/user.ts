/*
 * Reads the signed-in person from the data store and changes that record in the store and in local
 * storage together. The readers take the current data by default, or a state that the caller
 * passes in, and have an answer for nobody, too. The profiles of other people come from the main
 * database.
 */
import { DS_setData } from "../base/store/data-store.ts";
import type { DataEvent } from "../base/store/events.ts";
import { DS_getData } from "../base/store/get-data.ts";
import type { AppPrivilege, User, UserProfile } from "../base/store/session-records.ts";
import { Util_compareTexts } from "../base/util/texts.ts";
import { Stor_userWrite } from "../storage/local-storage/stored-values.ts";
import { userProfiles } from "../storage/main-db/main-db.ts";

type WithUser = { user: User | null };

export function User_get({ user }: WithUser = DS_getData()): User | null {
  return user;
}

export function User_isLoggedIn({ user }: WithUser = DS_getData()): boolean {
  return user !== null;
}

export function User_hasAppPrivilege(privilege: AppPrivilege, { user }: WithUser = DS_getData()): boolean {
  // A missing user, `privs` or `app` list counts as no privilege.
  return user?.privs?.app?.includes(privilege) ?? false;
}

export function User_language({ user }: WithUser = DS_getData()): string {
  return user?.language ?? "en-GB";
}

export function User_locale({ user }: WithUser = DS_getData()): string {
  return user?.locale ?? "en-GB";
}

/** The teams that the person belongs to or looks after. */
export function User_teamIds({ user }: WithUser = DS_getData()): number[] {
  // Nobody signed in gives an empty list. A team in both lists comes out twice: administrated 4
  // and 5 with member of 5 gives 4, 5, 5.
  const { teams = [], administratedTeams = [] } = user ?? {};
  return [...administratedTeams, ...teams].map(({ id }) => id);
}

export function User_setTotalPoints(totalPoints: number): void {
  User_change("TotalPointsUpdated", { totalPoints });
}

/** Changes the device's record of the person. False when nobody is signed in. */
export function User_change(event: DataEvent, changes: Partial<User>): boolean {
  const current = User_get();
  if (!current) return false;
  // A shallow merge into a new object: a nested value such as `prefs` is replaced whole, so the
  // caller must pass all of it.
  const user = { ...current, ...changes };
  DS_setData(event, () => ({ user }));
  Stor_userWrite(user);
  return true;
}

/** The stored profiles among the given people, also those of people who left. */
export async function User_getProfilesByIds(userIds: number[]): Promise<Map<number, UserProfile>> {
  const profiles = await userProfiles().where("userId").anyOf(userIds).toArray();
  // An id without a stored profile has no entry in the map, so `get` gives undefined for it.
  return new Map(profiles.map((profile) => [profile.userId, profile]));
}

export async function User_getActiveProfiles(): Promise<UserProfile[]> {
  const profiles = await userProfiles()
    .filter(({ isDeleted }) => !isDeleted)
    .toArray();
  return profiles.sort((one, other) => Util_compareTexts(one.name, other.name));
}
