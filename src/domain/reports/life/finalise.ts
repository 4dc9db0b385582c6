/*
 * Turns a finished report and its completed sub-tasks into what the lists, the posts and the sync
 * read. The whole tree is loaded and converted first. Then the reports of one person go to the
 * legacy queue, posts are found or saved, and one transaction completes the report and files the
 * tree among the finished work. Other tabs hear of it after that, and the uploads are released
 * last.
 */
import type { Logger } from "../../../base/log/logger.ts";
import { User_get } from "../../../session/user.ts";
import { DB_handle, doneReports, flowAnswers, flowReports, posts } from "../../../storage/main-db/main-db.ts";
import type { Post } from "../../../storage/rows/post.ts";
import { Uplo_releaseGroups } from "../../../sync/uploads/queue.ts";
import { Cale_newEvent } from "../../planner/calendar-events.ts";
import {
  Post_findReportPost,
  Post_saveReportPost,
  Post_setReportPostActivities,
  Post_setReportPostInProgress,
} from "../../posts/report-post.ts";
import { type FinishedReport, Todo_doneReportRow, Todo_putDoneReport } from "../done-reports.ts";
import type { FullFlowReport } from "../report-records.ts";
import { Flow_tellOtherTabs } from "../report-updates.ts";
import { completeStored } from "./complete.ts";
import { toFinishedReport, toLegacyReport } from "./finished-report.ts";
import { loadFinishedTree } from "./finished-tree.ts";
import { handOver } from "./hand-over.ts";

type Finalised = { report: FullFlowReport; post: Post | null };

/**
 * Ends a report on the device, together with the completed sub-tasks below it. Nothing is written before all of them
 * are known to be in order. What was interrupted is done again by doing it once more.
 */
export async function finaliseReport(logger: Logger, reportId: string): Promise<Finalised> {
  logger.log("finalising report", { reportClientId: reportId });
  const { id: userId, office } = User_get()!;
  const tree = await loadFinishedTree(logger, reportId);
  // Keeps the order of the tree, with the report itself first: finished[0] and the first post
  // below rely on that.
  const finished = tree.map((report) => toFinishedReport(report, office));
  // The sync of shared reports brings the others to the server.
  const alone = tree.filter(({ collaborators }) => !collaborators);
  const now = new Date();
  // Throws for a report without its completion, so this has to come before the first write.
  const toSend = alone.map((report) =>
    toLegacyReport(report, office, Cale_newEvent(now, office!, report.workflow.id, report.procedure.id)),
  );

  // The queue is in the legacy database and cannot join the transaction below. A repeated attempt
  // replaces what is still unsent.
  await handOver(logger, toSend);
  const [post] = await Promise.all(finished.map((report) => findOrSavePost(logger, report)));
  const tables = [flowReports(), flowAnswers(), doneReports(), posts()];
  await DB_handle().transaction("rw", tables, async () => {
    // The status is read again here, as a cancellation may have come since the tree was loaded.
    // Throwing then rolls back the whole transaction. Only the top report needs completing, since
    // the sub-tasks in the tree are completed already.
    const isCompleted = await completeStored(reportId, finished[0]!.endDate);
    if (!isCompleted) throw new Error("The finished report has been cancelled");
    for (const report of finished) {
      const { reportClientId, stepsCompleted } = report;
      await Todo_putDoneReport(Todo_doneReportRow(report, { userId }));
      await Post_setReportPostInProgress(reportClientId, false);
      await Post_setReportPostActivities(reportClientId, stepsCompleted);
    }
  });
  Flow_tellOtherTabs({ type: "OpenStateChangeUpdate", reportId, openState: "completed" });
  logger.log("finalised report", { reportClientId: reportId, subTasksCount: tree.length - 1 });
  await Uplo_releaseGroups(
    logger,
    alone.map(({ id }) => id),
  );
  return { report: tree[0]!, post: post ?? null };
}

async function findOrSavePost(logger: Logger, report: FinishedReport): Promise<Post | null> {
  return (
    (await Post_findReportPost(logger, report.reportClientId)) ?? (await Post_saveReportPost(logger, report))
  );
}
