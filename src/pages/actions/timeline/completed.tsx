/*
 * Draws the timeline's entry for a completed action, in one form for a completion by report and
 * one for a completion by text. Both begin with a person line whose sentence comes from
 * `completedBy`, given the set of texts that fits the form. The report form then looks up the post
 * and adds a link to it, while the text form adds what was written.
 */
import type { ReactNode } from "react";
import type { CommonDeps } from "../../../app-core/common-deps.ts";
import { UI_emphasised } from "../../../app-core/ui/emphasised.tsx";
import { PromiseState_useOnMount } from "../../../app-core/ui/promise-state.tsx";
import type { TextCompletion, WorkflowCompletion } from "../../../domain/actions/completion.ts";
import { Post_findReportPost } from "../../../domain/posts/report-post.ts";
import { I18N_pick } from "../../../i18n/inline-texts.ts";
import { User_get } from "../../../session/user.ts";
import { nameOf, PersonLine } from "./person-line.tsx";
import { Actn_ReportLink } from "./report-link.tsx";

type Props<Completion> = { deps: CommonDeps; completion: Completion };

/** Who completed the action with a report, and a link to the report's post, if the device has it. */
export function Actn_CompletedReport({
  deps,
  completion,
  routeToReturnHere,
}: Props<WorkflowCompletion> & { routeToReturnHere: () => void }) {
  const { reportClientId, report, by, at } = completion;
  // The post is looked up by the report's client id, apart from the person line, so who completed
  // the action is shown without waiting for it. If no post is found, the link is left out.
  const post = PromiseState_useOnMount(deps, () =>
    Post_findReportPost(deps.createLogger("CompletedReport.componentDidMount"), reportClientId),
  );
  return (
    <>
      <PersonLine person={by} at={at}>
        {completedBy(deps, by, completed)}
      </PersonLine>
      {post.render(
        (found) =>
          found && (
            <Actn_ReportLink
              deps={deps}
              post={found.id}
              report={report}
              knownTitle={found.reportTitle ?? found.reportWorkflowName}
              commentCount={found.commentCount}
              routeToReturnHere={routeToReturnHere}
            />
          ),
      )}
    </>
  );
}

export function Actn_CompletionText({ deps, completion }: Props<TextCompletion>) {
  // An empty or missing text leaves out the paragraph, but the sentence still says "commented".
  const { completionText, by, at } = completion;
  return (
    <>
      <PersonLine person={by} at={at}>
        {completedBy(deps, by, commented)}
      </PersonLine>
      {completionText && <p className="Actn_Timeline_comment">{completionText}</p>}
    </>
  );
}

const completed = {
  byReader: { enGB: "*You* have *completed this action*" },
  byColleague: { enGB: "{name} has *completed this action*" },
};
/**
 * Must keep the same two keys as `completed`, whose type `completedBy` asks for.
 */
const commented = {
  byReader: { enGB: "*You* have *completed this action* and *commented*" },
  byColleague: { enGB: "{name} has *completed this action* and *commented*" },
};

function completedBy(deps: CommonDeps, by: WorkflowCompletion["by"], texts: typeof completed): ReactNode {
  // Without a person it can't be the reader's own completion, so the colleague's text is used with
  // the placeholder name: "[deleted] has completed this action".
  const isOwn = !!by && by.userId === User_get()?.id;
  const text = I18N_pick(deps.language, isOwn ? texts.byReader : texts.byColleague);
  // The name is passed in both cases; the reader's texts have no `{name}` to put it in.
  return UI_emphasised(text, { name: nameOf(by, deps) });
}
