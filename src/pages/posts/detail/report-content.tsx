/*
 * Shows a post about a report: its parent report, the report itself, its subject, and a select for
 * its status. Much depends on whether the server has the report. `uploadedReport` answers that
 * from the post alone, `openUploaded` uses the answer for navigation here and in the comment box,
 * and `isOnServer` adds the report's row on the device to decide on the select.
 */
import { Base_commonDeps } from "../../../app-core/common-deps.ts";
import { withCachedImageUrl } from "../../../app-core/media/cached-image.tsx";
import { AppCore__ui__ReportSubject } from "../../../app-core/timeline/report-subject.tsx";
import { UI_showSnackbar } from "../../../app-core/ui/snackbar.tsx";
import { Shared_assetBase } from "../../../base/util/elements.ts";
import type { PostView } from "../../../domain/posts/post-view.ts";
import { I18N_pickCurrent } from "../../../i18n/inline-texts.ts";
import { I18N_slug } from "../../../i18n/translate.ts";
import { Rout_toPost } from "../../../router/routes/post.ts";
import { Rout_toReportView } from "../../../router/routes/report.ts";
import { Rout_toUnitContent } from "../../../router/routes/unit.ts";
import { Rpts_StatusSelect } from "../../finished-report/status-select.tsx";
import { Post_ReportPost } from "../parts/report-post-body.tsx";
import type { ShownPost } from "./use-post.ts";

type Props = {
  shown: ShownPost;
  routeToReturnHere: () => void;
  onStatusChange: (reportStatus: number) => Promise<void>;
};

/** The server's id of the post's report; none before the server has it. */
export function uploadedReport({ contentType, status, report }: PostView): number | undefined {
  // While the upload is pending, even a `report` that is set is ignored.
  return contentType === "report" && status !== "pendingReportUpload" ? report : undefined;
}

/** Opens a page about the post's report. When the server does not have the report yet, people are told to wait. */
export function openUploaded(post: PostView, open: (report: number) => void): void {
  const report = uploadedReport(post);
  // Compared with undefined and not tested for truth, so that an id of 0 would still open.
  if (report !== undefined) open(report);
  else UI_showSnackbar(I18N_pickCurrent({ enGB: "Please try again when you are online." }));
}

/** Only of a shared report does the upload state tell. Others are sent by another way, and known by their post. */
function isOnServer({ post, flowReport }: ShownPost): boolean {
  // Without a row on this device there is nothing here that could still wait to be sent, as with a
  // report from another device.
  if (!flowReport) return true;
  // A shared report in "pendingFinalisation" gives false even if its post is synced with report 7.
  // An unshared one in "pendingUpload" gives true with the same post.
  return flowReport.collaborators
    ? flowReport.uploadState === "uploaded"
    : uploadedReport(post) !== undefined;
}

export function ReportContent({ shown, routeToReturnHere, onStatusChange }: Props) {
  const { post, subjectUnit, parentPost } = shown;
  const { target, reportStatus, reportWorkflowId } = post;
  // `!= null` rejects null and undefined but accepts a status of 0. The select needs both values.
  const hasStatus = reportStatus != null && reportWorkflowId != null;
  // The check happens on the click: the button stays usable while the report waits, and answers
  // with a message instead of a page.
  const openReport = () => openUploaded(post, (report) => Rout_toReportView(report, routeToReturnHere));
  return (
    <>
      {parentPost && (
        <button type="button" onClick={() => Rout_toPost(parentPost.id, routeToReturnHere)}>
          <quelby-report-tile
            title-text={I18N_pickCurrent({ enGB: "Parent report" })}
            detail-text={I18N_slug(parentPost.reportWorkflowName)}
            image-url={`${Shared_assetBase()}shared/images/sub-task.svg`}
          />
        </button>
      )}
      <button type="button" className="Post_DetailPage_report" onClick={openReport}>
        <Post_ReportPost post={post} />
      </button>
      {subjectUnit && (
        <div>
          <div className="Post_DetailPage_label">{I18N_pickCurrent({ enGB: "Report subject" })}</div>
          <AppCore__ui__ReportSubject
            deps={Base_commonDeps()}
            unitName={subjectUnit.name}
            imageUrl={subjectUnit.data?.image}
            withCachedImageUrl={withCachedImageUrl}
            compact
            onClick={() => Rout_toUnitContent(subjectUnit.id, { ...target, unit: null }, routeToReturnHere)}
          />
        </div>
      )}
      {hasStatus && isOnServer(shown) && (
        <Rpts_StatusSelect
          reportWorkflowId={reportWorkflowId}
          initialReportStatusId={reportStatus}
          getReportOnlineId={() => uploadedReport(post)}
          onChange={onStatusChange}
        />
      )}
    </>
  );
}
