import { I18N_translate } from "../../i18n/translate.ts";
import "./notices.css";

/** Stands where a step of a visit has nothing to fill in. */
export function NothingToDo() {
  return (
    <div className="empty-message">
      <img className="img-responsive" src="res/donut.png" alt="" />
      {I18N_translate("report.nothingToSeeHere")}
    </div>
  );
}
