/*
 * Opens a dialog about the full device and passes the person's choice to one of two callbacks.
 */
import { FlatButton } from "../../../app-core/controls/button.tsx";
import { UI_closeDialog, UI_openDialog } from "../../../app-core/ui/dialog.tsx";
import { I18N_pickCurrent } from "../../../i18n/inline-texts.ts";

type Choices = { onTryAgain(): void; onFinish(): void };

/** Asks whether to finish a report though the device is full, and only the camera's folder has some of its files. */
export function tellOfFullDevice({ onTryAgain, onFinish }: Choices): void {
  // Closing comes first: a callback may lead to a new dialog, such as this one after another
  // failed attempt, and closing afterwards could take that one away.
  const closeAnd = (goOn: () => void) => () => {
    UI_closeDialog();
    goOn();
  };
  // Trying again is the primary choice and has the focus, so a hasty key press does not finish the
  // report.
  const actions = (
    <>
      <FlatButton label={I18N_pickCurrent({ enGB: "Finish now" })} onClick={closeAnd(onFinish)} />
      <FlatButton
        label={I18N_pickCurrent({ enGB: "Try again" })}
        primary
        keyboardFocused
        onClick={closeAnd(onTryAgain)}
      />
    </>
  );
  UI_openDialog(
    { title: I18N_pickCurrent({ enGB: "No Storage Space" }), actions },
    <p>
      {I18N_pickCurrent({
        enGB: "The device is full: some photos or videos of this report are not saved yet. Clear some space and try again. If you finish now, they are sent once there is space.",
      })}
    </p>,
  );
}
