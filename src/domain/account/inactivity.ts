import { Plat_isAway, Plat_lastReturn } from "../../base/device/away.ts";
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
  isAway: typeof Plat_isAway;
  lastReturn: typeof Plat_lastReturn;
  loadSignOut: typeof loadSignOut;
};

/** This code is loaded on demand: the app checks at each start, and hardly ever signs anybody out. */
async function loadSignOut() {
  const [{ Sync_hasUnsyncedData }, { Auth_logout }] = await Promise.all([
    import("./unsynced.ts"),
    import("./logout.ts"),
  ]);
  return { hasUnsyncedData: Sync_hasUnsyncedData, logout: Auth_logout };
}

/** Signs out after a time without input, unless work is open or unsent. Never fails to its caller. */
export async function Auth_checkInactivity(deps: Partial<Deps> = {}): Promise<void> {
  const {
    settings = Auth_getInactivitySettings,
    lastActivity = DB_lookup("lastActivity").get,
    openVisit = Rpts_openReportRead,
    isAway = Plat_isAway,
    lastReturn = Plat_lastReturn,
    loadSignOut: load = loadSignOut,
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
    const remaining = async () => {
      if (isAway()) return Util_minute; // in the phone's camera, say: it may take longer than the set time
      const last = (await lastActivity())?.getTime() ?? Date.now();
      return Math.max(last, lastReturn()) + timeInMins * Util_minute - Date.now();
    };
    const early = await remaining();
    if (early > 0) return checkAgainIn(early);
    // The code is loaded before the last look at what the person is doing: they may begin something while it loads.
    const { hasUnsyncedData, logout } = await load();
    if ((await openVisit()) || (await hasUnsyncedData())) return;
    const late = await remaining();
    if (late > 0) return checkAgainIn(late);
    logout().catch(simpleError);
  } catch (error) {
    simpleError(error);
    checkAgainIn(Util_hour);
  }
}
