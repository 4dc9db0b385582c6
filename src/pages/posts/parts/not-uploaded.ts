import { err } from "../../../base/log/crash-report.ts";
import type { PostView } from "../../../domain/posts/post-view.ts";

/** Whether the post's file is still to be uploaded. No release makes such posts yet: the error tells whoever does. */
export function isNotUploaded({ status }: Pick<PostView, "status">): boolean {
  if (status !== "pendingFileUpload") return false;
  err(new Error("You need to handle displaying unuploaded files"));
  return true;
}
