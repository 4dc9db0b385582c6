import { I18N_pickCurrent } from "../../i18n/inline-texts.ts";
import "../../app-core/report/work-row.css";

/** Stands in an empty list, and points at the button below it. */
export function Todo_Placeholder() {
  return (
    <div className="Todo_Placeholder">
      <p>{I18N_pickCurrent({ enGB: "Nothing to do yet!" })}</p>
      <p>{I18N_pickCurrent({ enGB: "Click the (+) button below to start any task, training or guide" })}</p>
      <img src="res/arrow.svg" alt="" />
    </div>
  );
}
