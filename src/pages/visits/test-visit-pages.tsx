/*
 * Renders the visit's page for the present hash address from the visit's routes alone, and again
 * when the address changes, so that tests can go from page to page without the whole app.
 */
import { useSyncExternalStore } from "react";
import { Rout_find, Rout_readAddress } from "../../router/find-route.ts";
import { hashHistory } from "../../router/history.ts";
import { activityRoutes } from "../../router/routes/activity.ts";
import { Acti_ActivityPage } from "./visit-page.tsx";

const routes = activityRoutes({ Acti_ActivityPage } as any);

/** The visit's page at the present address, as the router shows it. */
export function VisitPages() {
  const location = Rout_readAddress(useSyncExternalStore(hashHistory.listen, hashHistory.current));
  const found = Rout_find(routes, location.pathname);
  // An address outside these routes finds no route and leaves the page empty.
  return found && <Acti_ActivityPage params={found.params} location={location} route={found.route} />;
}
