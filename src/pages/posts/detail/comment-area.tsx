/*
 * Draws the comments and events of a post from the timeline that the page passes in, and lets
 * people edit or delete a comment. A click on a comment's action puts its id into `chosen`, which
 * opens the modal; from there the id moves on to `edited` or to the delete question. Changes go to
 * the server first and into the timeline only after it has accepted them. A text being edited is
 * kept as a draft under the comment's id until it is saved or cancelled.
 */
import { useState } from "react";
import { httpClient } from "../../../api/service.ts";
import { Base_commonDeps } from "../../../app-core/common-deps.ts";
import { UI_ActionButton } from "../../../app-core/ui/action-button.tsx";
import { UI_DeleteIcon, UI_EditIcon } from "../../../app-core/ui/action-icons.tsx";
import { UI_ActionModal } from "../../../app-core/ui/action-modal.tsx";
import { askToDelete } from "../../../app-core/ui/ask-first.tsx";
import { PromiseState_useOnMount, PromiseState_useState } from "../../../app-core/ui/promise-state.tsx";
import { AppCore__ui__Pulse } from "../../../app-core/ui/pulse.tsx";
import { simpleError } from "../../../base/log/crash-report.ts";
import type { UserProfile } from "../../../base/store/session-records.ts";
import { Post_forgetDraft, Post_keepDraft, Post_readDraft } from "../../../domain/posts/comment-drafts.ts";
import { Noti_syncNotifications } from "../../../domain/posts/notifications.ts";
import { I18N_pickCurrent } from "../../../i18n/inline-texts.ts";
import { Rout_toReportAction } from "../../../router/routes/action.ts";
import { Team_listSortedByName, Team_namesById } from "../../../session/teams.ts";
import { User_get } from "../../../session/user.ts";
import type { CommentContent } from "../../../shared/comment-editor/comment-content.ts";
import { AppCore__commentTimeline__CommentTimeline } from "../comments/comment-timeline.tsx";
import { isActionEvent, type PostEvent } from "../comments/timeline-entries.ts";
import type { PostTimeline } from "./use-timeline.ts";

type Props = {
  /**
   * The same object feeds the page's comment count and the comment box, so changes made here go
   * through its methods and not into a local copy.
   */
  timeline: PostTimeline;
  profiles: Promise<UserProfile[]>;
  /** The server's id of the report that the post is about. */
  report: number | null | undefined;
  routeToReturnHere: () => void;
  markNotificationsAsRead?: string;
};

/** The comment whose text is being changed. `hasFailed`: the text could not be saved the last time. */
type Edited = { commentId: string; draft?: CommentContent; hasFailed?: boolean };

/** What was said about the post. People change their own comments here. */
export function CommentArea(props: Props) {
  const { timeline, profiles, report, routeToReturnHere, markNotificationsAsRead } = props;
  const deps = Base_commonDeps();
  // The timeline is drawn inside `teamNames.render`, because it needs the names; a loaded list of
  // comments still waits for them.
  const teamNames = PromiseState_useOnMount(deps, async () => Team_namesById(await Team_listSortedByName()));
  // The id of the comment whose actions are on offer; null keeps the modal closed.
  const [chosen, setChosen] = useState<string | null>(null);
  const [edited, setEdited] = useState<Edited | null>(null);
  // Tracks the request that saves an edited text, for `isSaving` below.
  const edit = PromiseState_useState<void>(deps);

  const startEditing = async (commentId: string) => {
    // Read before the editor opens, so that it can start with a text left over from an earlier
    // attempt. A failed read is logged, and editing starts without a draft.
    const draft = await Post_readDraft(commentId).catch(simpleError);
    setEdited({ commentId, draft: draft?.text });
  };
  // Runs on cancel and after a successful save: in both cases the draft has done its service. The
  // editor closes without waiting for the draft to be removed.
  const stopEditing = (commentId: string) => {
    Post_forgetDraft(commentId).catch(simpleError);
    setEdited(null);
  };
  const saveText = (commentId: string, text: CommentContent) => {
    const send = async () => {
      // The order matters: if the server refuses, the lines below do not run, so the timeline
      // keeps the old text, the draft stays stored, and the `catch` marks the edit as failed.
      await httpClient.editComment(commentId, text);
      timeline.edit(commentId, text);
      stopEditing(commentId);
    };
    edit.trigger(send).catch(() => setEdited({ commentId, hasFailed: true }));
  };
  const remove = (commentId: string) =>
    askToDelete(
      I18N_pickCurrent({ enGB: "Delete comment?" }),
      I18N_pickCurrent({
        enGB: "Are you sure you want to delete this comment? It cannot be restored.",
      }),
      async () => {
        // If this throws, the comment stays in the timeline, as it still exists on the server.
        await httpClient.removeComment(commentId);
        timeline.remove(commentId);
      },
    );
  const openAction = (event: PostEvent) => {
    // `!= null` stops both null and undefined but would let an id of 0 through. Events that are no
    // actions, or that name no action instance, ignore the click.
    if (report != null && isActionEvent(event) && event.actionInstance) {
      Rout_toReportAction(report, event.actionInstance, routeToReturnHere);
    }
  };

  // No timeline and an empty one are different cases: without one it is either still loading or
  // unreachable, while an empty list means that nothing has been said yet.
  if (!timeline.timeline) {
    if (!timeline.isUnreachable) return <AppCore__ui__Pulse />;
    return (
      <p className="Post_DetailPage_noComments">
        {I18N_pickCurrent({ enGB: "Comments will show here as soon as you are online." })}
      </p>
    );
  }
  if (timeline.timeline.length === 0) {
    return (
      <div className="Post_DetailPage_noComments">
        <img src="res/wave.svg" alt="" />
        <p>{I18N_pickCurrent({ enGB: "Be the first one to comment" })}</p>
      </div>
    );
  }
  return (
    <>
      {teamNames.render((names) => (
        <AppCore__commentTimeline__CommentTimeline
          deps={deps}
          items={timeline.timeline!}
          profiles={profiles}
          teamNames={names}
          userId={User_get()?.id}
          onCommentActionClick={setChosen}
          onEventClick={openAction}
          editingCommentTextData={
            edited && {
              ...edited,
              onTextChange: (text) => void Post_keepDraft(edited.commentId, { text }).catch(simpleError),
              onTextSave: (text) => saveText(edited.commentId, text),
              onCancel: () => stopEditing(edited.commentId),
              isSaving: edit.isInProgress(),
            }
          }
          markNotificationsAsRead={markNotificationsAsRead}
          syncNotifications={Noti_syncNotifications}
        />
      ))}
      <UI_ActionModal
        isOpen={chosen !== null}
        onClose={() => setChosen(null)}
        actionButtons={[
          <UI_ActionButton
            key="edit"
            icon={<UI_EditIcon />}
            label={I18N_pickCurrent({ enGB: "Edit" })}
            onClick={() => {
              // Not awaited, so the modal closes at once while the draft is still being read.
              void startEditing(chosen!);
              setChosen(null);
            }}
          />,
          <UI_ActionButton
            key="delete"
            icon={<UI_DeleteIcon />}
            label={I18N_pickCurrent({ enGB: "Delete" })}
            onClick={() => {
              // `chosen` is a constant of this render, so clearing the state first does not take
              // the id away from the next line.
              setChosen(null);
              remove(chosen!);
            }}
          />,
        ]}
      />
    </>
  );
}
