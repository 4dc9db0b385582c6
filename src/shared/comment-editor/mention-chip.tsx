/*
 * Draws a mention as "@" and the person's current name, with a deleted or missing person shown as
 * unknown.
 */
import type { ReactNode } from "react";
import type { UserProfile } from "../../base/store/session-records.ts";
import { isDeletedRecord } from "../deleted.ts";
import { unknownUserName } from "./comment-content.ts";

type Props = { userId: number; users: readonly UserProfile[]; language: string; children?: ReactNode };

/**
 * Slate needs the `children` of a mention rendered, though their text is empty; without them it
 * cannot map the caret.
 */
export function Shared_MentionChip({ userId, users, language, children }: Props) {
  const user = users.find((candidate) => candidate.userId === userId);
  const name = user && !isDeletedRecord(user) ? user.name : unknownUserName(language);
  return (
    <span className="comment-mention" contentEditable={false}>
      @{name}
      {children}
    </span>
  );
}
