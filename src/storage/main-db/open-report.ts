import { Util_isoDateNow } from "../../base/util/date-value.ts";
import { E2E_OpenReportSaved } from "../../base/window-events.ts";
import { Rpts_createClientId } from "../legacy-db/report-ids.ts";
import { IDB_procedureRead } from "../legacy-db/repositories.ts";
import type { OpenReport } from "../rows/open-report.ts";
import { changeRow } from "../transaction.ts";
import { openReports } from "./main-db.ts";

/** At most one visit is open at a time. */
export const openReportKey = "openReportKey";

export async function Rpts_openReportRead(): Promise<OpenReport | undefined> {
  return openReports().get(openReportKey);
}

export async function Rpts_openReportWrite(report: OpenReport): Promise<void> {
  await openReports().put(report, openReportKey);
  E2E_OpenReportSaved();
}

/** Deletes the open visit, or only the named one if that is still open. */
export async function Rpts_openReportDelete(clientId?: string): Promise<void> {
  await openReports()
    .filter((report) => clientId === undefined || report.clientId === clientId)
    .delete();
}

/**
 * Changes the open visit as it is now stored; gives it when it was changed. What was meant for another visit comes
 * too late: that one was sent or thrown away.
 */
export async function Rpts_openReportChange(
  clientId: string | undefined,
  change: (report: OpenReport) => OpenReport | undefined,
): Promise<OpenReport | undefined> {
  let changed: OpenReport | undefined;
  await changeRow(openReports(), openReportKey, (report) => {
    changed = report && report.clientId === clientId ? change(report) : undefined;
    return changed;
  });
  if (changed) E2E_OpenReportSaved();
  return changed;
}

type Option = { id: string; options: any };

/** Opens the visit that an old version kept as a list of options; an incomplete list opens none. */
export async function Rpts_openReportCreateFromOptions(
  rows: readonly Option[],
  deps: Partial<{
    IDB_procedureRead: typeof IDB_procedureRead;
    Rpts_openReportWrite: typeof Rpts_openReportWrite;
    Util_isoDateNow: typeof Util_isoDateNow;
    Rpts_createClientId: typeof Rpts_createClientId;
  }> = {},
): Promise<void> {
  const use = { IDB_procedureRead, Rpts_openReportWrite, Util_isoDateNow, Rpts_createClientId, ...deps };
  const options = (id: string) => rows.find((row) => row.id === id)?.options;
  const actionTypes = options("tasks");
  const calendarEvent = options("activityEvent");
  const location = options("activityStore");
  const workflow = options("taskList");
  if (!actionTypes || !calendarEvent || !location || !workflow) return;

  const { campaign } = calendarEvent;
  await use.Rpts_openReportWrite({
    clientId: use.Rpts_createClientId(),
    startDate: use.Util_isoDateNow(),
    actionTypes,
    calendarEvent,
    location,
    // An event without a campaign has no key to read by.
    procedure: campaign == null ? undefined : await use.IDB_procedureRead(campaign),
    workflow,
    exhaustiveAnswers: null,
    flowUnitIds: {},
  });
}
