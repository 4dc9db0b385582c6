/*
 * Answers questions about the signed-in person from the data store, and declares the actions that
 * save or fetch user data. The readers take an optional object with a `user`; when it is left out,
 * they use the store's data, looked up anew at each call. A null user means that nobody is signed
 * in, and the readers then give null, false or "en-GB" instead of failing.
 */
import { notBuilt } from "../shell/not-built.ts";
import { DS_getData } from "../shell/store/data-store.ts";
import type { AppPrivilege, User, UserProfile } from "./records.ts";

type WithUser = { user: User | null };

export function User_get({ user }: WithUser = DS_getData()): User | null {
  return user;
}

export function User_isLoggedIn({ user }: WithUser = DS_getData()): boolean {
  return user !== null;
}

export function User_audioTheme({ user }: WithUser = DS_getData()): string | null {
  // An empty theme also becomes null, which `??` would let through.
  return user?.prefs?.audio_theme || null;
}

export function User_vibrateOn({ user }: WithUser = DS_getData()): boolean {
  // The preference is text, and anything but "on" counts as off.
  return user?.prefs?.vibrate === "on";
}

export function User_hasAppPrivilege(privilege: AppPrivilege, { user }: WithUser = DS_getData()): boolean {
  return user?.privs?.app?.includes(privilege) ?? false;
}

export function User_language({ user }: WithUser = DS_getData()): string {
  // The fallback is for nobody being signed in; a person's own value is returned as it is.
  return user ? (user.language as string) : "en-GB";
}

export function User_locale({ user }: WithUser = DS_getData()): string {
  return user ? (user.locale as string) : "en-GB";
}

export const User_setTotalPoints: (total: number) => void = notBuilt("User_setTotalPoints");

export const User_savePersonalise: (audioTheme: string, vibrate: string) => Promise<void> = notBuilt(
  "User_savePersonalise",
  Promise.resolve(),
);

export const User_saveLanguage: (language: string) => Promise<void> = notBuilt(
  "User_saveLanguage",
  Promise.resolve(),
);

export const User_syncProfiles: () => Promise<void> = notBuilt("User_syncProfiles", Promise.resolve());

/** The stored profiles among the given people, also those of people who left. */
export const User_getProfilesByIds: (userIds: number[]) => Promise<Map<number, UserProfile>> = notBuilt(
  "User_getProfilesByIds",
  Promise.resolve(new Map()),
);

export const User_getActiveProfiles: () => Promise<UserProfile[]> = notBuilt(
  "User_getActiveProfiles",
  Promise.resolve([]),
);
