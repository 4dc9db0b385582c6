/*
 * Reads single preferences of the given user or, by default, the store's, allowing for missing
 * parts.
 */
import { DS_getData } from "./get-data.ts";
import type { User } from "./session-records.ts";

type WithUser = { user: User | null };

export function User_audioTheme({ user }: WithUser = DS_getData()): string | null {
  return user?.prefs?.audio_theme || null;
}

export function User_vibrateOn({ user }: WithUser = DS_getData()): boolean {
  return user?.prefs?.vibrate === "on";
}
