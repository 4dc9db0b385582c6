/*
 * Sends prepared reports one after the other and records each success locally. For one report the
 * order is: send, mark the stored report, update its post, then mark the timeline event. A failure
 * of one report is logged and the loop goes on, while the session is checked between the steps, so
 * a run that may not continue stops before its next write.
 */
import { Serv_send } from "../../api/server-methods.ts";
import { Logg_startTimer, Logg_trackEvent } from "../../base/log/analytics.ts";
import { err } from "../../base/log/crash-report.ts";
import { createLogger } from "../../base/log/create-logger.ts";
import type { Logger } from "../../base/log/logger.ts";
import { posts } from "../../storage/main-db/main-db.ts";
import type { LegacyReport } from "../../storage/rows/legacy-report.ts";
import type { LocationTimeline } from "../../storage/rows/location-timeline.ts";
import { IDB_change } from "../../storage/transaction.ts";
import type { SyncSession } from "../../sync/session.ts";
import { Uplo_prunePhotos } from "../../sync/uploads/photos.ts";
import { type PreparedReport, Rpts_prepareReportsForUpload } from "./prepare-reports.ts";
import type { ReportWithEvent } from "./report-event.ts";

/** Sends the finished reports of visits. A refused one stays, and goes again with the next sync. */
export async function Rpts_upload(session: SyncSession): Promise<void> {
  Logg_trackEvent("Start", { label: "ReportsUpload" });
  const timer = Logg_startTimer();
  const logger = createLogger("Rpts_upload");
  const prepared = await Rpts_prepareReportsForUpload(logger);
  for (const report of prepared) {
    // Outside the `try`, so an error thrown here ends the whole run and does not count as the
    // failure of one report.
    session.check();
    try {
      await upload(report, session, logger);
    } catch (error) {
      // An error from a check inside `upload` lands here as well. Checking again first lets it
      // leave the loop before it is logged as a report's failure.
      session.check();
      logger.error(error, { reportClientId: report.reportToSend.clientId });
    }
  }
  await Uplo_prunePhotos();
  Logg_trackEvent("ReportsUploadEnd", {
    duration: timer.getDurationInWholeSeconds(),
    reportUploadsCount: prepared.length,
  });
  logger.log("done");
}

async function upload(
  { reportToSend, reportToSave }: PreparedReport,
  session: SyncSession,
  logger: Logger,
): Promise<void> {
  const reportClientId = reportToSend.clientId;
  const log = (message: string) => logger.log(message, { reportClientId });
  const { event, reportId } = reportToSave;
  // Covers a missing event as well as one without an online id. Nothing is sent or changed for
  // such a report.
  if (event?.onlineId == null) return log("report has no calendar event or it's not been uploaded");

  log("report to be uploaded");
  // A failed request becomes an undefined id, so it ends in the warning below and leaves the
  // stored report untouched.
  const { id } = await Serv_send("v2.reports.add", reportToSend).catch(() => ({ id: undefined }));
  session.check();
  if (id === undefined) return void logger.warn("report failed to be uploaded", { reportClientId });

  log("report uploaded successfully");
  // Builds on the row as it is stored now, not on the copy prepared before the request, so its
  // other fields keep their present values.
  await IDB_change<LegacyReport>(
    "reports",
    reportId!,
    (stored) => stored && { ...stored, event, onlineId: id, uploaded: true },
  );
  log("report updated report in idb");
  session.check();
  await posts()
    .where({ reportClientId })
    .modify((post) => {
      // Each post of the report gets the server's id, but only one that was waiting for this
      // upload changes its status.
      post.report = id;
      if (post.status === "pendingReportUpload") post.status = "synced";
    });
  log("report updated report post");
  session.check();
  await Sync_markTimelineReportUploaded(reportToSave);
}

/** The server's own event takes the place of the one that says that the report is on its way. */
export async function Sync_markTimelineReportUploaded({
  location,
  reportId,
}: ReportWithEvent): Promise<void> {
  if (location == null) return;
  try {
    await IDB_change<LocationTimeline>("location_timeline_events", location, (timeline) => {
      if (!timeline) return undefined;
      // The event stays in the list with its old `meta` replaced. Other events pass through
      // unchanged.
      const events = timeline.events.map((event) =>
        event.type === "report-uploading" && event.item?.reportId === reportId
          ? { ...event, meta: { redundant: true, localOnly: true } }
          : event,
      );
      return { ...timeline, events };
    });
  } catch (error) {
    // The report has been sent by now, so a failure here is reported on its own and does not reach
    // the caller.
    err(error, { tags: { context: "Failed to update timeline events" } });
  }
}
