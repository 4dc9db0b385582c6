import { useState } from "react";
import { err } from "../../base/log/crash-report.ts";
import { DS_getData } from "../../base/store/get-data.ts";
import { I18N_displayLanguage, I18N_pickCurrent } from "../../i18n/inline-texts.ts";
import { I18N_translate } from "../../i18n/translate.ts";
import { takeFocus } from "../controls/take-focus.ts";
import { UI_closeDialog, UI_openDialog } from "./dialog.tsx";
import { UI_showSnackbar } from "./snackbar.tsx";

type Texts = { heading?: string; question: string; yes?: string; no?: string };

/** For what cannot be taken back. Any other way out of the dialog leaves everything as it is. */
export function askFirst(question: string, act: () => void, texts: Omit<Texts, "question"> = {}): void {
  openQuestion({ question, ...texts }, () => {
    UI_closeDialog();
    act();
  });
}

/** For what somebody has typed or drawn, and not kept yet. */
export function askToDiscard(
  discard: () => void,
  question = I18N_pickCurrent({ enGB: "Discard your changes?" }),
) {
  const yes = I18N_pickCurrent({ enGB: "Discard" });
  askFirst(question, discard, { yes, no: I18N_pickCurrent({ enGB: "Keep editing" }) });
}

/** Like `askFirst`, for what takes a while and may fail: the dialog shows that it runs, and when it fails the question stays. */
export function askToDelete(heading: string, question: string, remove: () => Promise<unknown>): void {
  const yes = I18N_pickCurrent({ enGB: "Yes, delete" });
  const close = openQuestion({ heading, question, yes }, async () => {
    try {
      await remove();
      close();
    } catch (error) {
      err(error);
      UI_showSnackbar(I18N_pickCurrent({ enGB: "This could not be deleted. Please try again." }));
    }
  });
}

/** Gives the function that closes the question, if no other dialog has taken its place. */
function openQuestion(texts: Texts, onYes: () => unknown): () => void {
  let isRunning = false;
  const answer = async () => {
    isRunning = true;
    await onYes();
    isRunning = false;
  };
  const cancel = () => {
    if (!isRunning) close();
  };
  const content = <Question {...texts} onYes={answer} onCancel={cancel} />;
  const close = () => {
    if (DS_getData().dialog.content === content) UI_closeDialog();
  };
  UI_openDialog({ "aria-label": texts.heading ?? texts.question, onRequestClose: cancel }, content);
  return close;
}

type Props = Texts & { onYes: () => Promise<void>; onCancel: () => void };

function Question({ heading, question, yes, no, onYes, onCancel }: Props) {
  const [isRunning, setIsRunning] = useState(false);
  const answer = async () => {
    setIsRunning(true);
    await onYes();
    setIsRunning(false);
  };
  return (
    // The text has the focus, not the first button: a stray Enter must not throw work away.
    <quelby-full-page-message heading={heading ?? question} tabIndex={-1} ref={takeFocus}>
      {heading && <div>{question}</div>}
      <quelby-spacer vertical-spacing={30} />
      {isRunning ? (
        <quelby-in-progress-popup-button lang={I18N_displayLanguage()} />
      ) : (
        <>
          <quelby-popup-button color="red" onClick={answer}>
            {yes ?? I18N_translate("common.confirm")}
          </quelby-popup-button>
          <quelby-popup-button color="white" onClick={onCancel}>
            {no ?? I18N_pickCurrent({ enGB: "Cancel" })}
          </quelby-popup-button>
        </>
      )}
    </quelby-full-page-message>
  );
}
