import { openFileDialog } from "../../base/device/file-dialog.ts";
import { QuietClientLogger } from "../../base/log/logger.ts";
import { DS_setData } from "../../base/store/data-store.ts";
import { DS_getData } from "../../base/store/get-data.ts";
import { markSignedIn } from "../../session/sign-in-mark.ts";
import { IDB_currentLegacyStore } from "../../storage/legacy-db/legacy-store.ts";
import {
  IDB_calendarEventsWrite,
  IDB_fixesWrite,
  IDB_reportsWrite,
  IDB_taskReportsWrite,
} from "../../storage/legacy-db/repositories.ts";
import { Stor_userWrite } from "../../storage/local-storage/stored-values.ts";
import { Rpts_openReportCreateFromOptions, Rpts_openReportWrite } from "../../storage/main-db/open-report.ts";
import type { TaskReport } from "../../storage/rows/visit-results.ts";
import { Acti_initialise } from "../visits/visit.ts";
import type { DebugDump } from "./debug-dump/build.ts";

/**
 * Takes a debug dump that a person picks into this device, for support staff: the app then shows what the dump's
 * person sees, with the present sign-in. The file holds what one `debug.dump` call sends.
 */
export async function loadDataDump({ pickFile = pickOneFile } = {}): Promise<void> {
  const file = await pickFile();
  const { localStorage, tables }: DebugDump = JSON.parse(JSON.parse(await file.text()).string);
  const { user } = localStorage;
  if (user) {
    // Otherwise the next start would take the data for somebody else's.
    await markSignedIn(user, DS_getData().customer!);
    Stor_userWrite(user);
  }
  await Promise.all([
    IDB_reportsWrite(new QuietClientLogger(), tables.reports ?? []),
    IDB_fixesWrite(tables.fixes),
    IDB_taskReportsWrite(tables.task_report?.map(withDate)),
    IDB_calendarEventsWrite(tables.calendar_events),
    openVisit(tables),
  ]);
  if (user) DS_setData("UserFetched", () => ({ user }));
  IDB_currentLegacyStore!.dispatch({ type: "SYNC_ALL" });
  await Acti_initialise(IDB_currentLegacyStore);
}

/** Without an open visit in the dump, the one on the device stays. */
async function openVisit({ backup, openReport }: DebugDump["tables"]): Promise<void> {
  if (backup) await Rpts_openReportCreateFromOptions(backup);
  else if (openReport?.clientId) await Rpts_openReportWrite(openReport);
}

/** In the dump it is a text. */
const withDate = (report: TaskReport): TaskReport => ({ ...report, date: new Date(report.date) });

async function pickOneFile(): Promise<File> {
  const [file] = await openFileDialog();
  if (!file) throw new Error("No files selected");
  return file;
}
