/*
 * Offers to edit or delete an action in a sheet that its parent opens and closes. Edit calls
 * `onEdit` at once, while delete goes through a question first.
 */
import { UI_ActionButton } from "../../../app-core/ui/action-button.tsx";
import { UI_DeleteIcon, UI_EditIcon } from "../../../app-core/ui/action-icons.tsx";
import { UI_ActionModal } from "../../../app-core/ui/action-modal.tsx";
import { askToDelete } from "../../../app-core/ui/ask-first.tsx";
import { I18N_pickCurrent } from "../../../i18n/inline-texts.ts";

/**
 * `onDelete` does the deleting and whatever follows it. This component neither awaits it nor
 * handles its outcome, but passes it on to `askToDelete`.
 */
type Props = { isOpen: boolean; onClose: () => void; onEdit: () => void; onDelete: () => Promise<void> };

/** What its creator can do with an action. */
export function ActionOptions({ isOpen, onClose, onEdit, onDelete }: Props) {
  return (
    <UI_ActionModal
      isOpen={isOpen}
      onClose={onClose}
      actionButtons={[
        <UI_ActionButton
          key="edit"
          icon={<UI_EditIcon />}
          label={I18N_pickCurrent({ enGB: "Edit Action" })}
          onClick={onEdit}
        />,
        <UI_ActionButton
          key="delete"
          icon={<UI_DeleteIcon />}
          label={I18N_pickCurrent({ enGB: "Delete Action" })}
          onClick={() => {
            // The sheet is closed before the question comes up. `onDelete` is handed over
            // uncalled, so this press alone deletes nothing.
            onClose();
            askToDelete(
              I18N_pickCurrent({ enGB: "Delete action?" }),
              I18N_pickCurrent({
                enGB: "Are you sure you want to delete this action? It cannot be restored.",
              }),
              onDelete,
            );
          }}
        />,
      ]}
    />
  );
}
