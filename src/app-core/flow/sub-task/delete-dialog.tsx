/*
 * Asks people to confirm that a report is to be deleted. It deletes nothing itself: the owner does
 * so on `onDone`, and sets `isDeleting` while that runs.
 */
import { I18N_pick } from "../../../i18n/inline-texts.ts";

type Props = { language: string; isDeleting: boolean; onDone: () => void; onCancel: () => void };

export function Flow_DeleteSubtaskDialog({ language, isDeleting, onDone, onCancel }: Props) {
  // While the deletion runs, closing the modal does nothing and a progress button replaces both
  // choices, so people can neither cancel halfway nor confirm a second time.
  return (
    <quelby-modal z-index={4} close={isDeleting ? () => {} : onCancel}>
      <quelby-full-page-message heading={I18N_pick(language, { enGB: "Delete report?" })}>
        <div className="AppCore__flow__ElementSubtask__report--deletion-text">
          {I18N_pick(language, {
            enGB: "Are you sure you want to delete this report? This action cannot be undone.",
          })}
        </div>
        <quelby-spacer vertical-spacing={30} />
        {isDeleting ? (
          <quelby-in-progress-popup-button lang={language} />
        ) : (
          <>
            <quelby-popup-button color="red" onClick={onDone}>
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
