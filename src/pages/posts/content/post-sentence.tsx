/*
 * Builds the sentence above a timeline post from its content type, its last change and the people
 * involved. Most kinds have a translated message under a composed key, while videos and report
 * references get inline texts. Both ways fill the same named parts with elements.
 */
import type { ReactNode } from "react";
import type { PostView } from "../../../domain/posts/post-view.ts";
import { I18N_pickCurrent } from "../../../i18n/inline-texts.ts";
import { I18N_slug, I18N_translateNamedParts, type ModuleMessageKey } from "../../../i18n/translate.ts";
import { User_language } from "../../../session/user.ts";
import { Post_deletedUserName } from "../comments/wording.ts";
import { fillNames } from "../parts/fill-names.ts";

type Change = "create" | "comment" | "edit";

/**
 * Types of change that aren't listed here count as "create" in messageKey.
 */
const changes: Partial<Record<PostView["lastModifiedType"], Change>> = {
  commented: "comment",
  updated: "edit",
};

/** Who did what to the post. */
export function postSentence(post: PostView): ReactNode {
  const author = post.createdBy?.name ?? Post_deletedUserName(User_language());
  const editor = post.lastModifiedBy?.name ?? Post_deletedUserName(User_language());
  // Commenter and Editor are the same person, the one who last changed the post; the message
  // decides which name it uses.
  const names = {
    Author: <em key="Author">{author}</em>,
    Commenter: <em key="Commenter">{editor}</em>,
    Editor: <em key="Editor">{editor}</em>,
  };
  const key = messageKey(post);
  if (key) return I18N_translateNamedParts(key, names);
  if (post.contentType === "video") {
    return fillNames(I18N_pickCurrent({ enGB: "{%:Author} posted a video" }), names);
  }
  // Only kinds without a key that aren't videos get here. The reference's own title comes first,
  // then the workflow name of the report's post.
  const report = post.reportTitle ?? I18N_slug(post.reportPost?.reportWorkflowName);
  return fillNames(I18N_pickCurrent({ enGB: "{%:Author} mentioned this unit on the {%:Report} report" }), {
    ...names,
    Report: <span className="Post_TimelinePost_blueLink">{report}</span>,
  });
}

/**
 * A photo that someone else commented on gives "Post.TimelinePhoto.commentOther", and an edited
 * file gives "Post.TimelinePDF.edit". Null sends the caller to its inline texts.
 */
function messageKey({ contentType, lastModifiedType, createdBy, lastModifiedBy }: PostView) {
  const change = changes[lastModifiedType] ?? "create";
  const own = createdBy?.userId === lastModifiedBy?.userId ? "Own" : "Other";
  // A new post has no second person to tell apart, so its key ends after "create".
  const whose = change === "create" ? "" : own;
  switch (contentType) {
    case "file":
      return `Post.TimelinePDF.${change}` satisfies ModuleMessageKey;
    case "photo":
      return `Post.TimelinePhoto.${change}${whose}` as ModuleMessageKey;
    case "report":
      return `Post.TimelineReport.${change}${whose}` as ModuleMessageKey;
    case "text":
      return `Post.TimelineText.${change}${whose}` as ModuleMessageKey;
    default:
      return null;
  }
}
