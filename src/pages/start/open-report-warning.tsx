/*
 * Puts a yes or no question into a dialog and resolves to true only when the person presses the
 * warning button. The other button, closing the dialog and another dialog taking its place all
 * give false. Nothing is discarded here: the caller has to act on the answer.
 */
import { UI_RoundedButton } from "../../app-core/ui/rounded-button.tsx";
import type { Logger } from "../../base/log/logger.ts";
import { I18N_pickCurrent } from "../../i18n/inline-texts.ts";
import { I18N_slug, I18N_translateNamed } from "../../i18n/translate.ts";
import { askInDialog } from "./guard-dialog.tsx";

/** Asks whether the open visit at the location may be lost. */
export function Rpts_confirmOverrideOpenReport(logger: Logger, location: { name: string }): Promise<boolean> {
  logger.log("opening override open report dialog");
  return askInDialog<boolean>({
    key: "override-open-report-dialog",
    dismissed: false,
    content: (answer) => (
      <div className="reports_OpenReportWarning">
        <img className="reports_OpenReportWarning_icon" src="res/report-icon.svg" alt="" />
        <h2 className="reports_OpenReportWarning_heading">
          {I18N_pickCurrent({ enGB: "Report in progress" })}
        </h2>
        <p className="reports_OpenReportWarning_expl">
          {I18N_translateNamed("Rpts.OpenReportWarning.youAlreadyHave", {
            LocationName: I18N_slug(location.name),
          })}
        </p>
        <p className="reports_OpenReportWarning_continue">
          {I18N_pickCurrent({ enGB: "Do you want to continue?" })}
        </p>
        <UI_RoundedButton
          style="warning"
          buttonText={I18N_pickCurrent({ enGB: "Yes, lose current report" })}
          onClick={() => {
            logger.log("confirmed overriding open report");
            answer(true);
          }}
        />
        <UI_RoundedButton
          style="neutral"
          buttonText={I18N_pickCurrent({ enGB: "No thanks, take me back" })}
          onClick={() => {
            // Only this button logs a denial; a dialog that is dismissed gives the same false
            // without this entry.
            logger.log("denied overriding open report");
            answer(false);
          }}
        />
      </div>
    ),
  });
}
