import { err } from "../../../base/log/crash-report.ts";
import { createLogger } from "../../../base/log/create-logger.ts";
import type { Logger } from "../../../base/log/logger.ts";
import { Util_retry } from "../../../base/util/async.ts";
import { store } from "../../../storage/legacy-state/state-store.ts";
import type { LegacyReport } from "../../../storage/rows/legacy-report.ts";
import type { OpenReport } from "../../../storage/rows/open-report.ts";
import type { Post } from "../../../storage/rows/post.ts";
import { Uplo_prunePhotos } from "../../../sync/uploads/photos.ts";
import { Gami_awardReportComplete } from "../../points/awards.ts";
import { Post_reportPosts, Post_saveReportPost } from "../../posts/report-post.ts";
import { Todo_saveDoneReport } from "../../reports/done-reports.ts";
import { type FinishedVisit, finishedReportOfVisit } from "./finish-visit.ts";

type Discard = (visitId: string) => Promise<void>;

/** Ends a visit whose report is safe: what fails from now on is logged, and the person goes on. Gives its post. */
export async function endVisit(
  logger: Logger,
  finished: FinishedVisit,
  discard: Discard,
): Promise<Post | null> {
  const attempt = async <Result>(task: () => Promise<Result>): Promise<Result | null> => {
    try {
      return await task();
    } catch (error) {
      logger.error(error);
      return null;
    }
  };
  store.dispatch({ type: "SYNC_REPORTS" });
  const completion = finishedReportOfVisit(finished);
  const { reportClientId } = completion;
  await attempt(() => Todo_saveDoneReport(logger, completion));
  const stored = await attempt(() => Post_reportPosts(reportClientId).first());
  const post = stored ?? (await Post_saveReportPost(logger, completion));
  await attempt(() => Util_retry(5, Uplo_prunePhotos));
  if (!stored) Gami_awardReportComplete().catch(err); // once for each visit, however often its sending was cut off
  await attempt(() => Util_retry(5, () => discard(reportClientId)));
  return post;
}

/** Ends a visit whose sending was cut off after its report was stored. */
export async function endSentVisit(visit: OpenReport, report: LegacyReport, discard: Discard): Promise<void> {
  if (report.uploaded) return discard(visit.clientId); // the server has told of it
  const stepsCompleted = report.reportedActionList.reportedActions.length;
  const endDate = new Date(report.endDate!);
  await endVisit(createLogger("ActivityReportComplete"), { visit, endDate, stepsCompleted }, discard);
}
