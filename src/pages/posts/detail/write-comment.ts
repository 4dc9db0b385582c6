import { sendWatched } from "../../../api/server-methods.ts";
import { simpleError } from "../../../base/log/crash-report.ts";
import { Util_newId } from "../../../base/util/new-id.ts";
import {
  type CommentDraft,
  Post_forgetDraft,
  Post_keepDraft,
  Post_readDraft,
} from "../../../domain/posts/comment-drafts.ts";
import { Post_waitsWithChange } from "../../../domain/posts/own-change.ts";
import { Post_sync } from "../../../domain/posts/sync.ts";
import { changedNow } from "../../../domain/posts/text-posts.ts";
import { isDeepEqual } from "../../../engine/deep-equal.ts";
import { User_get } from "../../../session/user.ts";
import type { CommentContent } from "../../../shared/comment-editor/comment-content.ts";
import { posts } from "../../../storage/main-db/main-db.ts";
import { changeRow } from "../../../storage/transaction.ts";
import {
  type CommentTimelineEntry,
  Post_isCommentEntry,
  type PostComment,
} from "../comments/timeline-entries.ts";

const collaborators = { send: sendWatched, report: simpleError, sync: Post_sync as () => Promise<unknown> };

export type CommentWriter = ReturnType<typeof commentWriter>;

/** Sends comments on the post, each of them once. */
export function commentWriter(postId: string, deps: Partial<typeof collaborators> = {}) {
  const { send, report, sync } = { ...collaborators, ...deps };
  // Read at once: somebody may come back while their comment is still on its way, and send it again after that.
  let unsent: Promise<CommentDraft | undefined> = Post_readDraft(postId).catch((error) => void report(error));
  let arrivedAs: string | undefined;

  /**
   * Fails when the server does not confirm that it has the comment. The same text, sent again, keeps its id: the server
   * may have taken it, and only its answer was lost.
   */
  const write = async (text: CommentContent): Promise<PostComment> => {
    const draft = await unsent;
    const id = (isDeepEqual(draft?.text, text) && draft?.sentAs) || Util_newId();
    unsent = Promise.resolve({ text, sentAs: id });
    await Post_keepDraft(postId, { text, sentAs: id }).catch(report);
    await send("postComments.add", { id, post: postId, text }).catch((error) => {
      if (arrivedAs !== id) throw error;
    });
    unsent = Promise.resolve(undefined);
    await Post_forgetDraft(postId, id).catch(report);
    await countComment(postId).catch(report);
    void sync();
    return { id, text, createdAt: new Date(), createdBy: User_get()!.id, isDeleted: false };
  };

  /** Forgets the text that waits to be sent again, and gives it, if the timeline shows that it has arrived. */
  const takeArrived = async (timeline: CommentTimelineEntry[]): Promise<CommentContent | undefined> => {
    const waiting = unsent;
    const draft = await waiting;
    const isThere = timeline.some(
      (entry) => Post_isCommentEntry(entry) && entry.comment.id === draft?.sentAs,
    );
    if (!draft || !isThere || unsent !== waiting) return undefined;
    arrivedAs = draft.sentAs;
    unsent = Promise.resolve(undefined);
    await Post_forgetDraft(postId, arrivedAs).catch(report);
    return draft.text;
  };

  return { write, takeArrived };
}

async function countComment(postId: string): Promise<void> {
  await changeRow(posts(), postId, (post) => {
    if (!post) return undefined;
    const type = Post_waitsWithChange(post) ? post.lastModifiedType : "commented";
    const changed = { ...post, ...changedNow(post, type), commentCount: post.commentCount + 1 };
    // The post of a report that waits to be sent still has to be sent together with the report.
    return post.status === "pendingReportUpload" ? { ...changed, status: post.status } : changed;
  });
}
