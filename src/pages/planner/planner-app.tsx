/*
 * Turns the page name in the address into a top bar, a footer and content, through one table of
 * functions. A name that is not in the table leads to the not-found page. The day, the route and
 * the picks are held in the planner store, which the table reads at render time, and entering
 * certain pages resets part of that state. The heavier pages arrive as separate modules, and their
 * loading starts as soon as this module runs.
 */
import { type ReactNode, useEffect } from "react";
import { Base_commonDeps } from "../../app-core/common-deps.ts";
import { AppCore_tryRender } from "../../app-core/error/try-render.tsx";
import { AppCore__page__Page } from "../../app-core/page/page.tsx";
import { AppCore__ui__GoOn } from "../../app-core/ui/go-on.tsx";
import { useEachMinute } from "../../app-core/use-each-minute.ts";
import { usePageStore } from "../../app-core/use-page-store.ts";
import { Util_parseInteger } from "../../base/util/texts.ts";
import { Loca_clearSelectedEvent } from "../../domain/locations/select-location.ts";
import { PlannerStore, plannedDay, routeOfDay } from "../../domain/planner/planner-store.ts";
import { I18N_translate } from "../../i18n/translate.ts";
import { Rout_toNotFound } from "../../router/navigate.ts";
import type { RoutedPage } from "../../router/route.ts";
import { Navi_DefaultTopBar, Navi_LeftMenuButton } from "../frame/app-bar.tsx";
import { Rout_lazyPage } from "../frame/lazy-page.tsx";
import { Rout_preloadPages } from "../frame/preload.ts";
import { ActionBar, Plan_ViewScheduleTopBar, ScheduleBar, SidebarContent } from "./bars.tsx";
import { Plan_clearRouteLocations, Plan_setDate } from "./planner-changes.ts";
import { Plan_SelectCall } from "./select-call.tsx";
import "../../css/icons.css";
import "./planner.css";

type Parameters = Pick<RoutedPage, "params">;

/** These pages are loaded later: the list of a day's visits, with which many people begin, does not wait for them. */
const later = {
  Calendar: Rout_lazyPage(async () => (await import("./calendar-page.tsx")).Plan_CalendarPage),
  Event: Rout_lazyPage(async () => (await import("./event-page.tsx")).Plan_EventPage),
  LocationSchedule: Rout_lazyPage(
    async () => (await import("./location-schedule.tsx")).Plan_LocationSchedule,
  ),
  Route: Rout_lazyPage(async () => (await import("./route-planner.tsx")).Plan_RoutePlanner),
  Schedule: Rout_lazyPage(async () => (await import("./view-schedule.tsx")).Plan_ViewSchedule),
};
// Not awaited, so the first page can be drawn meanwhile.
void Rout_preloadPages(Object.values(later));

/** Shows the page of the planner that the address names. */
export function PlannerApp({ params }: Parameters) {
  // The table below reads the store through plain calls, which do not subscribe to anything; this
  // hook ties the component to the store.
  usePageStore(PlannerStore);
  useEachMinute(); // a new day may have begun
  const { page = "select" } = params;
  // Runs after the first render and whenever the page name changes, but not when only the day
  // does. Entering the route page empties the picks, so planning a route begins with none; its
  // first render still sees the earlier ones.
  useEffect(() => {
    if (page === "select") {
      Plan_setDate(plannedDay());
      Loca_clearSelectedEvent(); // people also come back by other ways than the location's own arrow
    }
    if (page === "route") Plan_clearRouteLocations();
  }, [page]);

  const deps = Base_commonDeps();
  // Only the table's own keys count. A plain lookup of "constructor" would find the function that
  // objects inherit and call it.
  const shown = Object.hasOwn(pages, page) && pages[page]!(params);
  if (!shown) return <AppCore__ui__GoOn to={Rout_toNotFound} />;
  return (
    <div className="Plan_Planner">
      <AppCore__page__Page deps={deps} header={shown.bar} footer={shown.footer}>
        {AppCore_tryRender(deps, shown.content)}
      </AppCore__page__Page>
    </div>
  );
}

/**
 * The bars are made at once, while content is a function that AppCore_tryRender receives, so the
 * page's elements are created inside that call.
 */
type Shown = { bar: ReactNode; footer?: ReactNode; content: () => ReactNode };

const pages: Record<string, (params: Parameters["params"]) => Shown> = {
  select: () => ({
    bar: (
      <Navi_DefaultTopBar
        title={I18N_translate("pageTitles.planner")}
        leftButton={<Navi_LeftMenuButton />}
        rightMenu={<SidebarContent />}
      />
    ),
    footer: <ScheduleBar />,
    content: () => <Plan_SelectCall date={plannedDay()} route={routeOfDay()} />,
  }),
  calendar: () => ({
    bar: <ActionBar title={I18N_translate("pageTitles.calendar")} />,
    content: () => <later.Calendar date={plannedDay()} />,
  }),
  route: () => ({
    bar: <ActionBar />,
    content: () => <later.Route date={plannedDay()} routeLocations={PlannerStore.get().routeLocations} />,
  }),
  viewSchedule: () => ({
    bar: <Plan_ViewScheduleTopBar title={I18N_translate("pageTitles.viewSchedule")} />,
    content: () => <later.Schedule />,
  }),
  // The parameter is text, so "7" becomes the number 7 that location ids are compared with. If
  // parsing gives null, the page receives undefined, as its props demand.
  viewLocationSchedule: ({ locationId = "" }) => ({
    bar: <ActionBar title={I18N_translate("pageTitles.viewSchedule")} />,
    content: () => (
      <later.LocationSchedule
        locationId={Util_parseInteger(locationId) ?? undefined}
        focusList={PlannerStore.get().eventFocusList}
      />
    ),
  }),
  event: ({ eventId = "" }) => ({
    bar: <ActionBar title={I18N_translate("pageTitles.event")} />,
    // The id of a planned visit is a number when it came from the server, and a text when a device made it.
    content: () => (
      <later.Event
        eventId={Util_parseInteger(eventId) ?? eventId}
        focusList={PlannerStore.get().eventFocusList}
      />
    ),
  }),
};
