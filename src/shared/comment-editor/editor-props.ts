import type { ReactNode } from "react";
import type { UserProfile } from "../../base/store/session-records.ts";
import type { CommentContent } from "./comment-content.ts";

export type CommentEditorProps = {
  /** What is shown. The host has to pass back here what it gets from `onChange`. */
  content: CommentContent;
  /** The people who can be mentioned. Mentions show the names that stand here. */
  users: readonly UserProfile[];
  placeholder?: string;
  disabled?: boolean;
  /** Shows the comment alone, without the frame of an input. */
  readOnly?: boolean;
  language: string;
  onChange?: (content: CommentContent) => void;
  /** Ctrl+Enter in the rich editor. */
  onSubmit?: () => void;
  /** The host's parts: before the box, in the box after the text, and after the box. */
  pre?: ReactNode;
  action?: ReactNode;
  post?: ReactNode;
};
