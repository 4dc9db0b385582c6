/*
 * Turns the route table into one React element and keeps the page on screen in step with the hash
 * address. The router holds the address in state; its listener looks each new address up in the
 * table, notes the path in the data store and then shows the page. An address without a route is
 * replaced by the not-found path. Once the load has ended, the code of the pages is preloaded.
 */
import { type ReactNode, useEffect, useState, useSyncExternalStore } from "react";
import { Base_commonDeps } from "../app-core/common-deps.ts";
import { AppCore__error__ErrorBoundary } from "../app-core/error/error-boundary.tsx";
import { PagePath } from "../app-core/page/page-path.ts";
import { AppCore__ui__Pulse } from "../app-core/ui/pulse.tsx";
import { DS_setData, dataSubscribe, dataUnsubscribe } from "../base/store/data-store.ts";
import { DS_getData } from "../base/store/get-data.ts";
import { Base_PageNotFound } from "../pages/frame/page-not-found.tsx";
import { Rout_preload } from "../pages/frame/preload.ts";
import { Rout_allRoutes } from "../router/all-routes.ts";
import { Rout_find, Rout_readAddress } from "../router/find-route.ts";
import { hashHistory } from "../router/history.ts";
import { Rout_replaceWithHome } from "../router/home.ts";
import { Rout_route, type Route } from "../router/route.ts";
import { procedureContent } from "../router/routes/procedure.ts";
import { unitContent } from "../router/routes/unit.ts";
import { FailedPage } from "./failed-page.tsx";
import { Rout_pageTable } from "./page-table.ts";
import { loadEnded } from "./start/milestones.ts";

/** The whole route table as one element, for the root screen. */
export function Rout_buildRoutes(): ReactNode {
  const pages = Rout_pageTable();
  // A Set keeps the order of insertion and drops repeats, so these four come first in the preload
  // and are not listed again by the spread of all pages.
  const homes = [pages.Todo_ToDoPage, pages.Srch_Page, pages.PlannerApp, pages.LocationApp];
  void loadEnded.promise.then(() => Rout_preload(new Set([...homes, ...Object.values(pages)])));
  return Rout_router(Rout_allRoutes(pages));
}

export function Rout_router(routes: Route[]): ReactNode {
  const loading = ["/", "/loading"].map((pattern) => Rout_route(pattern, LoadingPage));
  return <Router routes={[...loading, ...routes, Rout_route(notFound, Base_PageNotFound)]} />;
}

/**
 * Read when Rout_router runs, not when it is defined, so it may stand below it as long as nobody
 * calls that function while this module is still being evaluated.
 */
const notFound = "/not-found";
/** Coming back to these scrolls to the post that was open. */
const withTimeline = [procedureContent, unitContent];

/**
 * Kept outside the component so that its identity is stable: useSyncExternalStore would
 * unsubscribe and subscribe again at each render if it were given a new function.
 */
function subscribe(onChange: () => void): () => void {
  dataSubscribe(onChange);
  return () => dataUnsubscribe(onChange);
}

function Router({ routes }: { routes: Route[] }) {
  const [address, show] = useState(() => hashHistory.current());
  useSyncExternalStore(subscribe, () => DS_getData().textsIn); // the page is drawn again in another language

  useEffect(() => {
    const follow = () => {
      // Read afresh, because the address in state is the one from the render that set up this
      // effect.
      const address = hashHistory.current();
      const { pathname } = Rout_readAddress(address);
      // The device's Back has gone back past the first page, to the address of the loading page.
      if (pathname === "/" && DS_getData().auth.status === "complete") return void Rout_replaceWithHome();
      const found = Rout_find(routes, pathname);
      // Replaced, not pushed, so that going back does not land on the unknown address again.
      if (!found) return hashHistory.replace(notFound);
      // A post to scroll to survives only a move to one of the two routes in withTimeline; a move
      // to any other sets it to null.
      DS_setData("UrlChanged", ({ postToScrollTo }) => ({
        pathname,
        postToScrollTo: withTimeline.includes(found.route.pattern) ? postToScrollTo : null,
      }));
      show(address);
    };
    // The listener hears only later changes, so the first address is checked here. The address is
    // then shown again, since it may have changed here or since the first render.
    if (!Rout_find(routes, Rout_readAddress(hashHistory.current()).pathname)) hashHistory.replace(notFound);
    show(hashHistory.current());
    return hashHistory.listen(follow);
  }, [routes]);

  const location = Rout_readAddress(address);
  const found = Rout_find(routes, location.pathname);
  // Reached at the first render of an unknown address, until the effect has replaced it.
  if (!found) return null;
  const Page = found.route.page;
  const deps = Base_commonDeps();
  return (
    <PagePath value={location.pathname}>
      <AppCore__error__ErrorBoundary
        deps={deps}
        onError={deps.reportError}
        retryFor={address}
        fallback={<FailedPage />}
      >
        <Page params={found.params} location={location} route={found.route} />
      </AppCore__error__ErrorBoundary>
    </PagePath>
  );
}

function LoadingPage() {
  return (
    <div className="Rout_LoadingPage">
      <AppCore__ui__Pulse />
    </div>
  );
}
