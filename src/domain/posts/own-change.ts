import type { Post } from "../../storage/rows/post.ts";

/**
 * The own change of a text, or the own deletion, as it still goes to the server, which has a later version. Nothing
 * when that version holds: only a comment renews a post's date and changes nothing else.
 */
export function Post_changeAfterComment(own: Post, theirs: Post): Post | undefined {
  const isOwnChange = own.lastModifiedType === "updated" || own.lastModifiedType === "deleted";
  if (!isOwnChange || theirs.lastModifiedType !== "commented") return undefined;
  const { commentCount, serverSyncTime, lastModifiedAt } = theirs;
  return {
    ...own,
    commentCount,
    serverSyncTime,
    lastModifiedAt: new Date(lastModifiedAt.getTime() + 1),
    status: "pendingSync",
  };
}
