/*
 * Edits a comment as one string in a textarea, flattening the content for display and reporting
 * each change as new content.
 */
import { Shared_flattenCommentContent } from "./comment-content.ts";
import { EditorLayout, EditorSheet } from "./editor-layout.tsx";
import type { CommentEditorProps } from "./editor-props.ts";

/** A plain text box: the mentions in it become text at the first change. */
export function Shared_PlainCommentEditor(props: CommentEditorProps) {
  const { content, users, language, placeholder, disabled, readOnly, onChange } = props;
  // After the first change the content is one paragraph with one text, line breaks included, and
  // flattening that gives the same string back, so what is typed stays stable.
  const text = Shared_flattenCommentContent(content, users, language);
  return (
    <>
      <EditorSheet />
      <EditorLayout {...props}>
        {readOnly ? (
          <div className="comment-editable-read-only">{text}</div>
        ) : (
          <textarea
            className={`comment-editable${disabled ? " disabled" : ""}`}
            value={text}
            placeholder={placeholder}
            readOnly={disabled}
            onChange={(event) => onChange?.([{ children: [{ text: event.target.value }] }])}
          />
        )}
      </EditorLayout>
    </>
  );
}
