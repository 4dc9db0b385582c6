/*
 * Draws a button that leads to a report's post, with the report's title and, if known, its number
 * of comments. The title is fetched by the report's id, and `knownTitle` stands in when that
 * yields none. A press hands `routeToReturnHere` on to the post's route, for the way back.
 */
import type { CommonDeps } from "../../../app-core/common-deps.ts";
import { AppCore_renderAsync } from "../../../app-core/ui/render-async.tsx";
import { Rpts_fetchTitle } from "../../../domain/reports/report-title.ts";
import { I18N_pick } from "../../../i18n/inline-texts.ts";
import { I18N_slug } from "../../../i18n/translate.ts";
import { Rout_toPost } from "../../../router/routes/post.ts";

type Props = {
  deps: CommonDeps;
  post: string;
  /** The report's id on the server. */
  report?: number;
  /** The title when the server does not give one. */
  knownTitle?: string;
  /**
   * Undefined hides the count, whereas 0 is shown, as "0 comments".
   */
  commentCount?: number;
  routeToReturnHere: () => void;
};

/** Leads to a report's post, and from there back here. */
export function Actn_ReportLink(props: Props) {
  const { deps, post, report, knownTitle, commentCount, routeToReturnHere } = props;
  // Without a server id there is nothing to ask for. The null makes the title fall back to
  // `knownTitle`, and to an empty text if that is missing too.
  const fetchTitle = async () => (report === undefined ? null : Rpts_fetchTitle(report));
  return AppCore_renderAsync(deps, String(report), fetchTitle, (title) => (
    <button type="button" className="Actn_ReportLink" onClick={() => Rout_toPost(post, routeToReturnHere)}>
      <ReportIcon />
      <span>
        <span className="Actn_ReportLink_title">{I18N_slug(title ?? knownTitle ?? "")}</span>
        {commentCount !== undefined && (
          <span className="Actn_ReportLink_comments">{comments(deps, commentCount)}</span>
        )}
      </span>
    </button>
  ));
}

function comments({ language }: CommonDeps, count: number): string {
  // Just 1 takes the singular: 1 gives "1 comment", while 0 and 2 give "0 comments" and "2
  // comments".
  const word =
    count === 1 ? I18N_pick(language, { enGB: "comment" }) : I18N_pick(language, { enGB: "comments" });
  return `${count} ${word}`;
}

function ReportIcon() {
  return (
    <svg width="32" height="41" viewBox="0 0 32 41" fill="none" aria-hidden="true">
      <path d="M3 1h18l10 10v26a3 3 0 0 1-3 3H3a2 2 0 0 1-2-2V3a2 2 0 0 1 2-2z" fill="#dce8f7" />
      <path d="M21 1l10 10H23a2 2 0 0 1-2-2z" fill="#a9c2e0" />
      <path d="M7 18h18M7 24h18M7 30h11" stroke="var(--grey3)" strokeWidth="2" strokeLinecap="round" />
    </svg>
  );
}
