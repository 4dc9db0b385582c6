/*
 * Joins the route lists of the features into the single list that an address is matched against.
 * Each feature's function gets the same page table and returns its routes in its own order, which
 * flatMap keeps.
 */
import type { PageTable } from "./page-names.ts";
import type { Route } from "./route.ts";
import { actionRoutes } from "./routes/action.ts";
import { activityRoutes } from "./routes/activity.ts";
import { flowRoutes } from "./routes/flow.ts";
import { locationRoutes } from "./routes/location.ts";
import { notificationsRoutes } from "./routes/notifications.ts";
import { plannerRoutes } from "./routes/planner.ts";
import { plannerEventRoutes } from "./routes/planner-event.ts";
import { postRoutes } from "./routes/post.ts";
import { procedureRoutes } from "./routes/procedure.ts";
import { reportRoutes } from "./routes/report.ts";
import { searchRoutes } from "./routes/search.ts";
import { settingsRoutes } from "./routes/settings.ts";
import { singlePageRoutes } from "./routes/single-pages.ts";
import { smartDataRoutes } from "./routes/smart-data.ts";
import { todoRoutes } from "./routes/todo.ts";
import { unitRoutes } from "./routes/unit.ts";

/** Every route of the features. The first that matches wins: fixed texts stand before parameters. */
export function Rout_allRoutes(pages: PageTable): Route[] {
  return [
    activityRoutes,
    plannerEventRoutes,
    flowRoutes,
    locationRoutes,
    plannerRoutes,
    postRoutes,
    procedureRoutes,
    reportRoutes,
    actionRoutes,
    settingsRoutes,
    smartDataRoutes,
    todoRoutes,
    unitRoutes,
    searchRoutes,
    notificationsRoutes,
    singlePageRoutes,
  ].flatMap((routes) => routes(pages));
}
