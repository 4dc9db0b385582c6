/*
 * Draws the two drawers of the classic pages. Whether they are open lives in the data store, so
 * the top bar, the drawers themselves and the menu's entries can all change it without knowing
 * each other. What the main menu offers depends on the user's privileges, which are asked for each
 * time it is drawn.
 */
import type { MouseEvent, ReactNode } from "react";
import { Drawer } from "../../app-core/controls/drawer.tsx";
import { AppCore_CachedImage } from "../../app-core/media/cached-image.tsx";
import { Base_select } from "../../app-core/select.tsx";
import { DS_setData } from "../../base/store/data-store.ts";
import { Util_initials } from "../../base/util/texts.ts";
import { hasOpenVisit } from "../../domain/visits/visit-store.ts";
import { I18N_pickCurrent } from "../../i18n/inline-texts.ts";
import { Rout_toLocations } from "../../router/routes/location.ts";
import { Rout_toPlanner } from "../../router/routes/planner.ts";
import { Sett_goToPage } from "../../router/routes/settings.ts";
import { Rout_toInvite, Rout_toLeaderboard } from "../../router/routes/single-pages.ts";
import { User_hasAppPrivilege, User_isLoggedIn } from "../../session/user.ts";
import { Navi_SyncInfo } from "./sync-status.tsx";
import "../../css/icons.css";
import "./nav.css";

/** The main menu: who is signed in, where to go, and how fresh the data is. */
export function Navi_MainMenu() {
  // Closing by the drawer itself goes through `onRequestChange`, which writes the flag back;
  // without that the store would still say "open". A missing user gives an empty name, and so no
  // initials. The spread splits initials into characters: "ML" is shown as "M L". The logo is
  // drawn only when the preferences hold a theme.
  return Base_select(
    ({ menuLeftIsOpen, user, serverPrefs }) => ({ menuLeftIsOpen, user, serverPrefs }),
    ({ menuLeftIsOpen, user, serverPrefs }) => (
      <Drawer
        open={menuLeftIsOpen}
        label={I18N_pickCurrent({ enGB: "Main menu" })}
        onRequestChange={(open) => DS_setData("RequestCloseLeftMenu", () => ({ menuLeftIsOpen: open }))}
      >
        <div className="Navi_MainMenu_user">
          <div className="Navi_MainMenu_initials" aria-hidden="true">
            {[...Util_initials(user?.name ?? "")].join(" ")}
          </div>
          <div className="Navi_MainMenu_name">{user?.name}</div>
          <div className="Navi_MainMenu_jobTitle">{user?.jobTitle}</div>
        </div>
        <nav className="Navi_MainMenu_entries">{entries()}</nav>
        {serverPrefs.theme && (
          <AppCore_CachedImage className="Navi_MainMenu_logo" src={serverPrefs.theme.logo} />
        )}
        <Navi_SyncInfo />
      </Drawer>
    ),
  );
}

/**
 * Locations and Settings are for everyone, the other three entries each need a privilege. Without
 * privileges the menu has two entries, with all three it has five.
 */
function entries() {
  const mayPlan = User_hasAppPrivilege("planner");
  // An open visit is marked once: at Planner for those who may plan, otherwise at Locations.
  // Without an open visit this is false, which React draws as nothing.
  const visit = hasOpenVisit() && <span className="Navi_MainMenu_badge"> 1 </span>;
  return (
    <>
      {mayPlan && (
        <Entry icon="planner" go={Rout_toPlanner}>
          {I18N_pickCurrent({ enGB: "Planner" })}
          {visit}
        </Entry>
      )}
      <Entry icon="locations" go={Rout_toLocations}>
        {I18N_pickCurrent({ enGB: "Locations" })}
        {!mayPlan && visit}
      </Entry>
      {User_hasAppPrivilege("gamification") && (
        <Entry icon="leaderboard-1" go={Rout_toLeaderboard}>
          {I18N_pickCurrent({ enGB: "Leaderboard" })}
        </Entry>
      )}
      {User_hasAppPrivilege("recommendation") && (
        <Entry icon="user-add-2" go={Rout_toInvite}>
          {I18N_pickCurrent({ enGB: "Invite a Friend" })}
        </Entry>
      )}
      <Entry icon="settings-1" go={() => Sett_goToPage()}>
        {I18N_pickCurrent({ enGB: "Settings" })}
      </Entry>
    </>
  );
}

function Entry({ icon, go, children }: { icon: string; go: () => void; children: ReactNode }) {
  // The click is kept from the handlers of elements around the entry. The route changes first,
  // then both menus close in a single write to the store, whichever of them was open.
  const follow = (event: MouseEvent) => {
    event.preventDefault();
    event.stopPropagation();
    go();
    DS_setData("CloseMenu", () => ({ menuLeftIsOpen: false, menuRightIsOpen: false }));
  };
  return (
    <button type="button" className="Navi_MainMenu_entry" onClick={follow}>
      <span className={`icon icon-${icon}`} />
      <span className="Navi_MainMenu_label">{children}</span>
    </button>
  );
}

/** The page's own menu. */
export function Navi_RightSideMenu({ content }: { content: ReactNode }) {
  // `user` is selected although the drawing does not take it: the drawer depends on
  // `User_isLoggedIn()`, and the selection is what ties it to a change of user. Without a login
  // there is no drawer at all, even if the flag says open.
  return Base_select(
    ({ menuRightIsOpen, user }) => ({ menuRightIsOpen, user }),
    ({ menuRightIsOpen }) =>
      User_isLoggedIn() && (
        <Drawer
          side="right"
          open={menuRightIsOpen}
          label={I18N_pickCurrent({ enGB: "Page menu" })}
          onRequestChange={(open) => DS_setData("RequestCloseRightMenu", () => ({ menuRightIsOpen: open }))}
        >
          <div id="Navi_RightSideMenu_root">{content}</div>
        </Drawer>
      ),
  );
}
