import { I18N_translate } from "../../i18n/translate.ts";
import { FlatButton } from "../controls/button.tsx";
import { UI_closeDialog, UI_openDialog } from "./dialog.tsx";

/** For what cannot be taken back. Any other way out of the dialog leaves everything as it is. */
export function askFirst(question: string, act: () => void): void {
  const confirm = () => {
    UI_closeDialog();
    act();
  };
  const label = I18N_translate("common.confirm");
  UI_openDialog(
    { actions: <FlatButton primary keyboardFocused label={label} onClick={confirm} /> },
    question,
  );
}
