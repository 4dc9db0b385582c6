/*
 * Answers questions about the customer's preferences from the store on each call, with a missing
 * preference counting as off. Both image cache settings also need single-location mode.
 */
import { DS_getData } from "../store/get-data.ts";

export function Cust_isSingleLocationMode(): boolean {
  const override = ENV.locationPreferenceOverride;
  // Any override decides alone: "multiple" gives false even where the server says single.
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
