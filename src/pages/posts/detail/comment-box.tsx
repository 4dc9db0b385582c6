/*
 * Puts the box for new comments under a post once the users and the stored draft have been read. A
 * submitted text goes to the writer, and what that returns is added to the timeline. When the
 * timeline changes, the writer is asked for an arrived text, which is handed on to the box.
 */
import { useEffect, useState } from "react";
import { Base_commonDeps } from "../../../app-core/common-deps.ts";
import { PromiseState_useOnMount } from "../../../app-core/ui/promise-state.tsx";
import { simpleError } from "../../../base/log/crash-report.ts";
import type { UserProfile } from "../../../base/store/session-records.ts";
import { Util_withoutDeleted } from "../../../base/util/collections.ts";
import { Post_keepDraft, Post_readDraft } from "../../../domain/posts/comment-drafts.ts";
import type { PostView } from "../../../domain/posts/post-view.ts";
import { Rout_toNewReportAction } from "../../../router/routes/action.ts";
import type { CommentContent } from "../../../shared/comment-editor/comment-content.ts";
import { Post_CommentAdd } from "../comments/comment-add.tsx";
import { openUploaded } from "./report-content.tsx";
import type { PostTimeline } from "./use-timeline.ts";
import type { CommentWriter } from "./write-comment.ts";

type Props = {
  post: PostView;
  profiles: Promise<UserProfile[]>;
  timeline: PostTimeline;
  writer: CommentWriter;
};

/** Whether the server lacks the post. One that only has a change to send can be commented on. */
function isUnknownToServer({ status, serverSyncTime }: PostView): boolean {
  // "pendingSync" alone does not decide: with a `serverSyncTime` the post is known and the result
  // is false, without one it is true.
  return status === "pendingReportUpload" || (status === "pendingSync" && !serverSyncTime);
}

/** The box for new comments, and for new actions of a report. The server takes both only for posts that it has. */
export function CommentBox({ post, profiles, timeline, writer }: Props) {
  // Profiles without a name are left out. The draft is stored under the post's id, whereas drafts
  // of edited comments use the comment's id.
  const begun = PromiseState_useOnMount(Base_commonDeps(), async () => ({
    users: Util_withoutDeleted(await profiles).filter(({ name }) => name),
    draft: await Post_readDraft(post.id),
  }));
  const [arrived, setArrived] = useState<CommentContent>();
  useEffect(() => {
    // A timeline that has not loaded counts as empty. When no text comes back, the one that
    // arrived last stays in place.
    void writer.takeArrived(timeline.timeline ?? []).then((text) => text && setArrived(text));
  }, [writer, timeline.timeline]);
  // Offered for each post of a report, even before the server has it; the click then only shows a
  // message.
  const openNewAction = () => openUploaded(post, Rout_toNewReportAction);
  return begun.render(({ users, draft }) => (
    <Post_CommentAdd
      users={users}
      draft={draft?.text}
      onChange={(text) => void Post_keepDraft(post.id, { text }).catch(simpleError)}
      disabled={isUnknownToServer(post)}
      arrived={arrived}
      onSubmit={async (text) => timeline.add(await writer.write(text))}
      onNewAction={post.contentType === "report" ? openNewAction : undefined}
    />
  ));
}
