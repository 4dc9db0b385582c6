/*
 * Deletes softly: the row stays in its table with a flag and a new change stamp, while a row that
 * is already gone is reported instead of thrown.
 */
import { simpleError } from "../../base/log/crash-report.ts";
import { posts } from "../../storage/main-db/main-db.ts";
import { changeRow } from "../../storage/transaction.ts";
import { changedNow } from "./text-posts.ts";

/** Marks the post as deleted; the next sync tells the server. */
export async function deletePost(postId: string, { report = simpleError } = {}): Promise<void> {
  const changed = await changeRow(
    posts(),
    postId,
    (post) => post && { ...post, ...changedNow(post, "deleted"), isDeleted: true },
  );
  if (!changed) report(new Error("Cannot soft delete post as it has been hard deleted"));
}
