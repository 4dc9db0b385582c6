/*
 * Turns typing in a Slate editor into comment content and lets "@" with part of a name pick a
 * person. Each change is passed to the host and then checked for a mention being typed; that
 * search yields the matches, which feed the list, the key handling and the announced name alike. A
 * key or a press on the list ends in `mention`, which replaces the search text. The content
 * belongs to the host, while the search, the highlight and the last focused caret are kept here.
 */
import { type KeyboardEvent, useMemo, useRef, useState } from "react";
import { createEditor, Editor, type Range, Transforms } from "slate";
import {
  Editable,
  ReactEditor,
  type RenderElementProps,
  type RenderPlaceholderProps,
  Slate,
  withReact,
} from "slate-react";
import type { UserProfile } from "../../base/store/session-records.ts";
import { createSearch } from "../search-by-name.ts";
import { useLayer } from "../use-layer.ts";
import { type CommentContent, emptyCommentContent, isMention } from "./comment-content.ts";
import { EditorLayout, EditorSheet } from "./editor-layout.tsx";
import type { CommentEditorProps } from "./editor-props.ts";
import { Shared_MentionChip } from "./mention-chip.tsx";
import { Shared_MentionList } from "./mention-list.tsx";
import { Shared_insertMention, Shared_mentionSearch, Shared_withMentions } from "./mentions.ts";

const mostMatches = 5;

/** Rich text in which "@" and part of a name offers people to mention. */
export function Shared_RichCommentEditor(props: CommentEditorProps) {
  const { content, users, language, placeholder, disabled, readOnly, onChange, onSubmit } = props;
  // Created once for each mounted component, since a new editor at a later render would lose the
  // selection.
  const [editor] = useState(() => Shared_withMentions(withReact(createEditor())));
  const [search, setSearch] = useState<string | null>(null);
  const [highlight, setHighlight] = useState(0);
  const findPeople = useMemo(() => createSearch(users, ["name"]), [users]);
  const matches = useMemo(() => findMatches(findPeople, search), [findPeople, search]);
  const row = useRef<HTMLDivElement>(null);
  // The last selection seen while the editor had the focus, for use after a press on the list.
  const caret = useRef<Range | null>(null);

  useLayer(Boolean(matches?.length), () => setSearch(null)); // typing on offers people again

  const followChange = () => {
    onChange?.(editor.children as CommentContent);
    if (ReactEditor.isFocused(editor)) caret.current = editor.selection;
    const typed = Shared_mentionSearch(editor);
    // Slate also reports mere caret moves, so an unchanged search ends here and the highlight
    // stays put.
    if (typed === search) return;
    // Counted from the new search, because `matches` still belongs to the previous one during this
    // call.
    const count = findMatches(findPeople, typed)?.length ?? 0;
    setHighlight(nextHighlight(highlight, count, Boolean(search) && !typed));
    setSearch(typed);
  };

  const mention = (index: number) => {
    const user = matches?.[index];
    // Also reached when a search finds nobody and Enter or Tab is pressed.
    if (!user) return;
    ReactEditor.focus(editor); // a press on the list took the focus there
    if (caret.current) Transforms.select(editor, caret.current);
    Shared_insertMention(editor, user);
    setHighlight(0);
  };

  const pressKey = (event: KeyboardEvent) => {
    const { key } = event;
    // While an input method composes a word, Enter and the arrows belong to it.
    if (event.nativeEvent.isComposing) return;
    // Comes before the look at `matches`, so it submits with the list open too.
    if (key === "Enter" && event.ctrlKey) {
      // The host may empty the comment: the caret must not be behind its end then.
      Transforms.select(editor, Editor.start(editor, []));
      onSubmit?.();
    } else if (!matches) return;
    else if (key === "ArrowDown") setHighlight(Math.max(0, Math.min(highlight + 1, matches.length - 1)));
    else if (key === "ArrowUp") setHighlight(Math.max(0, highlight - 1));
    else if (key === "Tab" || key === "Enter") mention(highlight);
    else return;
    // An empty array of matches gets here as well: arrows, Tab and Enter then do nothing. Without
    // a search they have returned above and keep their usual effect.
    event.preventDefault();
  };

  const renderElement = ({ attributes, element, children }: RenderElementProps) =>
    isMention(element) ? (
      <span {...attributes}>
        <Shared_MentionChip userId={element.userId} users={users} language={language}>
          {children}
        </Shared_MentionChip>
      </span>
    ) : (
      <p {...attributes}>{children}</p>
    );

  // A box that starts in the lower half of the window gets its list above it. At the first render
  // there is no row to measure, and the 0 puts the list below.
  const above = (row.current?.getBoundingClientRect().top ?? 0) >= window.innerHeight / 2;
  const list = (
    <Shared_MentionList
      users={matches}
      selectedIndex={highlight}
      setSelectedIndex={setHighlight}
      handleSelectUser={mention}
      language={language}
      above={above}
    />
  );

  return (
    <Slate editor={editor} value={content.length > 0 ? content : emptyCommentContent} onChange={followChange}>
      <EditorSheet />
      {above && list}
      <EditorLayout {...props} rowRef={row}>
        <Editable
          className="comment-editable"
          placeholder={placeholder}
          aria-label={placeholder}
          readOnly={readOnly || disabled}
          renderElement={renderElement}
          renderPlaceholder={renderPlaceholder}
          onKeyDown={pressKey}
        />
      </EditorLayout>
      {!above && list}
      {!readOnly && (
        <div className="comment-announced" aria-live="polite">
          {matches?.[highlight]?.name}
        </div>
      )}
    </Slate>
  );
}

/** Leaves out the style that the editor gives the placeholder: it ignores the padding. The sheet places it. */
function renderPlaceholder({ attributes, children }: RenderPlaceholderProps) {
  // The `style` has to follow the spread, or the one in `attributes` would win.
  return (
    <span {...attributes} className="comment-placeholder" style={undefined}>
      {children}
    </span>
  );
}

function findMatches(
  findPeople: (name: string) => readonly UserProfile[],
  search: string | null,
): readonly UserProfile[] | null {
  // An empty string is a bare "@" and still searches; null is no mention at all.
  return search === null ? null : findPeople(search).slice(0, mostMatches);
}

/** Stays within the matches; a search that ended starts again at the top. */
function nextHighlight(highlight: number, matchCount: number, hasEnded: boolean): number {
  // With index 4 highlighted and two matches left, this gives 1.
  if (matchCount > 0 && highlight >= matchCount) return matchCount - 1;
  return hasEnded ? 0 : highlight;
}
