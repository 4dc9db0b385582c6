/*
 * Measures the storage in use and reports each stage to the stores through the dispatcher, so
 * callers get no figures back. "loading" goes out first, then either "success" with the figures or
 * "failure" with a message.
 */
import { queryUsageAndQuota } from "../../../base/device/quota.ts";
import { AppDispatcher } from "../../../base/dispatcher.ts";
import { Logg_trackEvent } from "../../../base/log/analytics.ts";
import { Util_errorMessage } from "../../../base/util/errors.ts";
import type { StorageQuota } from "../../../domain/account/settings-store.ts";

export async function fetchQuota(): Promise<void> {
  Logg_trackEvent("Start", { label: "Sett.fetchQuota" });
  setQuota({ status: "loading" });
  try {
    // The query is awaited before the dispatch, so a rejection skips "success" and ends in the
    // catch.
    setQuota({ status: "success", ...(await queryUsageAndQuota()) });
  } catch (error) {
    setQuota({ status: "failure", message: String(Util_errorMessage(error)) });
  }
}

function setQuota(quota: StorageQuota): void {
  AppDispatcher.dispatch({ actionType: "SET_QUOTA", data: quota });
}
