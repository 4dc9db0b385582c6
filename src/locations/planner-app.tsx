/*
 * Draws whichever planner page the route's parameters name, inside one common frame. The page's
 * name picks an entry from a table, and that entry gives the bar at once and the content as a
 * function, which is called later under AppCore_tryRender. Date, route and focus list come from
 * PlannerStore while rendering, whereas ids come from the parameters. Some pages also need the
 * store prepared, which an effect does after the page has changed.
 */
import { type ReactNode, useEffect } from "react";
import { Base_commonDeps } from "../app-core/common-deps.ts";
import { AppCore_tryRender } from "../app-core/error/try-render.tsx";
import { AppCore__page__Page } from "../app-core/page/page.tsx";
import { usePageStore } from "../app-core/use-page-store.ts";
import { Util_parseInteger } from "../base/util/texts.ts";
import { Navi_DefaultTopBar, Navi_LeftMenuButton } from "../frame/app-bar.tsx";
import { I18N_translate } from "../i18n/translate.ts";
import type { RoutedPage } from "../router/route.ts";
import { Plan_clearRouteLocations, Plan_setDate } from "./planner/actions.ts";
import { ActionBar, Plan_ViewScheduleTopBar, SidebarContent } from "./planner/bars.tsx";
import { Plan_CalendarPage } from "./planner/calendar-page.tsx";
import { Plan_EventPage } from "./planner/event-page.tsx";
import { Plan_LocationSchedule } from "./planner/location-schedule.tsx";
import { Plan_RoutePlanner } from "./planner/route-planner.tsx";
import { Plan_SelectCall } from "./planner/select-call.tsx";
import { Plan_ViewSchedule } from "./planner/view-schedule.tsx";
import { PlannerStore } from "./planner-store.ts";
import "../css/planner.css";

type Parameters = Pick<RoutedPage, "params">;

/** The one screen of all the planner's pages. */
export function PlannerApp({ params }: Parameters) {
  usePageStore(PlannerStore);
  const { page = "select" } = params;
  // Depends on the page's name alone: going from one event to another leaves the store as it is,
  // while coming back to "route" clears the route's locations again.
  useEffect(() => {
    if (page === "select") Plan_setDate(PlannerStore.getDate());
    if (page === "route") Plan_clearRouteLocations();
  }, [page]);

  const deps = Base_commonDeps();
  // A name that is not in the table gives undefined, and then the frame is drawn without header or
  // content.
  const shown = pages[page]?.(params);
  return (
    <div className="Plan_Planner">
      <AppCore__page__Page deps={deps} header={shown?.bar}>
        {shown && AppCore_tryRender(deps, shown.content)}
      </AppCore__page__Page>
    </div>
  );
}

type Shown = { bar: ReactNode; content: () => ReactNode };

/**
 * Read only while rendering, so it may stand below the component that uses it. A new page needs an
 * entry here under the name that its route carries.
 */
const pages: Record<string, (params: Parameters["params"]) => Shown> = {
  select: () => ({
    bar: (
      <Navi_DefaultTopBar
        title={I18N_translate("pageTitles.planner")}
        leftButton={<Navi_LeftMenuButton />}
        rightMenu={<SidebarContent />}
      />
    ),
    content: () => <Plan_SelectCall date={PlannerStore.getDate()} route={PlannerStore.getRoute()} />,
  }),
  calendar: () => ({
    bar: <ActionBar title={I18N_translate("pageTitles.calendar")} />,
    content: () => <Plan_CalendarPage date={PlannerStore.getDate()} />,
  }),
  route: () => ({
    bar: <ActionBar />,
    content: () => (
      <Plan_RoutePlanner date={PlannerStore.getDate()} routeLocations={PlannerStore.getRouteLocations()} />
    ),
  }),
  viewSchedule: () => ({
    bar: <Plan_ViewScheduleTopBar title={I18N_translate("pageTitles.viewSchedule")} />,
    content: () => <Plan_ViewSchedule />,
  }),
  // The page takes undefined for no location, so a null from the parser is turned into that.
  viewLocationSchedule: ({ locationId = "" }) => ({
    bar: <ActionBar title={I18N_translate("pageTitles.viewSchedule")} />,
    content: () => (
      <Plan_LocationSchedule
        locationId={Util_parseInteger(locationId) ?? undefined}
        focusList={PlannerStore.getEventFocusList()}
      />
    ),
  }),
  // The ?? lets a parsed 0 stay a number; an || would hand on the text "0" instead.
  event: ({ eventId = "" }) => ({
    bar: <ActionBar title={I18N_translate("pageTitles.event")} />,
    // Events that came from the server have its numbers, those made on a device a text.
    content: () => (
      <Plan_EventPage
        eventId={Util_parseInteger(eventId) ?? eventId}
        focusList={PlannerStore.getEventFocusList()}
      />
    ),
  }),
};
