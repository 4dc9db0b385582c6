import type { CommentEditorProps } from "./editor-props.ts";
import { Shared_PlainCommentEditor } from "./plain-comment-editor.tsx";
import { Shared_RichCommentEditor } from "./rich-comment-editor.tsx";

/** Shows and edits a comment. The plain editor is for devices on which rich text doesn't type well. */
export function Shared_CommentEditor({ usePlain, ...props }: CommentEditorProps & { usePlain?: boolean }) {
  return usePlain ? <Shared_PlainCommentEditor {...props} /> : <Shared_RichCommentEditor {...props} />;
}
