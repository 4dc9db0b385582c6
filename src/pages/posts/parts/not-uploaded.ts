import { err } from "../../../base/log/crash-report.ts";
import type { PostView } from "../../../domain/posts/post-view.ts";

/** Posts whose file is still to be uploaded come from no release so far: what shows them says so. */
export function isNotUploaded({ status }: Pick<PostView, "status">): boolean {
  if (status !== "pendingFileUpload") return false;
  err(new Error("You need to handle displaying unuploaded files"));
  return true;
}
