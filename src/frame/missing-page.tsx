/*
 * Builds placeholder pages whose bars work while the body shows a fixed text. The frame kind and
 * the path decide the rest: the frame selects the tab bar at the bottom, and both together select
 * the bar at the top. After rendering, the page also records its address for its tab, so that the
 * tab can return to it.
 */
import { type ReactNode, useEffect } from "react";
import { Base_commonDeps } from "../app-core/common-deps.ts";
import { AppCore__page__Page } from "../app-core/page/page.tsx";
import { AppCore__page__TopBar } from "../app-core/page/top-bar.tsx";
import {
  AppCore__page__TopBarBackButton,
  AppCore__page__TopBarSettingsButton,
} from "../app-core/page/top-bar-buttons.tsx";
import { AppCore__page__TopBarTitle } from "../app-core/page/top-bar-title.tsx";
import { Cust_isSingleLocationMode } from "../base/config/preferences.ts";
import { I18N_pickCurrent } from "../i18n/inline-texts.ts";
import { hashHistory } from "../router/history.ts";
import { Rout_back, Rout_push } from "../router/navigate.ts";
import type { FrameKind } from "../router/page-names.ts";
import type { Page, RoutedPage } from "../router/route.ts";
import { Sett_goToPage } from "../router/routes/settings.ts";
import { Rout_setSearchReturn, Rout_setTodoReturn } from "../router/tab-returns.ts";
import { Navi_DefaultTopBar, Navi_LeftMenuButton } from "./app-bar.tsx";
import { AppCore__page__BottomBar } from "./bottom-bar.tsx";
import "../css/router.css";

/** A page that only has its frame: its bars work, its body says that it is still to come. */
export function missingPage(frameOf: () => FrameKind): Page {
  // biome-ignore lint/correctness/noComponentHookFactories: made once a page
  return function MissingPage({ location }: RoutedPage) {
    // The frame is asked for on each render, not once when the page is made.
    const frame = frameOf();
    // Runs after the first render and again only when the frame or the path changes.
    useEffect(() => rememberForTab(frame, location.pathname), [frame, location.pathname]);
    // Pages of other frames hide the footer.
    const hasTab = frame === "todo" || frame === "search" || frame === "notifications";
    return (
      <AppCore__page__Page
        deps={Base_commonDeps()}
        header={headerOf(titleOf(location.pathname), frame, isFirstOfTab(location.pathname))}
        footer={hasTab && AppCore__page__BottomBar(frame)}
        hideFooter={!hasTab}
      >
        <div className="Rout_MissingPage">
          <p>{I18N_pickCurrent({ enGB: "This page is on its way." })}</p>
        </div>
      </AppCore__page__Page>
    );
  };
}

function headerOf(title: string, frame: FrameKind, isHome: boolean): ReactNode {
  // The first page of a tab gets the default bar with the menu button, except in single-location
  // mode, where it falls through to the bar below with a settings button.
  if (frame === "appBar" || (isHome && !Cust_isSingleLocationMode())) {
    return <Navi_DefaultTopBar title={title} leftButton={<Navi_LeftMenuButton />} />;
  }
  const deps = Base_commonDeps();
  const leftButton = isHome ? (
    <AppCore__page__TopBarSettingsButton onClick={() => Sett_goToPage()} />
  ) : (
    <AppCore__page__TopBarBackButton onClick={Rout_back} />
  );
  return (
    <AppCore__page__TopBar deps={deps} leftButton={leftButton}>
      <AppCore__page__TopBarTitle deps={deps} header={title} />
    </AppCore__page__TopBar>
  );
}

/**
 * Notifications have no entry here, so such a page gets a back button unless its frame is the app
 * bar.
 */
const isFirstOfTab = (pathname: string) => pathname === "/todo" || pathname === "/search";

/** A tab reopens the page that was left, unless that is the tab's own first page. */
function rememberForTab(frame: FrameKind, pathname: string): void {
  // Read now and kept by the function below, because the current address will be another one by
  // the time the tab is reopened.
  const address = hashHistory.current();
  // Null clears what was remembered, so the tab does not go back to a page left earlier.
  const reopen = isFirstOfTab(pathname) ? null : () => Rout_push(address);
  if (frame === "todo") Rout_setTodoReturn(reopen);
  if (frame === "search") Rout_setSearchReturn(reopen);
}

/** "/locationOwnership/4" becomes "Location Ownership". */
function titleOf(pathname: string): string {
  // The part before the first slash is empty and is skipped. For "/" the area is empty, and so is
  // the title.
  const [, area = ""] = pathname.split("/");
  // The first letter is split off before the spaces are put in, so a title never begins with one.
  return area.charAt(0).toUpperCase() + area.slice(1).replace(/[A-Z]/g, " $&");
}
