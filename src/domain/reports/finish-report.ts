import { AppCore_waitForIdle } from "../../app-core/ui/waits.ts";
import type { Bus } from "../../base/bus.ts";
import { createLogger } from "../../base/log/create-logger.ts";
import type { Logger } from "../../base/log/logger.ts";
import type { SectionSummary } from "../../engine/summary.ts";
import { Rout_readAddress } from "../../router/find-route.ts";
import { fromHere } from "../../router/from-here.ts";
import { hashHistory } from "../../router/history.ts";
import { Rout_toReportAction } from "../../router/routes/action.ts";
import { Rout_toPost } from "../../router/routes/post.ts";
import { Rout_replaceTodo, Rout_toTodo } from "../../router/routes/todo.ts";
import { Rout_setTodoReturn } from "../../router/tab-returns.ts";
import { DB_lookup } from "../../storage/main-db/lookup.ts";
import { DB_handle, flowAnswers, flowReports } from "../../storage/main-db/main-db.ts";
import type { Post } from "../../storage/rows/post.ts";
import { Sync_sync } from "../../sync/ask.ts";
import { Uplo_prunePhotos } from "../../sync/uploads/photos.ts";
import { completeStored } from "./life/complete.ts";
import { finaliseReport } from "./life/finalise.ts";
import type { FullFlowReport } from "./report-records.ts";
import { Flow_publishOpenStateChange, Flow_tellOtherTabs } from "./report-updates.ts";

/** Done: the report is handed over, the person is taken on unless they have gone elsewhere, and a sync runs. */
export async function Flow_reportDone(reportId: string, bus: Bus): Promise<void> {
  const logger = createLogger("Flow_reportDone");
  const goOn = fromHere();
  const { report, post } = await finaliseReport(logger, reportId);
  await DB_lookup("todoPageTab").set("done");
  Rout_setTodoReturn(null);
  const lead = () => leadOn(report, post);
  if (!goOn(lead)) {
    if (await isOnReport(reportId)) lead();
    else Flow_publishOpenStateChange(reportId, "completed"); // the to-do list may be on show by now
  }

  logger.log("waiting for idle");
  await AppCore_waitForIdle();
  logger.log("syncing");
  // The report is safe: what fails from here on is no failure of Done. The next regular sync tries again.
  await Sync_sync("Flow report completed", bus).catch(() => logger.warn("sync failed"));
  logger.log("pruning photos");
  await Uplo_prunePhotos().catch((error) => logger.error(error));
  logger.log("done");
}

/** Whether a page of the report in progress, or of a sub-task, is on show. Nobody can work there once it is finished. */
async function isOnReport(reportId: string): Promise<boolean> {
  const subTasks = await flowReports().where({ progenitorClientId: reportId }).primaryKeys();
  const { pathname } = Rout_readAddress(hashHistory.current());
  return [reportId, ...subTasks].some((id) => pathname.endsWith(`/${id}`));
}

/** Leads to where the work came from, or to the report's own page. */
function leadOn({ origin, scheduledInstance, previousReport }: FullFlowReport, post: Post | null): void {
  if (origin != null && scheduledInstance) {
    Rout_toReportAction(origin, scheduledInstance.id, Rout_replaceTodo);
  } else if (post) {
    Rout_toPost(post.id, Rout_replaceTodo, { previousReport });
  } else {
    Rout_toTodo();
  }
}

/** Completes a sub-task, and leads back to its parent. One that was changed after its Done stays open. */
export async function markReportAsCompleted(
  logger: Logger,
  reportId: string,
  { completedDate }: SectionSummary,
): Promise<void> {
  if (!completedDate)
    return logger.log("report has been changed after its end", { reportClientId: reportId });
  logger.log("marking report as completed", { reportClientId: reportId });
  await DB_handle().transaction("rw", [flowReports(), flowAnswers()], async () =>
    completeStored(reportId, completedDate),
  );
  Flow_tellOtherTabs({ type: "OpenStateChangeUpdate", reportId, openState: "completed" });
  logger.log("marked report as completed", { reportClientId: reportId });
}
