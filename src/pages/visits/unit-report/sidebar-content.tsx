/*
 * Draws the side menu's entry that leads to the timeline of the report's location.
 */
import { DS_setData } from "../../../base/store/data-store.ts";
import { ReportState } from "../../../domain/visits/report-state.ts";
import { I18N_translate } from "../../../i18n/translate.ts";
import { Rout_toTimeline } from "../../../router/routes/location.ts";
import "../../frame/nav.css";

export function SidebarContent() {
  const open = () => {
    // The menu is closed before navigating, so it does not stay open over the timeline. The next
    // line needs a location in the report state.
    DS_setData("MenuNavigate", () => ({ menuRightIsOpen: false }));
    Rout_toTimeline(ReportState.location.get()!.id);
  };
  return (
    <button type="button" className="Navi_MainMenu_entry" onClick={open}>
      <span className="icon icon-clock-1" />
      <span className="Navi_MainMenu_label">{I18N_translate("report.sidebar.viewTimeline")}</span>
    </button>
  );
}
