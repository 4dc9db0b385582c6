import type { UserProfile } from "../../base/store/session-records.ts";
import { I18N_pick } from "../../i18n/inline-texts.ts";

/** The text of a comment, as it is stored and sent. */
export type CommentContent = CommentParagraph[];
export type CommentParagraph = { children: (CommentText | CommentMention)[] };
export type CommentText = { text: string };
/** Has no name in it: the name is looked up whenever the mention is shown. */
export type CommentMention = { type: "mention"; userId: number; children: [{ text: "" }] };

export const emptyCommentContent: CommentContent = [{ children: [{ text: "" }] }];

const unknownUser = { enGB: "Unknown User" };

export function unknownUserName(language: string): string {
  return I18N_pick(language, unknownUser);
}

export function isMention(node: object): node is CommentMention {
  return "type" in node && node.type === "mention";
}

export function Shared_flattenCommentContent(
  content: CommentContent,
  users: readonly UserProfile[],
  language: string,
): string {
  const flatten = (child: CommentText | CommentMention) => {
    if (!isMention(child)) return child.text;
    const user = users.find(({ userId }) => userId === child.userId);
    return `@${user?.name ?? unknownUserName(language)}`;
  };
  return content.map(({ children }) => children.map(flatten).join(" ")).join("\n");
}
