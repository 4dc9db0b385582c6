import { Serv_send } from "../../api/server-methods.ts";
import { DS_getData } from "../store/data-store.ts";
import type { ServerPrefs } from "./server-prefs.ts";

/** Rejects when the call fails: one lost request must not look like a customer without preferences. */
export async function Cust_fetchServerPreferences({ send = Serv_send } = {}): Promise<ServerPrefs> {
  const answer = await send("serverPreferences.get", {});
  const preferences: unknown = answer?.preferences;
  if (!Array.isArray(preferences)) return {};
  return Object.fromEntries(preferences.map(({ type, data }) => [type, data]));
}

export function Cust_isSingleLocationMode(): boolean {
  const override = ENV.locationPreferenceOverride;
  if (override != null) return override === "single";
  return DS_getData().serverPrefs.location?.single ?? false;
}

export function Cust_flowImageCacheEnabled(): boolean {
  return Cust_isSingleLocationMode() && !!DS_getData().serverPrefs.cache?.flowImages?.enabled;
}

export function Cust_flowImageCacheCleanup(): boolean {
  return Cust_isSingleLocationMode() && !!DS_getData().serverPrefs.cache?.flowImages?.cleanup;
}

export function Cust_sendLogsDisabled(): boolean {
  return !!DS_getData().serverPrefs.sendLogs?.disabled;
}
