/*
 * Shows one comment with its author and date, and in its place a form while it is being edited.
 * The parent owns the editing: a click on the options passes the id up, and the editing data that
 * comes back down decides which comment shows the form. The form keeps the typed text itself and
 * reports changes, saving and cancelling through callbacks. Whether saving is under way or has
 * failed comes back as props.
 */
import { useState } from "react";
import { classNames } from "../../../app-core/class-names.ts";
import type { CommonDeps } from "../../../app-core/common-deps.ts";
import { IconButton } from "../../../app-core/controls/icon-button.tsx";
import { AppCore_tryRender } from "../../../app-core/error/try-render.tsx";
import { AppCore__ui__TimelineItem } from "../../../app-core/timeline/timeline.tsx";
import type { TimelinePosition } from "../../../app-core/timeline/timeline-position.ts";
import { UI_DeleteIcon } from "../../../app-core/ui/action-icons.tsx";
import { AppCore__ui__OptionsIcon } from "../../../app-core/ui/icons.tsx";
import { AppCore__ui__Pulse } from "../../../app-core/ui/pulse.tsx";
import type { UserProfile } from "../../../base/store/session-records.ts";
import { I18N_pick } from "../../../i18n/inline-texts.ts";
import type { CommentContent } from "../../../shared/comment-editor/comment-content.ts";
import { Shared_CommentEditor } from "../../../shared/comment-editor/comment-editor.tsx";
import type { PostComment } from "./timeline-entries.ts";
import { Post_deletedUserName, Post_formatCommentDate } from "./wording.ts";

/** The comment that is being edited. */
export type EditingComment = {
  /**
   * Names the one comment that shows the form. The other comments get this data too, and hold back
   * their options because of it.
   */
  commentId: string;
  /** The new text, as far as the person had written it when they left. */
  draft?: CommentContent;
  /**
   * Called with each change of the content, so that the parent can keep it as the next draft.
   */
  onTextChange?: (text: CommentContent) => void;
  /**
   * Returns nothing to wait for. The form stays open until the parent stops naming this comment.
   */
  onTextSave: (text: CommentContent) => void;
  onCancel: () => void;
  isSaving?: boolean;
  /** Whether the text could not be saved the last time. */
  hasFailed?: boolean;
};

type Props = {
  deps: CommonDeps;
  comment: PostComment;
  /**
   * Absent when the author has no profile; the name is then replaced by the wording for a deleted
   * user.
   */
  profile?: UserProfile;
  position: TimelinePosition;
  /**
   * Undefined matches no author, so no comment offers its options then.
   */
  currentUserId: number | undefined;
  onActionClick: (commentId: string) => void;
  editingCommentTextData?: EditingComment | null;
  profiles: readonly UserProfile[];
};

/**
 * Each comment gets its own AppCore_tryRender, rather than one around the whole timeline.
 */
export function AppCore__commentTimeline__TimelineComment(props: Props) {
  return AppCore_tryRender(props.deps, () => <Comment {...props} />);
}

function Comment(props: Props) {
  const { deps, comment, profile, position, currentUserId, onActionClick, editingCommentTextData } = props;
  const { id, createdAt, createdBy, isDeleted } = comment;
  return (
    <div className={classNames(isDeleted && "AppCore__commentTimeline__TimelineComment-deleted")}>
      <AppCore__ui__TimelineItem
        position={position}
        displayWithBox
        profile={profile}
        besideCircle={
          <div className="AppCore__commentTimeline__TimelineComment__topRow">
            <b>{profile?.name ?? Post_deletedUserName(deps.language)}</b>
            <span className="AppCore__commentTimeline__date">{Post_formatCommentDate(createdAt)}</span>
            {!isDeleted && createdBy === currentUserId && (
              <IconButton
                id={`TimelineComment-actions-${id}`}
                className="AppCore__commentTimeline__TimelineComment__actions"
                label={I18N_pick(deps.language, { enGB: "Options" })}
                onClick={(event) => {
                  // Keeps the click from handlers further out, such as the listener on the
                  // document with which the comment box follows the focus.
                  event.stopPropagation();
                  // One edit at a time: with any comment in editing, this one included, the button
                  // stays visible but does nothing. Otherwise the form could move to another
                  // comment and the text typed in the first would be dropped with its state.
                  if (!editingCommentTextData) onActionClick(id);
                }}
              >
                <AppCore__ui__OptionsIcon />
              </IconButton>
            )}
          </div>
        }
        belowCircle={
          <div className="AppCore__commentTimeline__TimelineComment__text">
            <Text {...props} />
          </div>
        }
      />
    </div>
  );
}

function Text({ deps, comment, profiles, editingCommentTextData }: Props) {
  const { language } = deps;
  // Checked before isDeleted, so a comment that is deleted during the edit keeps its form, and
  // with it what was typed.
  if (editingCommentTextData?.commentId === comment.id) {
    return <TextForm {...editingCommentTextData} {...{ language, profiles }} text={comment.text} />;
  }
  if (comment.isDeleted) {
    return (
      <span className="AppCore__commentTimeline__TimelineComment__deletedText">
        <UI_DeleteIcon color="#7e8b9e" />
        {I18N_pick(language, { enGB: "This comment has been deleted" })}
      </span>
    );
  }
  // The editor also serves for reading, so mentions and text are drawn by the same component in
  // both cases.
  return <Shared_CommentEditor content={comment.text} users={profiles} language={language} readOnly />;
}

type FormProps = EditingComment & {
  text: CommentContent;
  language: string;
  profiles: readonly UserProfile[];
};

function TextForm(props: FormProps) {
  const { text, language, profiles, onCancel, isSaving, hasFailed } = props;
  // The draft goes before the saved text. Both are read only when the form appears: a later change
  // of either does not overwrite what is being typed.
  const [edited, setEdited] = useState(props.draft ?? text);
  const change = (content: CommentContent) => {
    if (content !== edited) props.onTextChange?.(content); // the editor also calls this when only the caret moves
    setEdited(content);
  };
  // The buttons are gone while saving, but the editor can submit too, so the check here prevents a
  // second save.
  const save = () => isSaving || props.onTextSave(edited);
  return (
    <>
      <Shared_CommentEditor
        content={edited}
        users={profiles}
        placeholder=""
        language={language}
        disabled={isSaving}
        onChange={change}
        onSubmit={save}
      />
      {hasFailed && (
        <p className="AppCore__commentTimeline__failure" role="alert">
          {I18N_pick(language, { enGB: "This could not be saved. Please try again." })}
        </p>
      )}
      {isSaving ? (
        <AppCore__ui__Pulse />
      ) : (
        <div className="AppCore__commentTimeline__TimelineComment__controls">
          <button type="button" onClick={save}>
            {I18N_pick(language, { enGB: "Save" })}
          </button>
          <button type="button" onClick={onCancel}>
            {I18N_pick(language, { enGB: "Cancel" })}
          </button>
        </div>
      )}
    </>
  );
}
