import { I18N_pickCurrent } from "../../i18n/inline-texts.ts";
import { I18N_translate } from "../../i18n/translate.ts";
import { FlatButton } from "../controls/button.tsx";
import { UI_closeDialog, UI_openDialog } from "./dialog.tsx";

/** Asks before something that cannot be taken back. Any other way out of the dialog leaves everything as it is. */
export function askFirst(question: string, act: () => void): void {
  const confirm = () => {
    UI_closeDialog();
    act();
  };
  const actions = (
    <>
      <FlatButton label={I18N_pickCurrent({ enGB: "Cancel" })} onClick={UI_closeDialog} />
      <FlatButton primary keyboardFocused label={I18N_translate("common.confirm")} onClick={confirm} />
    </>
  );
  UI_openDialog({ actions }, question);
}
