import type { ReactNode, Ref } from "react";
import { applyKeptSheet, sheetAddress } from "../element-sheets.ts";
import type { CommentEditorProps } from "./editor-props.ts";

type Props = Pick<CommentEditorProps, "readOnly" | "pre" | "action" | "post"> & {
  rowRef?: Ref<HTMLDivElement>;
  children: ReactNode;
};

/** A part that the host leaves out is an empty block: `quelby-adorned-textbox` finds it by its class and fills it. */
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
