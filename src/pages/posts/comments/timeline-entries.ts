/*
 * Defines what a timeline consists of: comments and events in one list, told apart by their type,
 * with guards that narrow an entry or filter a list.
 */
import type { CommentContent } from "../../../shared/comment-editor/comment-content.ts";

export type PostComment = {
  id: string;
  text: CommentContent;
  createdAt: Date;
  createdBy: number;
  isDeleted: boolean;
};

type ActionEventType = "actionCompleted" | "actionCreated" | "actionDeleted" | "actionEdited";

/** Something that happened to a post or its report, as the server tells it. */
export type PostEvent = {
  id: number;
  type: ActionEventType | "reportStatusChanged" | "reportEdited";
  user: number;
  at: Date;
  /**
   * The assignees are read only for actionCreated, where a known team goes before the person.
   */
  assignee?: number | null;
  teamAssignee?: number | null;
  /**
   * The two names are the old and the new status, used in the sentence for reportStatusChanged.
   */
  fromName?: string;
  toName?: string;
  actionInstance?: string;
};

export type CommentTimelineEntry =
  { type: "comment"; comment: PostComment } | { type: "event"; event: PostEvent };

/**
 * Goes by the prefix, so a new type for actions must begin with "action", and no other type may.
 */
export function isActionEvent({ type }: PostEvent): boolean {
  return type.startsWith("action");
}

type EntryOf<Type> = Extract<CommentTimelineEntry, { type: Type }>;

export function Post_isEventEntry(entry: CommentTimelineEntry): entry is EntryOf<"event"> {
  return entry.type === "event";
}

export function Post_isCommentEntry(entry: CommentTimelineEntry): entry is EntryOf<"comment"> {
  return entry.type === "comment";
}
