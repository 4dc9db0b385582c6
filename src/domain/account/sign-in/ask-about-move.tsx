import { FlatButton } from "../../../app-core/controls/button.tsx";
import { UI_closeDialog, UI_openDialog } from "../../../app-core/ui/dialog.tsx";
import { I18N_pickCurrent } from "../../../i18n/inline-texts.ts";

/**
 * A sign-in leads people whose server is known to another one, which then gets all that they do. Gives whether they
 * want that. Before the end of a sign-in nothing else opens the dialog, so that the answer comes.
 */
export function askAboutMove(from: string, to: string): Promise<boolean> {
  return new Promise((resolve) => {
    const answer = (moves: boolean) => () => {
      UI_closeDialog();
      resolve(moves);
    };
    UI_openDialog(
      {
        title: I18N_pickCurrent({ enGB: "Has your organisation moved?" }),
        onRequestClose: answer(false),
        actions: (
          <>
            <FlatButton
              label={I18N_pickCurrent({ enGB: "Cancel" })}
              primary
              keyboardFocused
              onClick={answer(false)}
            />
            <FlatButton label={I18N_pickCurrent({ enGB: "Continue" })} onClick={answer(true)} />
          </>
        ),
      },
      <>
        <p>
          {I18N_pickCurrent({ enGB: "Your work was sent to this address until now:" })} <b>{from}</b>
        </p>
        <p>
          {I18N_pickCurrent({ enGB: "This sign-in would send it here:" })} <b>{to}</b>
        </p>
        <p>{I18N_pickCurrent({ enGB: "Continue only if you know that your organisation has moved." })}</p>
      </>,
    );
  });
}
