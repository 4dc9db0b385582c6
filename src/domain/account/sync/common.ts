/*
 * Brings shared data from the server into the device's databases. Sync_syncCommon starts its syncs
 * side by side and picks some of them by single-location mode; procedures, teams and report
 * statuses each hand Sync_incremental their stored parameters, a request, a write and a way to
 * clear. Ownerships and process flows hold the session themselves and check it between the answer
 * and the write, so that what was asked for in one session is not stored in another.
 */
import { Serv_send } from "../../../api/server-methods.ts";
import { httpClient } from "../../../api/service.ts";
import { Cust_isSingleLocationMode } from "../../../base/config/preferences.ts";
import { err, simpleError } from "../../../base/log/crash-report.ts";
import type { Logger } from "../../../base/log/logger.ts";
import {
  IDB_locationOwnershipsWrite,
  IDB_processFlowsWrite,
} from "../../../storage/legacy-db/repositories.ts";
import { DB_syncParams } from "../../../storage/main-db/lookup.ts";
import { procedures, reportStatus, teams } from "../../../storage/main-db/main-db.ts";
import { Sync_incremental } from "../../../sync/incremental.ts";
import { Imag_cacheImages, Imag_processFlowImageUrls } from "../../../sync/pictures/image-cache.ts";
import { putRows, writeAccepted } from "../../../sync/put-rows.ts";
import { holdSession } from "../../../sync/session.ts";
import { User_syncProfiles } from "../../../sync/user-profiles.ts";
import { Noti_syncNotifications } from "../../posts/notifications.ts";
import { Flow_sync } from "../../reports/flow-sync.ts";
import { Flow_bringUnitData } from "../../reports/unit-data.ts";
import { Unit_sync } from "../../workflows/unit-sync.ts";
import { WF_syncWorkflows } from "../../workflows/workflow-sync.ts";

/** The syncs that every sync and the login run; none of them lets a failure out. */
export async function Sync_syncCommon(logger: Logger): Promise<void> {
  logger.log("Sync_syncCommon start");
  // Held before the first request, so that the later checks are about the session in which this
  // run began.
  const session = holdSession();
  // Procedures are stored first: flow reports name them.
  const syncFlowReports = async () => {
    await Sync_procedures();
    if (session.isCurrent()) await Flow_sync();
  };
  const syncUnits = async () => {
    await Unit_sync();
    if (session.isCurrent()) await Flow_bringUnitData(logger);
  };
  // Promise.all would reject at the first failure without waiting for the rest, so the "done" line
  // depends on each sync handling its own errors.
  await Promise.all([
    User_syncProfiles(),
    WF_syncWorkflows(logger),
    syncFlowReports(),
    Sync_reportStatuses(),
    ...(Cust_isSingleLocationMode()
      ? [syncUnits(), Noti_syncNotifications(), Sync_teams()]
      : [Sync_locationOwnerships()]),
  ]);
  logger.log("Sync_syncCommon done");
}

export type ServerOwnership = {
  location: number;
  owners: { id: number; name: string; teams: unknown; lastReportDate?: string | Date | null }[];
};

export async function Sync_locationOwnerships(
  deps: Partial<{
    Serv_send: typeof Serv_send;
    IDB_locationOwnershipsWrite: typeof IDB_locationOwnershipsWrite;
    sentry: { err: typeof err };
  }> = {},
): Promise<void> {
  const use = { Serv_send, IDB_locationOwnershipsWrite, sentry: { err }, ...deps };
  const session = holdSession();
  // An error is reported only while the session is still current, and is not thrown on, so the
  // other syncs of Sync_syncCommon are not cut short.
  try {
    const answer = await use.Serv_send("v2.locations.getOwnerships", {});
    const ownerships: ServerOwnership[] = answer?.locationOwnerships ?? [];
    session.check();
    await writeAccepted(use.IDB_locationOwnershipsWrite, ownerships.map(toStoredOwnership));
  } catch (error) {
    if (session.isCurrent()) use.sentry.err(error);
  }
}

/**
 * A missing, null or empty date becomes null: new Date(null) would read as 1970, and new
 * Date(undefined) as an invalid date. An owner with id 3 and lastReportDate "2026-01-05" gets
 * userId 3 and a Date.
 */
const toStoredOwnership = ({ location, owners }: ServerOwnership) => ({
  locationId: location,
  owners: owners.map(({ id, name, teams, lastReportDate }) => ({
    userId: id,
    name,
    teams,
    lastReport: lastReportDate ? new Date(lastReportDate) : null,
  })),
});

export function Sync_procedures(): Promise<void> {
  return Sync_incremental({
    params: DB_syncParams("syncParamsProcedures"),
    tables: ["procedures"],
    sync: (cursor) => httpClient.syncProcedures(cursor, true),
    write: (answer) => putRows(procedures(), answer.procedures),
    // Unlike teams and report statuses, procedures that are already stored stay when a clear is
    // asked for.
    clear: async () => {},
  });
}

export function Sync_teams(): Promise<void> {
  return Sync_incremental({
    params: DB_syncParams("syncParamsTeams"),
    tables: ["teams"],
    sync: async (cursor) => {
      const { teams: syncedTeams, deletions, syncTime } = await httpClient.syncTeams(cursor.lastSyncTime);
      // Here `teams` is the cursor's own value handed back; the downloaded teams travel as
      // `syncedTeams`.
      return { syncedTeams, deletions, syncTime, teams: cursor.teams };
    },
    write: async ({ syncedTeams, deletions }) => {
      await putRows(
        teams(),
        syncedTeams.map((team) => ({ ...team, isDeleted: false })),
      );
      // Deleted teams stay as marked rows. The marking follows the put, which sets isDeleted to
      // false: the other way round, a team in both lists would end up as not deleted.
      await teams().where(":id").anyOf(deletions).modify({ isDeleted: true });
    },
    clear: () => teams().clear(),
  });
}

export function Sync_reportStatuses(): Promise<void> {
  return Sync_incremental({
    params: DB_syncParams("syncParamsReportStatuses"),
    tables: ["reportStatus"],
    sync: async (cursor) => ({
      ...(await httpClient.syncReportStatuses(cursor.lastSyncTime)),
      teams: cursor.teams,
    }),
    write: (answer) => putRows(reportStatus(), answer.reportStatuses),
    clear: () => reportStatus().clear(),
  });
}

/** Downloads the process flows that changed since the time in milliseconds. */
export async function Sync_processFlows(since: number, { send = Serv_send } = {}): Promise<void> {
  // Failures of the request, the check and the write reach the caller, unlike in
  // Sync_locationOwnerships. Only the caching of images, which is not waited for, has its errors
  // caught here.
  const session = holdSession();
  const { processFlows = [] } = await send("v2.processFlow.getAll", { since });
  session.check();
  await writeAccepted(IDB_processFlowsWrite, processFlows);
  Imag_cacheImages(Imag_processFlowImageUrls(processFlows)).catch(simpleError);
}
