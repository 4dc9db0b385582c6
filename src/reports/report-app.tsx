/*
 * Draws the pages of a report and picks the top bar and body that go with the route. Report data
 * is read from `ReportState` and the caches while drawing, so `useReportChanges` has to be there
 * for the page to follow changes. After an address opens, `leadToGround` runs in a layout effect,
 * before the browser paints, so that a page without a subject can be replaced early.
 * `AddUnitsToReport` is the one body that gets the route's `params` and `location`; the others go
 * through `pageBody`.
 */
import { type ReactNode, useLayoutEffect } from "react";
import { Base_commonDeps } from "../app-core/common-deps.ts";
import { AppCore_tryRenderPage } from "../app-core/error/try-render.tsx";
import { AppCore__page__Page } from "../app-core/page/page.tsx";
import { AppCore__page__TopBar } from "../app-core/page/top-bar.tsx";
import { AppCore__page__TopBarTitle } from "../app-core/page/top-bar-title.tsx";
import { Cust_isSingleLocationMode } from "../base/config/preferences.ts";
import { notBuilt } from "../base/not-built.ts";
import { Navi_DefaultTopBar, Navi_LeftMenuButton } from "../frame/app-bar.tsx";
import { I18N_pickCurrent } from "../i18n/inline-texts.ts";
import { I18N_translate } from "../i18n/translate.ts";
import type { RoutedPage } from "../router/route.ts";
import { type ReportPage, reportPageFromRoute } from "../router/routes/report.ts";
import { AddUnitsToReport } from "./adding/add-units.tsx";
import { leadToGround } from "./lead-to-ground.ts";
import { PF_ProcessFlow } from "./questions/process-flow-page.tsx";
import { Rpts_ProcessFlowTopBar } from "./questions/top-bar.tsx";
import { Rpts_cacheFixes, Rpts_cacheForms, Rpts_cacheIssues } from "./report-caches.ts";
import { ReportState } from "./report-state.ts";
import { SidebarContent } from "./sidebar-content.tsx";
import { useReportChanges } from "./use-report-changes.ts";

/** All pages of the report of a visit's step. */
export function ReportApp({ route, params, location }: RoutedPage) {
  useReportChanges();
  const page = reportPageFromRoute(route);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each address that opens is looked at once
  useLayoutEffect(() => leadToGround(page), [page, location]);
  const header = page === "processFlow" ? <Rpts_ProcessFlowTopBar /> : <TopBar />;
  // A function, so that the body is built when `AppCore_tryRenderPage` calls for it and not
  // before.
  const body = () =>
    page === "addUnits" ? <AddUnitsToReport {...{ params, location, header }} /> : pageBody(page, header);
  return <div className="Rpts_ReportPage">{AppCore_tryRenderPage(Base_commonDeps(), header, body)}</div>;
}

/**
 * With several locations, the bar has the menu button and the sidebar. In single-location mode it
 * has neither, just the title in capitals.
 */
function TopBar() {
  const title = I18N_translate("pageTitles.report");
  if (!Cust_isSingleLocationMode()) {
    return (
      <Navi_DefaultTopBar title={title} leftButton={<Navi_LeftMenuButton />} rightMenu={<SidebarContent />} />
    );
  }
  const deps = Base_commonDeps();
  return (
    <AppCore__page__TopBar deps={deps}>
      <AppCore__page__TopBarTitle deps={deps} header={title.toUpperCase()} />
    </AppCore__page__TopBar>
  );
}

/**
 * The type leaves out "addUnits", which `ReportApp` has dealt with by then. That is also what lets
 * the lookup in `missing` work for each page that is left after "processFlow".
 */
function pageBody(page: Exclude<ReportPage, "addUnits">, header: ReactNode): ReactNode {
  // These are plain values read at this moment, not subscriptions: `PF_ProcessFlow` gets new ones
  // when `ReportApp` is drawn again. The id is undefined while no step is open.
  if (page === "processFlow") {
    return (
      <PF_ProcessFlow
        activityId={ReportState.actionType.get()?.id}
        actionUnits={ReportState.actionUnits.get()}
        issues={Rpts_cacheIssues.get()}
        fixes={Rpts_cacheFixes.get()}
        formsLookup={Rpts_cacheForms.get()}
        header={header}
      />
    );
  }
  // Runs on each drawing of such a page, not once per visit to it.
  missing[page]();
  return (
    <AppCore__page__Page deps={Base_commonDeps()} header={header}>
      <p className="PF_message">{I18N_pickCurrent({ enGB: "This page is on its way." })}</p>
    </AppCore__page__Page>
  );
}

/**
 * The `Record` type requires an entry for each remaining `ReportPage`, so a page added to that
 * type does not compile until it is listed here or excluded and handled above.
 */
const missing: Record<Exclude<ReportPage, "processFlow" | "addUnits">, () => void> = {
  selectProduct: notBuilt("Rpts_SelectProduct"),
  "simple-unit": notBuilt("Rpts_SimpleUnit"),
  addPhoto: notBuilt("Rpts_AddPhotoPage"),
  addNote: notBuilt("Rpts_AddNote"),
};
