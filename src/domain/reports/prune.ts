import { createLogger } from "../../base/log/create-logger.ts";
import { DB_handle, DB_isWiped, flowAnswers, flowReports } from "../../storage/main-db/main-db.ts";
import type { FlowReport } from "../../storage/rows/flow-report.ts";
import { Uplo_releaseGroups } from "../../sync/uploads/queue.ts";
import { obsoleteReports } from "./life/obsolete-reports.ts";
import { Flow_hasPendingAnswers } from "./new-answers.ts";

const keptDays = 2;

/** Deletes the reports that ended more than two days ago, with their answers, unless the server lacks them. */
export async function Flow_reportsPrune({ now = new Date() } = {}): Promise<void> {
  if (DB_isWiped()) return;
  const logger = createLogger("Flow_reportsPrune");
  const twoDaysAgo = new Date(now);
  twoDaysAgo.setDate(twoDaysAgo.getDate() - keptDays);

  const { ids, answers } = await DB_handle().transaction("rw", [flowReports(), flowAnswers()], async () => {
    const reports = await flowReports().toArray();
    const ids = obsoleteReports(reports, await withUnsentAnswers(reports), twoDaysAgo);
    await flowReports().bulkDelete(ids);
    return { ids, answers: await flowAnswers().where("report").anyOf(ids).delete() };
  });
  logger.log("deleted reports", { count: ids.length, twoDaysAgo });
  logger.log("deleted report answers", { count: answers });
  await Uplo_releaseGroups(logger, ids);
}

/**
 * The reports with answers that still have to be sent. Answers of reports that are not shared go with the report, and
 * for a tree that has ended the server takes none.
 */
async function withUnsentAnswers(reports: FlowReport[]): Promise<Set<string>> {
  const unsent = new Set<string>();
  for (const { id, collaborators, doesNotNeedUpdates } of reports) {
    if (collaborators && !doesNotNeedUpdates && (await Flow_hasPendingAnswers(id))) unsent.add(id);
  }
  return unsent;
}
