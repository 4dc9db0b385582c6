/*
 * Shows a dialog with a name field and a value field, to add a note or to change or delete an
 * existing one. The typed texts live in local state and are compared with the starting texts when
 * the person leaves. Saving and deleting both run through closeAfter, which closes the dialog once
 * the change reports true, and otherwise shows a message and keeps the typed texts. Whether an
 * item was passed in decides between changing and adding, and whether the delete button is there.
 */
import { useState } from "react";
import { Dialog } from "../../../app-core/controls/dialog.tsx";
import { IconButton } from "../../../app-core/controls/icon-button.tsx";
import { TextField } from "../../../app-core/controls/text-field.tsx";
import { askFirst, askToDiscard } from "../../../app-core/ui/ask-first.tsx";
import { UI_showSnackbar } from "../../../app-core/ui/snackbar.tsx";
import { useOneRun } from "../../../app-core/use-one-run.ts";
import { Loca_deleteInfoItem } from "../../../domain/locations/delete-info-item.ts";
import {
  SD_addLocalItem,
  SD_editLocalItem,
  SD_storeShownItem,
} from "../../../domain/smart-data/local-changes.ts";
import { I18N_pickCurrent } from "../../../i18n/inline-texts.ts";
import { I18N_translate } from "../../../i18n/translate.ts";
import type { SmartDataItem, SmartDataSpec } from "../../../storage/rows/smart-data.ts";

type Props = {
  spec: SmartDataSpec;
  /** The note to change. Without it a new one is added. */
  item?: SmartDataItem;
  onClose: () => void;
};

/** Edits one note about a location. It stays open until the device has kept the change. */
export function InfoEditor({ spec, item, onClose }: Props) {
  // The starting texts. A new note begins with two empty fields, and a stored value that is not a
  // string becomes text, so 12 is edited as "12".
  const before = { key: item?.key ?? "", value: String(item?.value ?? "") };
  const [key, setKey] = useState(before.key);
  const [value, setValue] = useState(before.value);
  // Compares contents rather than remembering that something was typed: text that is typed and
  // then taken out again closes the dialog without a question.
  const leave = () => {
    if (key === before.key && value === before.value) onClose();
    else askToDiscard(onClose);
  };

  // Expects a promise of true for a change that was kept. On false nothing is reset, so the person
  // can try again without typing it all anew.
  const closeAfter = useOneRun(async (change: () => Promise<boolean>) => {
    if (await change()) onClose();
    else UI_showSnackbar(I18N_translate("locations.saveFailed"));
  });
  // The await matters: the shown item is stored before the edit refers to it by id, and if storing
  // fails the edit is not begun. Only key and value come from the fields; source and type are
  // carried over from the item.
  const change = async ({ id, source, type }: SmartDataItem) => {
    await SD_storeShownItem(spec, item!);
    return SD_editLocalItem(id, { key, value, source, type });
  };
  // Stores first and deletes by id afterwards, in the same order as change. The item is present
  // here because the delete button is only rendered with one.
  const remove = async ({ id }: SmartDataItem) => {
    await SD_storeShownItem(spec, item!);
    return Loca_deleteInfoItem(spec, id);
  };
  // The deletion starts in the callback that is handed to askFirst, not with the tap on the
  // button. The heading is the stored name, even if another one has been typed in the meantime.
  const askToRemove = (stored: SmartDataItem) =>
    askFirst(
      I18N_pickCurrent({
        enGB: "Are you sure you want to delete this information? This action cannot be undone.",
      }),
      () => void closeAfter(() => remove(stored)),
      { heading: stored.key, yes: I18N_pickCurrent({ enGB: "Yes, delete" }) },
    );
  const save = () => {
    // A note needs both a name and a value. With either one empty nothing is sent and the dialog
    // stays open.
    if (key === "" || value === "") return;
    const added = { key, value, source: "user", type: "text", date: new Date() };
    void closeAfter(() => (item ? change(item) : SD_addLocalItem(spec, added)));
  };

  return (
    <Dialog
      open
      className="Loca_EditInfo_edit-panel"
      overlayClassName="edit-shader"
      contentClassName="edit-fields"
      onRequestClose={leave}
    >
      <div className="edit-controls">
        <IconButton
          className="element-close clickable"
          label={I18N_pickCurrent({ enGB: "Close" })}
          onClick={leave}
        >
          <span className="icon icon-cross" />
        </IconButton>
        <IconButton
          className="element-save clickable"
          label={I18N_pickCurrent({ enGB: "Save" })}
          onClick={save}
        >
          <span className="icon icon-tick" />
        </IconButton>
      </div>
      <div className="edit-grid">
        <TextField
          fullWidth
          keyboardFocused
          label={I18N_translate("locations.addInfoName")}
          hint={I18N_translate("locations.addInfoNamePlaceholder")}
          value={key}
          onChange={setKey}
        />
        <TextField
          fullWidth
          label={I18N_translate("locations.addInfoValue")}
          hint={I18N_translate("locations.addInfoValuePlaceholder")}
          value={value}
          onChange={setValue}
        />
      </div>
      {item && (
        <button type="button" className="element-delete clickable" onClick={() => askToRemove(item)}>
          <span className="icon icon-trash" />
          {I18N_translate("locations.delete")}
        </button>
      )}
    </Dialog>
  );
}
