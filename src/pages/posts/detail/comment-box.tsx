import { Base_commonDeps } from "../../../app-core/common-deps.ts";
import { PromiseState_useOnMount } from "../../../app-core/ui/promise-state.tsx";
import type { UserProfile } from "../../../base/store/session-records.ts";
import { Util_withoutDeleted } from "../../../base/util/collections.ts";
import type { PostView } from "../../../domain/posts/post-view.ts";
import { Rout_toNewReportAction } from "../../../router/routes/action.ts";
import type { CommentContent } from "../../../shared/comment-editor/comment-content.ts";
import { Post_CommentAdd } from "../comments/comment-add.tsx";
import { openUploaded } from "./report-content.tsx";

type Props = {
  post: PostView;
  profiles: Promise<UserProfile[]>;
  onSubmit: (text: CommentContent) => Promise<void>;
};

/** A change that waits keeps nobody from commenting. */
function isUnknownToServer({ status, serverSyncTime }: PostView): boolean {
  return status === "pendingReportUpload" || (status === "pendingSync" && !serverSyncTime);
}

/** The server takes no comment on a post, and no action of a report, that it doesn't know yet. */
export function CommentBox({ post, profiles, onSubmit }: Props) {
  const mentionable = PromiseState_useOnMount(Base_commonDeps(), async () =>
    Util_withoutDeleted(await profiles).filter(({ name }) => name),
  );
  const openNewAction = () => openUploaded(post, Rout_toNewReportAction);
  return mentionable.render((users) => (
    <Post_CommentAdd
      users={users}
      disabled={isUnknownToServer(post)}
      onSubmit={onSubmit}
      onNewAction={post.contentType === "report" ? openNewAction : undefined}
    />
  ));
}
