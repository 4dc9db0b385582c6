/*
 * Collects the named tables, the open visit and a few stored values into one object, and turns
 * such an object into text. The object itself still holds passwords and tokens. They are taken out
 * only by dumpText, so whatever leaves the device has to go through it.
 */
import { queryUsageAndQuota } from "../../../base/device/quota.ts";
import { Logg_trackEvent } from "../../../base/log/analytics.ts";
import { droppedKeys, withoutSecrets } from "../../../base/log/secrets.ts";
import { appVersion } from "../../../base/settings.ts";
import type { User } from "../../../base/store/session-records.ts";
import { Util_errorMessage } from "../../../base/util/errors.ts";
import { IDB_connection } from "../../../storage/legacy-db/connection.ts";
import { IDB_currentLegacyStore } from "../../../storage/legacy-db/legacy-store.ts";
import { IDB_getAll } from "../../../storage/legacy-db/raw.ts";
import { Stor_userRead } from "../../../storage/local-storage/stored-values.ts";
import { Rpts_openReportRead } from "../../../storage/main-db/open-report.ts";
import { withShortImages } from "./short-images.ts";

/** The stores that a dump may hold. */
export const allTables = [
  "activities",
  "activities_tasks",
  "calendar_events",
  "fixes",
  "issues",
  "locationFocusLists",
  "location_timeline_events",
  "locations",
  "process_flows",
  "reports",
  "task_report",
  "unit_types",
  "units",
];

/** What support staff need to see what a person sees. */
export type DebugDump = {
  version: string;
  storage: string;
  tables: Record<string, any>;
  localStorage: { user: User | null; [key: string]: unknown };
};

export async function Sett_buildDebugDump(names: readonly string[]): Promise<DebugDump> {
  // Comes before any reading, so a single unknown name rejects the whole call.
  if (names.some((name) => !allTables.includes(name))) throw new Error("Unrecognized table");
  const readTable = async (name: string) => [name, await IDB_getAll(IDB_connection(), name)];
  // The open report is read first in the list, which separates it from the [name, rows] pairs that
  // Object.fromEntries takes below.
  const [openReport, ...tables] = await Promise.all([Rpts_openReportRead(), ...names.map(readTable)]);

  const legacyStore = IDB_currentLegacyStore!;
  // JSON leaves out undefined values, so null keeps the key visible in the text.
  const stored = (key: string) => legacyStore.getObj(key) ?? null;
  const lastUpdate = legacyStore.getLastUpdateName();
  const localStorage = {
    user: Stor_userRead(),
    nextDeletion: stored("nextDeletion"),
    [lastUpdate]: stored(lastUpdate),
  };
  return {
    version: appVersion,
    storage: await describeStorage(),
    tables: { ...Object.fromEntries(tables), ...(openReport && { openReport: withShortImages(openReport) }) },
    localStorage,
  };
}

async function describeStorage(): Promise<string> {
  Logg_trackEvent("Start", { label: "Sett.getQuotaInfo" });
  // A failed query puts its message in `storage`, and the rest of the dump is still built.
  try {
    const { usedBytes, grantedBytes } = await queryUsageAndQuota();
    return `Using ${usedBytes} of ${grantedBytes} bytes`;
  } catch (error) {
    return String(Util_errorMessage(error));
  }
}

/** The dump as it leaves the device: with nothing that would let anybody in. */
export function dumpText(dump: DebugDump, indentation?: number): string {
  // Returning undefined makes JSON.stringify leave the property out, at any depth. Secrets inside
  // longer strings, such as a token in a web address, are left to withoutSecrets, which works on
  // the finished text.
  const keep = (key: string, value: unknown) => (droppedKeys.includes(key) ? undefined : value);
  return withoutSecrets(JSON.stringify(dump, keep, indentation));
}
