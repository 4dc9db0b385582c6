/*
 * Draws a report inside a post: its icon, its name and its number of steps.
 */
import type { PostView } from "../../../domain/posts/post-view.ts";
import { I18N_slug, I18N_translateNamed } from "../../../i18n/translate.ts";
import "../posts.css";

type Props = { post: Pick<PostView, "reportTitle" | "reportWorkflowName" | "reportActivities"> };

/** The name of a report, and how many steps it has. */
export function Post_ReportPost({ post: { reportTitle, reportWorkflowName, reportActivities } }: Props) {
  // An empty title counts as none, because of ||, and the workflow's name is then shown through
  // I18N_slug. Without a number of activities the line reads 0 steps.
  return (
    <div className="Post_ReportPost">
      <img src="res/report-icon.svg" alt="" />
      <div>
        <div className="Post_ReportPost_name">{reportTitle || I18N_slug(reportWorkflowName)}</div>
        <div className="Post_ReportPost_steps">
          {I18N_translateNamed("Post.common.steps", { Number: reportActivities ?? 0 })}
        </div>
      </div>
    </div>
  );
}
