/*
 * Picks the page of the report named by the route and draws it under a header that suits it. The
 * route gives a page name, the name decides the header, and both go to pageBody, which reads the
 * report's current state from ReportState and the report caches and hands it to the page component
 * as props. The drawing goes through AppCore_tryRenderPage, which gets the header separately from
 * the body.
 */
import { type ReactNode, useLayoutEffect } from "react";
import { Base_commonDeps } from "../../app-core/common-deps.ts";
import { AppCore_tryRenderPage } from "../../app-core/error/try-render.tsx";
import { AppCore__page__Page } from "../../app-core/page/page.tsx";
import { AppCore__page__TopBar } from "../../app-core/page/top-bar.tsx";
import { AppCore__page__TopBarTitle } from "../../app-core/page/top-bar-title.tsx";
import { Cust_isSingleLocationMode } from "../../base/config/preferences.ts";
import { ReportState } from "../../domain/visits/report-state.ts";
import {
  Rpts_cacheFixes,
  Rpts_cacheForms,
  Rpts_cacheIssues,
  Rpts_cacheUnitTypes,
} from "../../domain/visits/unit-report/report-caches.ts";
import { I18N_inCapitals } from "../../i18n/capitals.ts";
import { I18N_translate } from "../../i18n/translate.ts";
import type { RoutedPage } from "../../router/route.ts";
import { type ReportPage, reportPageFromRoute } from "../../router/routes/report.ts";
import { Navi_DefaultTopBar, Navi_LeftMenuButton } from "../frame/app-bar.tsx";
import { AddUnitsToReport } from "./unit-report/adding/add-units.tsx";
import { Rpts_AddNote } from "./unit-report/extras/add-note-page.tsx";
import { Rpts_AddPhotoPage } from "./unit-report/extras/add-photo-page.tsx";
import { leaveEmptyPage } from "./unit-report/leave-empty-page.ts";
import { PF_ProcessFlow } from "./unit-report/questions/process-flow-page.tsx";
import { Rpts_ProcessFlowTopBar } from "./unit-report/questions/top-bar.tsx";
import { SidebarContent } from "./unit-report/sidebar-content.tsx";
import { Rpts_SelectProduct } from "./unit-report/units/select-product-page.tsx";
import { Rpts_SimpleUnit } from "./unit-report/units/simple-unit-page.tsx";
import { useReportChanges } from "./unit-report/use-report-changes.ts";

/** All pages of the report of a visit's step. */
export function ReportApp({ route, params, location }: RoutedPage) {
  // The hooks stand before the drawing and run on each render, whichever page is shown, as React
  // needs them in the same order.
  useReportChanges();
  // The page name alone would not tell the effect below about a new address. Location is a
  // dependency too, so leaveEmptyPage also runs when the address changes but the page stays the
  // same. As a layout effect it runs before the browser paints.
  const page = reportPageFromRoute(route);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each address that opens is looked at once
  useLayoutEffect(() => leaveEmptyPage(page), [page, location]);
  // One header element serves twice: AppCore_tryRenderPage gets it directly, and pageBody passes
  // it on to the page components that take one.
  const header = page === "processFlow" ? <Rpts_ProcessFlowTopBar /> : <TopBar />;
  // A function, not an element: pageBody reads its stores when AppCore_tryRenderPage calls it, so
  // an error thrown there arises inside that call and not in ReportApp itself.
  const body = () => pageBody(page, { params, location }, header);
  return <div className="Rpts_ReportPage">{AppCore_tryRenderPage(Base_commonDeps(), header, body)}</div>;
}

function TopBar() {
  const title = I18N_translate("pageTitles.report");
  // Outside single location mode the bar has a menu button on the left and the sidebar on the
  // right. In single location mode it has neither, just the title in capitals.
  if (!Cust_isSingleLocationMode()) {
    return (
      <Navi_DefaultTopBar title={title} leftButton={<Navi_LeftMenuButton />} rightMenu={<SidebarContent />} />
    );
  }
  const deps = Base_commonDeps();
  return (
    <AppCore__page__TopBar deps={deps}>
      <AppCore__page__TopBarTitle deps={deps} header={I18N_inCapitals(title)} />
    </AppCore__page__TopBar>
  );
}

/**
 * The order of the checks matters. The pages for adding units, the process flow and the note come
 * first because they can be drawn without a chosen action type or a report; the pages after them
 * need both.
 */
function pageBody(
  page: ReportPage,
  { params, location }: Pick<RoutedPage, "params" | "location">,
  header: ReactNode,
): ReactNode {
  if (page === "addUnits") return <AddUnitsToReport {...{ params, location, header }} />;
  // The id is optional here: with no action type set, the process flow page gets undefined as its
  // activityId and is still drawn.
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
  if (page === "addNote") return <Rpts_AddNote />;
  const actionType = ReportState.actionType.get();
  const currentReport = ReportState.report.get();
  const unitTypes = Rpts_cacheUnitTypes.get();
  // While the action type or the report is missing, the header stands above an empty page. Past
  // this line both are known to be present, and the pages in the switch rely on that.
  if (!actionType || !currentReport) return <AppCore__page__Page deps={Base_commonDeps()} header={header} />;
  const given = { actionType, currentReport, unitTypes, header };
  // A new page name needs a branch here or above; without one the function returns undefined and
  // the body stays empty.
  switch (page) {
    case "selectProduct":
      // The key ties the component to the step: when the action type's id changes, React mounts a
      // fresh one, so local state from the earlier step is not carried over.
      return (
        <Rpts_SelectProduct key={actionType.id} {...given} actionUnits={ReportState.actionUnits.get()} />
      );
    case "simple-unit":
      return <Rpts_SimpleUnit {...given} />;
    case "addPhoto":
      return (
        <Rpts_AddPhotoPage
          screen={location.query.screen}
          cameraResolution={actionType.options?.cameraResolution}
          header={header}
        />
      );
  }
}
