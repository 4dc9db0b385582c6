/*
 * Lets the user write or change a note. The text lives in useBegunText, which is given the place
 * where it is kept and the value to start from; Back and Confirm both pass the current text to the
 * caller, and Confirm first makes sure that it may be empty if it is.
 */
import { type ReactNode, useState } from "react";
import { Base_commonDeps } from "../../app-core/common-deps.ts";
import { FlatButton } from "../../app-core/controls/button.tsx";
import { Dialog } from "../../app-core/controls/dialog.tsx";
import { TextField } from "../../app-core/controls/text-field.tsx";
import { AppCore__page__Page } from "../../app-core/page/page.tsx";
import { UI_DetailTopBar } from "../../app-core/ui/detail-top-bar.tsx";
import { useUnsaved } from "../../app-core/ui/use-unsaved.ts";
import { I18N_translate } from "../../i18n/translate.ts";
import { type BegunText, useBegunText } from "./use-begun-text.ts";
import "./visit.css";

type Props = {
  /** Where the text is kept while it is written. */
  begun: BegunText;
  /**
   * Both the text to begin with and the measure of whether anything has changed.
   */
  value?: string;
  header?: ReactNode;
  title: string;
  /** Whether an empty text can be confirmed, which takes a note back. */
  mayBeEmpty?: boolean;
  onBack: (text: string) => void;
  onSubmit: (text: string) => void;
};

/** The page on which a note is written. */
export function Acti_AddNote({ begun, value = "", header, title, mayBeEmpty, onBack, onSubmit }: Props) {
  const [text, setText] = useBegunText(begun, value);
  // Set when Confirm meets an empty text without mayBeEmpty; closing the warning leaves the text
  // alone.
  const [isWarning, setIsWarning] = useState(false);
  // With the value "Ring twice", the texts "Ring twice" and "" count as nothing to lose, while
  // "Ring" counts as unsaved.
  const leave = useUnsaved(text !== "" && text !== value, () => onBack(text));
  const closeWarning = () => setIsWarning(false);
  return (
    <div className="Acti_AddNote">
      <AppCore__page__Page
        deps={Base_commonDeps()}
        header={
          <>
            {header}
            <UI_DetailTopBar
              title={title}
              onBack={leave}
              onConfirm={() => (text || mayBeEmpty ? onSubmit(text) : setIsWarning(true))}
            />
          </>
        }
      >
        <TextField multiLine fullWidth rows={8} value={text} onChange={setText} aria-label={title} />
        <Dialog
          open={isWarning}
          onRequestClose={closeWarning}
          actions={
            <FlatButton primary keyboardFocused label={I18N_translate("common.ok")} onClick={closeWarning} />
          }
        >
          {I18N_translate("locations.pleaseEnterValue")}
        </Dialog>
      </AppCore__page__Page>
    </div>
  );
}
