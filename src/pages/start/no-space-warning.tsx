/*
 * Opens a warning with a single button through askInDialog. There is nothing to decide, so
 * pressing the button, closing the dialog and losing it to another one all resolve the promise
 * alike, and a caller cannot tell them apart.
 */
import { UI_RoundedButton } from "../../app-core/ui/rounded-button.tsx";
import type { Logger } from "../../base/log/logger.ts";
import { I18N_pickCurrent } from "../../i18n/inline-texts.ts";
import { askInDialog } from "./guard-dialog.tsx";

/** Tells that the device is too full for another report; resolves when the person has closed the warning. */
export function Rpts_openNoSpaceWarning(logger: Logger): Promise<void> {
  logger.warn("not enough space");
  return askInDialog<void>({
    key: "no-space-warning-dialog",
    dismissed: undefined,
    // The click handler calls close without an argument, so the click event is not passed on as
    // the answer.
    content: (close) => (
      <div className="reports_NoSpaceWarning">
        <img className="reports_NoSpaceWarning_img" src="res/sweep.svg" alt="" />
        <h2 className="reports_NoSpaceWarning_heading">{I18N_pickCurrent({ enGB: "No Storage Space" })}</h2>
        <p className="reports_NoSpaceWarning_expl">
          {I18N_pickCurrent({
            enGB: "There is insufficient storage space on your device. Please clear some space before starting a report.",
          })}
        </p>
        <UI_RoundedButton
          style="green"
          buttonText={I18N_pickCurrent({ enGB: "Ok, got it" })}
          onClick={() => close()}
        />
      </div>
    ),
  });
}
