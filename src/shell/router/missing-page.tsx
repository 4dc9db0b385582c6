/*
 * Makes a React component from a page's name and the kind of frame around it. The frame picks the
 * header, with a menu button for "appBar" and a back button otherwise, and decides whether there
 * is a bottom bar. After rendering, an effect hands the bottom bar a callback that leads back to
 * the current address, and `titleOf` turns the name into the heading.
 */
import { useEffect } from "react";
import { AppCore__page__Page } from "../../app-core/page/page.tsx";
import { AppCore__page__TopBar } from "../../app-core/page/top-bar.tsx";
import { AppCore__page__TopBarBackButton } from "../../app-core/page/top-bar-buttons.tsx";
import { AppCore__page__TopBarTitle } from "../../app-core/page/top-bar-title.tsx";
import { I18N_pickCurrent } from "../../i18n/inline-texts.ts";
import { Base_commonDeps } from "../config/common-deps.ts";
import { Navi_DefaultTopBar, Navi_LeftMenuButton } from "../nav/app-bar.tsx";
import { AppCore__page__BottomBar, Rout_setSearchReturn, Rout_setTodoReturn } from "../nav/bottom-bar.tsx";
import { notBuilt } from "../not-built.ts";
import { hashHistory } from "./history.ts";
import { Rout_back, Rout_push } from "./navigate.ts";
import type { FrameKind } from "./page-table.ts";
import type { Page, RoutedPage } from "./route.ts";
import "../../css/router.css";

/** A page that only has its frame: its bars work, its body says that it is still to come. */
export function missingPage(name: string, frame: FrameKind): Page {
  // biome-ignore lint/correctness/noComponentHookFactories: made once a page
  return function MissingPage({ location }: RoutedPage) {
    notBuilt(name)();
    // The effect has no cleanup: the callback has to outlast this page, because it is needed once
    // the person has gone to another tab.
    useEffect(() => rememberForTab(frame, location.pathname), [location.pathname]);
    const deps = Base_commonDeps();
    // "appBar" and "plain" belong to no tab, so they get no footer and `hideFooter` is set.
    const hasTab = frame === "todo" || frame === "search" || frame === "notifications";
    return (
      <AppCore__page__Page
        deps={deps}
        header={
          frame === "appBar" ? (
            <Navi_DefaultTopBar title={titleOf(name)} leftButton={<Navi_LeftMenuButton />} />
          ) : (
            <AppCore__page__TopBar
              deps={deps}
              leftButton={<AppCore__page__TopBarBackButton onClick={Rout_back} />}
            >
              <AppCore__page__TopBarTitle deps={deps} header={titleOf(name)} />
            </AppCore__page__TopBar>
          )
        }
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

const mainPages = ["/todo", "/search"];

/** A tab reopens the page that was left, unless that is the tab's own first page. */
function rememberForTab(frame: FrameKind, pathname: string): void {
  // Read now and not inside the callback, which runs when another address is the current one.
  const address = hashHistory.current();
  const reopen = mainPages.includes(pathname) ? null : () => Rout_push(address);
  if (frame === "todo") Rout_setTodoReturn(reopen);
  if (frame === "search") Rout_setSearchReturn(reopen);
}

/**
 * "Flow_ActionExecutionPage" loses "Flow_" and "Page" and becomes "Action Execution". Of
 * "Sett_App" nothing would be left, so the full name is used.
 */
function titleOf(name: string): string {
  return (
    name
      .replace(/^[A-Za-z]+_/, "")
      .replace(/(Page|App)$/, "")
      .replace(/([a-z])([A-Z])/g, "$1 $2") || name
  );
}
