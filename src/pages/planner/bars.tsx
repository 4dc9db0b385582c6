/*
 * Holds the planner's bars and its entry in the menu. The schedule's top bar is the plain bar with
 * a different way back, one that also changes the legacy store. The other two lead forward, to the
 * schedule and to the route.
 */
import { AppBar } from "../../app-core/controls/app-bar.tsx";
import { IconButton } from "../../app-core/controls/icon-button.tsx";
import { UI_BackButton } from "../../app-core/ui/back-button.tsx";
import { DS_setData } from "../../base/store/data-store.ts";
import { I18N_translate } from "../../i18n/translate.ts";
import { Rout_back } from "../../router/navigate.ts";
import { Rout_toPlannerRoute, Rout_toPlannerSchedule } from "../../router/routes/planner.ts";
import { store } from "../../storage/legacy-state/state-store.ts";

/** The planner's plain bar, with the way back. */
export function ActionBar({ title, onBack = Rout_back }: { title?: string; onBack?: () => void }) {
  // `onBack` is wrapped so that it is called without arguments, whatever the button hands to its
  // handler.
  return (
    <div className="Plan_ActionBar">
      <AppBar title={title} left={<UI_BackButton id="left-AppBar-button" onBack={() => onBack()} />} />
    </div>
  );
}

/** The bar of the schedule. Whoever goes back leaves its search, too. */
export function Plan_ViewScheduleTopBar({ title }: { title: string }) {
  const goBack = () => {
    // The search text lives in the store and would outlast the page, so it is emptied before the
    // page is left.
    store.dispatch({ type: "planner_SET_VIEW_SCHEDULE_SEARCH", searchText: "" });
    Rout_back();
  };
  return <ActionBar title={title} onBack={goBack} />;
}

/** The bar below the day's visits: its round button would cover some of them otherwise. */
export function ScheduleBar() {
  return (
    <div className="Plan_ScheduleBar">
      <IconButton
        className="action-button"
        label={I18N_translate("planner.scheduleVisits")}
        onClick={Rout_toPlannerSchedule}
      >
        <span className="icon icon-plus" />
      </IconButton>
    </div>
  );
}

export function SidebarContent() {
  const planRoute = () => {
    // `location` is the browser's own. If "route" occurs anywhere in the hash, the tap does
    // nothing at all, and the menu stays as it is. Otherwise the menu is closed first and the page
    // changes after that.
    if (location.hash.includes("route")) return;
    DS_setData("MenuNavigate", () => ({ menuRightIsOpen: false }));
    Rout_toPlannerRoute();
  };
  return (
    <button type="button" className="Navi_MainMenu_entry" onClick={planRoute}>
      <span className="icon icon-road" />
      <span className="Navi_MainMenu_label">{I18N_translate("planner.routePlanning")}</span>
    </button>
  );
}
