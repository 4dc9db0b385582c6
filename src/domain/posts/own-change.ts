import type { Post } from "../../storage/rows/post.ts";

/** Whether a new text, or the deletion of the post, is still to be sent. */
export function Post_waitsWithChange({ status, lastModifiedType }: Post): boolean {
  return status === "pendingSync" && (lastModifiedType === "updated" || lastModifiedType === "deleted");
}

/**
 * The own change of a text, or the own deletion, as it still goes to the server, which has a later version. Nothing
 * when that version holds: only a comment renews a post's date and changes nothing else.
 */
export function Post_changeAfterComment(own: Post, theirs: Post): Post | undefined {
  if (!Post_waitsWithChange(own) || theirs.lastModifiedType !== "commented") return undefined;
  const { commentCount, serverSyncTime, lastModifiedAt } = theirs;
  return {
    ...own,
    commentCount,
    serverSyncTime,
    lastModifiedAt: new Date(lastModifiedAt.getTime() + 1),
  };
}
