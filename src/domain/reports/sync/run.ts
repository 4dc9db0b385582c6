import type { Table } from "dexie";
import type { ApiService } from "../../../api/operations.ts";
import { Serv_isAnswerAboutReport } from "../../../api/refusals.ts";
import { Serv_apiWithLogger } from "../../../api/service.ts";
import type { Logger } from "../../../base/log/logger.ts";
import { DB_handle } from "../../../storage/main-db/main-db.ts";
import type { SyncSession } from "../../../sync/session.ts";

/** What the steps of one run share. They send and store only for the person with whom the run began. */
export type SyncRun = {
  logger: Logger;
  session: SyncSession;
  api: ApiService;
  /** Changes rows in one transaction: all of them, or none. A line logged inside would be lost. */
  change<Result>(tables: Table<any, any>[], work: () => Promise<Result>): Promise<Result>;
};

export function beginRun(
  logger: Logger,
  session: SyncSession,
  api: Partial<ApiService> = Serv_apiWithLogger(logger),
): SyncRun {
  return {
    logger,
    session,
    api: forSession(api, session),
    async change(tables, work) {
      session.check();
      return DB_handle().transaction("rw", tables, async () => work()); // it waits only for an async function
    },
  };
}

/** Nothing is asked, and no answer is used, once the person has left. */
function forSession(api: Partial<ApiService>, session: SyncSession): ApiService {
  const checked = Object.entries(api).map(([name, send]) => [
    name,
    async (...args: unknown[]) => {
      session.check();
      const answer = await (send as (...args: unknown[]) => unknown)(...args);
      session.check();
      return answer;
    },
  ]);
  return Object.fromEntries(checked);
}

/** Does the work for one report after another. What fails is logged, and holds up none of the others. */
export async function forEachReport(
  { session, logger }: SyncRun,
  ids: readonly string[],
  work: (id: string) => Promise<void>,
): Promise<void> {
  for (const id of ids) {
    try {
      session.check();
      await work(id);
    } catch (error) {
      session.check();
      if (Serv_isAnswerAboutReport(error)) logger.warn(error.message, { reportClientId: id });
      else logger.error(error, { reportClientId: id });
    }
  }
}
