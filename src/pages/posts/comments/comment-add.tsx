import { type MouseEvent, useEffect, useRef, useState } from "react";
import { classNames } from "../../../app-core/class-names.ts";
import { Base_commonDeps } from "../../../app-core/common-deps.ts";
import { Todo_LightningIcon } from "../../../app-core/ui/lightning-icon.tsx";
import { PromiseState_useOnMount } from "../../../app-core/ui/promise-state.tsx";
import { AppCore__ui__Spinner } from "../../../app-core/ui/spinner.tsx";
import { useOneRun } from "../../../app-core/use-one-run.ts";
import { Plat_isAndroid } from "../../../base/device/host.ts";
import { err } from "../../../base/log/crash-report.ts";
import type { UserProfile } from "../../../base/store/session-records.ts";
import { isDeepEqual } from "../../../engine/deep-equal.ts";
import { I18N_pickCurrent } from "../../../i18n/inline-texts.ts";
import {
  type CommentContent,
  emptyCommentContent,
  isMention,
} from "../../../shared/comment-editor/comment-content.ts";
import { Shared_CommentEditor } from "../../../shared/comment-editor/comment-editor.tsx";
import { readOwnProfile } from "../parts/own-profile.tsx";
import "./comments.css";

type Props = {
  /** Fails when the comment was not added. */
  onSubmit: (content: CommentContent) => Promise<void>;
  /** What the person had begun to write when they left. */
  draft?: CommentContent;
  onChange?: (content: CommentContent) => void;
  /** What was sent after all, though that seemed to fail: it leaves the box, unless something was typed since. */
  arrived?: CommentContent;
  disabled?: boolean;
  /** The people who can be mentioned. */
  users: UserProfile[];
  /** Told with each click on the page whether the person is working in the box. */
  setFocus?: (hasFocus: boolean) => void;
  onNewAction?: () => void;
};

/** The box in which a comment is written. What could not be sent stays in it. */
export function Post_CommentAdd(props: Props) {
  const { onSubmit, disabled = false, users, setFocus, onNewAction } = props;
  const deps = Base_commonDeps();
  const [commentText, setCommentText] = useState(props.draft ?? emptyCommentContent);
  const [status, setStatus] = useState<"ready" | "sending" | "error">("ready");
  const root = useRef<HTMLDivElement>(null);
  useClicksAround(root, setFocus);
  const author = PromiseState_useOnMount(deps, readOwnProfile);

  const change = (content: CommentContent) => {
    if (content !== commentText) props.onChange?.(content); // the editor also calls this when only the caret moves
    setCommentText(content);
  };
  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each
  useEffect(() => {
    if (!props.arrived) return;
    if (isDeepEqual(props.arrived, commentText)) change(emptyCommentContent);
    setStatus((last) => (last === "error" ? "ready" : last));
  }, [props.arrived]);
  const submit = useOneRun(async () => {
    if (disabled || isEmpty(commentText)) return;
    setStatus("sending");
    try {
      await onSubmit(commentText);
      setCommentText(emptyCommentContent);
      setStatus("ready");
      setFocus?.(false);
    } catch (error) {
      err(error);
      setStatus("error");
    }
  });
  const send = (event?: MouseEvent) => {
    event?.stopPropagation(); // the clicked icon is replaced at once, so that the click would count as one outside
    void submit();
  };

  return (
    <div ref={root}>
      {author.render((profile) => (
        <div className={classNames("Post_CommentAdd_root", status === "error" && "Post_CommentAdd_error")}>
          {status === "error" && (
            <p className="AppCore__commentTimeline__failure" role="alert">
              {I18N_pickCurrent({ enGB: "Your comment could not be sent. Please try again." })}
            </p>
          )}
          <Shared_CommentEditor
            content={commentText}
            onChange={change}
            onSubmit={send}
            placeholder={I18N_pickCurrent({ enGB: "Write a comment..." })}
            users={users}
            disabled={disabled || status === "sending"}
            language={deps.language}
            usePlain={Plat_isAndroid()}
            pre={
              <div className="Post_CommentAdd_profile-circle">
                <quelby-profile-circle name={profile?.name} color={profile?.profileCircleColor} />
              </div>
            }
            action={
              onNewAction && (
                <button
                  type="button"
                  className="Post_CommentAdd_newAction"
                  aria-label={I18N_pickCurrent({ enGB: "New action" })}
                  onClick={onNewAction}
                >
                  <Todo_LightningIcon />
                </button>
              )
            }
            post={
              <button
                type="button"
                className="Post_CommentAdd_sendbutton"
                aria-label={I18N_pickCurrent({ enGB: "Send" })}
                aria-disabled={disabled || isEmpty(commentText)}
                aria-busy={status === "sending"}
                onClick={send}
              >
                {status === "sending" ? <AppCore__ui__Spinner size={39} /> : <SendIcon />}
              </button>
            }
          />
        </div>
      ))}
    </div>
  );
}

function useClicksAround(root: { current: HTMLElement | null }, setFocus: Props["setFocus"]): void {
  const latest = useRef(setFocus);
  latest.current = setFocus;
  useEffect(() => {
    const tell = ({ target }: Event) => latest.current?.(!!root.current?.contains(target as Node));
    document.addEventListener("click", tell);
    return () => document.removeEventListener("click", tell);
  }, [root]);
}

/** Whether there is nothing to send. Blanks count as nothing. */
function isEmpty(content: CommentContent): boolean {
  return content.every(({ children }) =>
    children.every((child) => !isMention(child) && child.text.trim() === ""),
  );
}

function SendIcon() {
  return (
    <svg width="39" height="39" viewBox="0 0 39 39" aria-hidden="true">
      <circle cx="19.5" cy="19.5" r="19.5" fill="var(--primary-color)" />
      <path fill="#fff" d="M11 28.5 30 19.5 11 10.5v7l12.5 2-12.5 2z" />
    </svg>
  );
}
