/*
 * Draws the top bar together with the two drawers that it opens. Bar and drawers are linked
 * through the data store alone: the handlers flip `menuLeftIsOpen` or `menuRightIsOpen` there, and
 * the drawers read the same flags.
 */
import type { MouseEvent, ReactNode } from "react";
import { AppBar } from "../../app-core/controls/app-bar.tsx";
import { IconButton } from "../../app-core/controls/icon-button.tsx";
import { Cust_isSingleLocationMode } from "../../base/config/preferences.ts";
import { DS_setData } from "../../base/store/data-store.ts";
import { I18N_pickCurrent } from "../../i18n/inline-texts.ts";
import { Navi_MainMenu, Navi_RightSideMenu } from "./drawers.tsx";
import { MenuIcon, MoreIcon } from "./tab-icons.tsx";

type Props = { title: ReactNode; leftButton?: ReactNode; rightMenu?: ReactNode };

/** The bar of the classic pages, with the main menu at its left and the page's own menu at its right. */
export function Navi_DefaultTopBar({ title, leftButton, rightMenu }: Props) {
  // Without a left button an empty span with the button's class takes its place. Without a right
  // menu its button is left out, though the drawer is still rendered.
  return (
    <>
      <AppBar
        title={title}
        onTitleClick={toggleByTitle}
        left={leftButton ?? <span className="IconButton" />}
        right={
          rightMenu && (
            <IconButton
              id="right-AppBar-button"
              label={I18N_pickCurrent({ enGB: "Page menu" })}
              onClick={toggleRightMenu}
            >
              <MoreIcon />
            </IconButton>
          )
        }
      />
      <Navi_MainMenu />
      <Navi_RightSideMenu content={rightMenu} />
    </>
  );
}

/**
 * Not part of the bar by default: a page that wants a visible menu button passes it as
 * `leftButton`.
 */
export function Navi_LeftMenuButton() {
  return (
    <IconButton
      id="left-AppBar-button"
      label={I18N_pickCurrent({ enGB: "Main menu" })}
      onClick={toggleLeftMenu}
    >
      <MenuIcon />
    </IconButton>
  );
}

function toggleByTitle(event: MouseEvent): void {
  event.preventDefault();
  event.stopPropagation();
  // In this mode a tap on the title does nothing, while the left menu button still opens the menu.
  if (Cust_isSingleLocationMode()) return;
  DS_setData("TopBarTitleTapped", ({ menuLeftIsOpen }) => ({ menuLeftIsOpen: !menuLeftIsOpen }));
}

/**
 * The new value is worked out from the stored one, so two calls in a row leave the menu as it was.
 */
function toggleLeftMenu(): void {
  DS_setData("toggleLeftMenu", ({ menuLeftIsOpen }) => ({ menuLeftIsOpen: !menuLeftIsOpen }));
}

function toggleRightMenu(): void {
  DS_setData("toggleRightMenu", ({ menuRightIsOpen }) => ({ menuRightIsOpen: !menuRightIsOpen }));
}
