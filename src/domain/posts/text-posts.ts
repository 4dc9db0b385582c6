import { simpleError } from "../../base/log/crash-report.ts";
import type { PostTarget } from "../../router/post-targets.ts";
import { User_get } from "../../session/user.ts";
import { posts } from "../../storage/main-db/main-db.ts";
import type { Post } from "../../storage/rows/post.ts";
import { changeRow } from "../../storage/transaction.ts";
import { Post_newPostId } from "./server-post.ts";
import { Post_targetToFields } from "./target-fields.ts";

/** Stores the text for the sync of posts. Nothing when it cannot be stored; that is reported. */
export async function Post_createTextPost(
  target: PostTarget,
  text: string,
  { report = simpleError } = {},
): Promise<Post | undefined> {
  try {
    const now = new Date();
    const userId = User_get()!.id;
    const post: Post = {
      id: Post_newPostId(),
      ...Post_targetToFields(target),
      createdAt: now,
      createdBy: userId,
      lastModifiedAt: now,
      lastModifiedBy: userId,
      lastModifiedType: "created",
      serverSyncTime: null,
      isDeleted: false,
      commentCount: 0,
      contentType: "text",
      text,
      status: "pendingSync",
    };
    await posts().add(post);
    return post;
  } catch (error) {
    report(error);
    return undefined;
  }
}

/** Fails when the text could not be stored: it must not be lost with its form. */
export async function Post_editTextPost(postId: string, text: string): Promise<void> {
  await changeRow(posts(), postId, (post) => {
    if (!post) throw new Error("Edited post has been hard deleted");
    if (post.status === "syncFailed") throw new Error("Edited post has previously failed to upload");
    if (post.contentType !== "text") throw new Error("Edited post is not a text");
    return { ...post, ...changedNow(post, "updated"), text };
  });
}

/** The fields of a new version. The device's clock may be behind that of whoever wrote the last one. */
export function changedNow(
  post: Post,
  lastModifiedType: Post["lastModifiedType"],
): Pick<Post, "lastModifiedAt" | "lastModifiedBy" | "lastModifiedType" | "status"> {
  const later = Math.max(Date.now(), post.lastModifiedAt.getTime() + 1);
  return {
    lastModifiedAt: new Date(later),
    lastModifiedBy: User_get()!.id,
    lastModifiedType,
    status: "pendingSync",
  };
}
