import { type BaseEditor, Editor, type Point, Range, Transforms } from "slate";
import type { ReactEditor } from "slate-react";
import {
  type CommentMention,
  type CommentParagraph,
  type CommentText,
  isMention,
} from "./comment-content.ts";

declare module "slate" {
  interface CustomTypes {
    Editor: BaseEditor & ReactEditor;
    Element: CommentParagraph | CommentMention;
    Text: CommentText;
  }
}

/** Mentions stand among the text, and the caret cannot enter them. */
export function Shared_withMentions<E extends Editor>(editor: E): E {
  const { isInline, isVoid, isSelectable, select } = editor;
  editor.isInline = (element) => isMention(element) || isInline(element);
  editor.isVoid = (element) => isMention(element) || isVoid(element);
  editor.isSelectable = (element) => !isMention(element) && isSelectable(element);
  editor.select = (target) => {
    const range = Editor.range(editor, target);
    const outside = besideMentions(editor, range);
    // Else nothing changes for a caret that is there already, and the browser's is not.
    if (!Range.equals(range, outside)) Transforms.deselect(editor);
    select(outside);
  };
  return editor;
}

/** The browser's caret does enter a mention, by a tap or the End key, and what is typed there would be lost. */
function besideMentions(editor: Editor, range: Range): Range {
  const start = Range.isExpanded(range) && Range.start(range);
  const leave = (point: Point) => {
    const [, path] = Editor.void(editor, { at: point }) ?? [];
    const goesBack = point === start;
    const [, beside] = (path && (goesBack ? Editor.previous : Editor.next)(editor, { at: path })) ?? [];
    if (!beside) return point;
    return goesBack ? Editor.end(editor, beside) : Editor.start(editor, beside);
  };
  return { anchor: leave(range.anchor), focus: leave(range.focus) };
}

/** What is typed after the "@" at the caret, or null when no mention is being typed. */
export function Shared_mentionSearch(editor: Editor): string | null {
  const { selection } = editor;
  if (!selection || Range.isExpanded(selection)) return null;
  const lineStart = Editor.start(editor, selection.anchor.path.slice(0, 1));
  const typed = Editor.string(editor, { anchor: lineStart, focus: selection.anchor });
  return typed.match(/(?:^|\s)@([\p{L}\p{M}\p{N}_]*)$/u)?.[1] ?? null;
}

/** Replaces the search and its "@" by a mention and a space, behind which the caret stands. */
export function Shared_insertMention(editor: Editor, { userId }: { userId: number }): void {
  const search = Shared_mentionSearch(editor);
  const caret = editor.selection?.anchor;
  if (search === null || !caret) return;
  const start = Editor.before(editor, caret, { distance: search.length + 1 }) ?? caret;
  Transforms.select(editor, { anchor: start, focus: caret });
  Transforms.insertNodes(editor, [{ type: "mention", userId, children: [{ text: "" }] }, { text: " " }]);
}
