import { type ReactNode, useEffect } from "react";
import { takeFocus } from "../../app-core/controls/take-focus.ts";
import { UI_closeDialog, UI_openDialog } from "../../app-core/ui/dialog.tsx";
import "./guard-dialog.css";

type Question<Answer> = {
  key: string;
  /** The answer of whoever closes the dialog without one, and when another dialog takes its place. */
  dismissed: Answer;
  content: (answer: (value: Answer) => void) => ReactNode;
};

/** Asks before work is started. The dialog is closed when the answer arrives, so that the next one can open. */
export function askInDialog<Answer>({ key, dismissed, content }: Question<Answer>): Promise<Answer> {
  return new Promise((resolve) => {
    const answer = (value: Answer) => {
      resolve(value);
      UI_closeDialog();
    };
    UI_openDialog(
      { key, contentStyle: { minWidth: 280, maxWidth: 528 }, onRequestClose: () => answer(dismissed) },
      <Asked onGone={() => resolve(dismissed)}>{content(answer)}</Asked>,
    );
  });
}

function Asked({ onGone, children }: { onGone: () => void; children: ReactNode }) {
  useEffect(() => onGone, [onGone]);
  // The text has the focus, not the first button: a stray Enter must not throw work away.
  return (
    <div className="WF_Guard" tabIndex={-1} ref={takeFocus}>
      {children}
    </div>
  );
}
