/*
 * Asks in a modal whether to delete something, and leaves both the work and the state to the
 * caller. While `isDeleting` is true, a progress button takes the place of the two choices and the
 * modal's `close` does nothing, so neither a second deletion nor a cancel can start from here.
 */
import { I18N_pick } from "../../i18n/inline-texts.ts";

type Props = {
  language: string;
  heading: string;
  question: string;
  isDeleting: boolean;
  onDelete: () => void;
  onCancel: () => void;
};

export function UI_DeleteQuestion({ language, heading, question, isDeleting, onDelete, onCancel }: Props) {
  return (
    <quelby-modal z-index={4} close={isDeleting ? () => {} : onCancel}>
      <quelby-full-page-message heading={heading}>
        <div>{question}</div>
        <quelby-spacer vertical-spacing={30} />
        {isDeleting ? (
          <quelby-in-progress-popup-button lang={language} />
        ) : (
          <>
            <quelby-popup-button color="red" onClick={onDelete}>
              {I18N_pick(language, { enGB: "Yes, delete" })}
            </quelby-popup-button>
            <quelby-popup-button color="white" onClick={onCancel}>
              {I18N_pick(language, { enGB: "Cancel" })}
            </quelby-popup-button>
          </>
        )}
      </quelby-full-page-message>
    </quelby-modal>
  );
}
