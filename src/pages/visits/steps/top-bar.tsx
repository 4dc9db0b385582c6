/*
 * Chooses the bar of a visit by whether the app runs for a single location. With several locations
 * it is the default bar with the location's name and the menu button. Otherwise it has a fixed
 * title and, above the list of steps, a button back to the current report and one to the
 * procedure. The procedure is looked up when its button is pressed, not when the bar is rendered.
 */
import { Base_commonDeps } from "../../../app-core/common-deps.ts";
import { AppCore__page__TopBar } from "../../../app-core/page/top-bar.tsx";
import {
  AppCore__page__TopBarBackButton,
  AppCore__page__TopBarInfoButton,
} from "../../../app-core/page/top-bar-buttons.tsx";
import { AppCore__page__TopBarTitle } from "../../../app-core/page/top-bar-title.tsx";
import { Cust_isSingleLocationMode } from "../../../base/config/preferences.ts";
import { I18N_inCapitals } from "../../../i18n/capitals.ts";
import { I18N_pickCurrent } from "../../../i18n/inline-texts.ts";
import { Rout_toNotFound } from "../../../router/navigate.ts";
import { Rout_toSelectAction } from "../../../router/routes/activity.ts";
import { Rout_toProcedureContent } from "../../../router/routes/procedure.ts";
import { Rout_toCurrentReport } from "../../../router/routes/todo.ts";
import { selectReportEventCampaign, store } from "../../../storage/legacy-state/state-store.ts";
import { procedures } from "../../../storage/main-db/main-db.ts";
import { Navi_DefaultTopBar, Navi_LeftMenuButton } from "../../frame/app-bar.tsx";

/**
 * `isStepList` matters only for a single location, where `false` leaves out both buttons;
 * `locationName` matters only for the default bar.
 */
type Props = { locationName: string; isStepList: boolean };

/** The bar of a visit. For people with a single location, whose name says nothing, it leads to the work itself. */
export function ActivityTopBar({ locationName, isStepList }: Props) {
  if (!Cust_isSingleLocationMode()) {
    return <Navi_DefaultTopBar title={locationName} leftButton={<Navi_LeftMenuButton />} />;
  }
  const deps = Base_commonDeps();
  return (
    <AppCore__page__TopBar
      deps={deps}
      leftButton={isStepList && <AppCore__page__TopBarBackButton onClick={Rout_toCurrentReport} />}
      rightButton={
        isStepList && <AppCore__page__TopBarInfoButton color="var(--grey3)" onClick={showProcedure} />
      }
    >
      <AppCore__page__TopBarTitle
        deps={deps}
        header={I18N_inCapitals(I18N_pickCurrent({ enGB: "Activity base" }))}
      />
    </AppCore__page__TopBar>
  );
}

/**
 * Takes the campaign of the current report and looks up the procedure with the same id. A report
 * without a campaign, an id without a procedure and a deleted procedure all lead to the page for
 * things not found.
 */
async function showProcedure(): Promise<void> {
  const id = selectReportEventCampaign(store.getState())?.id;
  // Compared with `undefined` and not by truth, so an id of 0 would still be looked up.
  const procedure = id === undefined ? undefined : await procedures().get(id);
  if (!procedure || procedure.isDeleted) Rout_toNotFound();
  else Rout_toProcedureContent(procedure.id, Rout_toSelectAction);
}
