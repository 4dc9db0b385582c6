import { Serv_isRefused } from "../../api/refusals.ts";
import { Serv_send, sendWatched } from "../../api/server-methods.ts";
import type { User } from "../../base/store/session-records.ts";
import { User_change, User_get } from "../../session/user.ts";
import { DB_lookup } from "../../storage/main-db/lookup.ts";
import { holdSession } from "../../sync/session.ts";

const unsent = () => DB_lookup("unsentPrefs");

export async function User_saveLanguage(language: string): Promise<void> {
  if (User_change("LanguageUpdated", { language })) await sendWatched("user.update", { language });
}

/** The preferences hold on this device at once. The server gets them now, or else with the next sync. */
export async function User_savePersonalise(
  audioTheme: string,
  vibrate: string,
  { send = Serv_send } = {},
): Promise<void> {
  const prefs = { ...User_get()?.prefs, audio_theme: audioTheme, vibrate };
  if (!User_change("PersonaliseUpdated", { prefs })) return;
  await unsent().set(prefs);
  await User_sendPreferences({ send });
}

/** Sends the preferences that the server has not taken yet. Refused ones are given up: its own record counts again. */
export async function User_sendPreferences({ send = Serv_send } = {}): Promise<void> {
  const session = holdSession();
  const prefs = await unsent().get();
  if (!prefs) return;
  try {
    await send("user.update", { prefs });
  } catch (error) {
    if (!Serv_isRefused(error)) return;
  }
  if (!session.isCurrent()) return;
  const isNewest = JSON.stringify(await unsent().get()) === JSON.stringify(prefs);
  if (isNewest) await unsent().set(null);
}

/** The server's record, with what it has not taken yet. */
export async function User_withUnsentPreferences(user: User): Promise<User> {
  const prefs = await unsent().get();
  return prefs ? { ...user, prefs } : user;
}
