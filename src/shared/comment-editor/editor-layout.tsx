import type { ReactNode, Ref } from "react";
import { applyKeptSheet, sheetAddress } from "../element-sheets.ts";
import type { CommentEditorProps } from "./editor-props.ts";

type Props = Pick<CommentEditorProps, "readOnly" | "pre" | "action" | "post"> & {
  rowRef?: Ref<HTMLDivElement>;
  children: ReactNode;
};

/** Where a host gives no part, an empty block stands for it, which others draw into by its class. */
export function EditorLayout({ readOnly, pre, action, post, rowRef, children }: Props) {
  const text = (
    <>
      {children}
      {action ?? <div className="richtext-entry-action" />}
    </>
  );
  return (
    <div className="comment-editable-main" ref={rowRef}>
      {pre ?? <div className="richtext-entry-pre" />}
      {readOnly ? text : <div className="comment-editable-wrap">{text}</div>}
      {post ?? <div className="richtext-entry-post" />}
    </div>
  );
}

export function EditorSheet() {
  if (applyKeptSheet("quelby-comment-add", document)) return null;
  return <link rel="stylesheet" type="text/css" href={sheetAddress("quelby-comment-add")} />;
}
