import { simpleError } from "../../base/log/crash-report.ts";
import { Util_hour, Util_longestTimer, Util_minute } from "../../base/util/time.ts";
import { User_isLoggedIn } from "../../session/user.ts";
import { DeviceDB_lookup } from "../../storage/device-db/device-db.ts";
import { DB_lookup } from "../../storage/main-db/lookup.ts";
import { Rpts_openReportRead } from "../../storage/main-db/open-report.ts";
import type { InactivitySettings } from "../../storage/rows/device-settings.ts";

export async function Auth_getInactivitySettings(): Promise<InactivitySettings> {
  return (await DeviceDB_lookup("inactivitySettings").get()) ?? { on: false, timeInMins: 5 };
}

let timer: ReturnType<typeof setTimeout> | undefined;

type Deps = {
  settings: typeof Auth_getInactivitySettings;
  lastActivity: () => Promise<Date | undefined>;
  openVisit: () => Promise<unknown>;
  hasUnsyncedData: () => Promise<boolean>;
  logout: () => Promise<void>;
};

/** Signs out after a time without input, unless work is open or unsent. Never fails to its caller. */
export async function Auth_checkInactivity(deps: Partial<Deps> = {}): Promise<void> {
  const {
    settings = Auth_getInactivitySettings,
    lastActivity = DB_lookup("lastActivity").get,
    openVisit = Rpts_openReportRead,
    // Each start checks, and hardly ever gets this far.
    hasUnsyncedData = async () => (await import("./unsynced.ts")).Sync_hasUnsyncedData(),
    logout = async () => (await import("./logout.ts")).Auth_logout(),
  } = deps;
  const checkAgainIn = (milliseconds: number) => {
    clearTimeout(timer);
    timer = setTimeout(() => Auth_checkInactivity(deps), Math.min(milliseconds, Util_longestTimer));
  };

  clearTimeout(timer);
  if (!User_isLoggedIn()) return;
  try {
    const { on, timeInMins } = await settings();
    if (!on) return;
    const now = Date.now();
    const last = (await lastActivity())?.getTime() ?? now;
    const remaining = last + timeInMins * Util_minute - now;
    if (remaining > 0) return checkAgainIn(remaining);
    if ((await openVisit()) || (await hasUnsyncedData())) return;
    logout().catch(simpleError);
  } catch (error) {
    simpleError(error);
    checkAgainIn(Util_hour);
  }
}
