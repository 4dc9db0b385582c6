/*
 * Shows a form for one text and hands it to the caller's onSubmit, for new posts and for edits
 * alike. The text and the submit status are the state that decides whether the field is locked,
 * the button works, the alert shows and leaving counts as losing something. Above the field stand
 * the writer's own profile and the name of the target, which are read separately and do not hold
 * up the typing.
 */
import { useState } from "react";
import { classNames } from "../../../app-core/class-names.ts";
import { Base_commonDeps } from "../../../app-core/common-deps.ts";
import { PromiseState_useOnMount } from "../../../app-core/ui/promise-state.tsx";
import { AppCore__ui__Pulse } from "../../../app-core/ui/pulse.tsx";
import { useUnsaved } from "../../../app-core/ui/use-unsaved.ts";
import { simpleError } from "../../../base/log/crash-report.ts";
import { Post_targetName } from "../../../domain/posts/target.ts";
import { I18N_pickCurrent } from "../../../i18n/inline-texts.ts";
import { I18N_translateNamed } from "../../../i18n/translate.ts";
import type { PostTarget } from "../../../router/post-targets.ts";
import { OwnProfile } from "./own-profile.tsx";
import "../posts.css";

type Props = {
  target: PostTarget;
  /** Empty for a new post. */
  initialText: string;
  /** Fails when the text is not stored: it then stays in the form. */
  onSubmit: (text: string) => Promise<void>;
};

/** Writes a text to a unit, a location or a procedure. */
export function Post_TextPostForm({ target, initialText, onSubmit }: Props) {
  // Taken over at mounting only: a later change of initialText does not replace what is in the
  // field.
  const [text, setText] = useState(initialText);
  const [submitStatus, setSubmitStatus] = useState<"ready" | "submitting" | "failed">("ready");
  const isSubmitting = submitStatus === "submitting";
  // Also true after a failure, so the same text can be sent again without a change.
  const canSubmit = !isSubmitting && text !== "";
  // A text equal to the initial one has nothing to lose, and while it is being submitted it does
  // not count as unsaved either.
  useUnsaved(canSubmit && text !== initialText);
  const submit = async () => {
    setSubmitStatus("submitting");
    try {
      // After success the status stays "submitting": the field and the button remain locked until
      // the caller leads away from the form.
      await onSubmit(text);
    } catch (error) {
      simpleError(error);
      setSubmitStatus("failed");
    }
  };
  const placeholder = I18N_pickCurrent({ enGB: "Start typing your message here..." });
  return (
    <div className="Post_TextPostForm">
      <div className="Post_TextPostForm_header">
        <OwnProfile>
          {(profile) => (
            <div>
              <b>{profile?.name}</b>
              <Addressee target={target} />
            </div>
          )}
        </OwnProfile>
      </div>
      <textarea
        value={text}
        placeholder={placeholder}
        aria-label={placeholder}
        disabled={isSubmitting}
        onChange={({ target }) => {
          setText(target.value);
          // Takes the alert away as soon as the text is changed after a failure.
          setSubmitStatus("ready");
        }}
      />
      {submitStatus === "failed" && (
        <p className="Post_TextPostForm_failure" role="alert">
          {I18N_pickCurrent({ enGB: "This could not be saved. Please try again." })}
        </p>
      )}
      <button
        type="button"
        className={classNames(
          "Post_TextPostForm_button",
          canSubmit && "active",
          submitStatus === "failed" && "failed",
        )}
        disabled={!canSubmit}
        onClick={submit}
      >
        {isSubmitting ? (
          <AppCore__ui__Pulse />
        ) : (
          <span>
            {initialText === "" ? I18N_pickCurrent({ enGB: "Post" }) : I18N_pickCurrent({ enGB: "Save" })}
          </span>
        )}
      </button>
    </div>
  );
}

/**
 * Shows nothing while the name is being read, nor when none is found.
 */
function Addressee({ target }: { target: PostTarget }) {
  const name = PromiseState_useOnMount(
    Base_commonDeps(),
    () => Post_targetName({ contentType: "text", target }),
    () => null,
  );
  return name.render(
    (found) => found && <div>{I18N_translateNamed("Post.TextPostForm.to", { Addressee: found })}</div>,
  );
}
