/*
 * Wires the app up in two stages. While the script is evaluated it creates the bus and sets the
 * window globals and listeners; at the window's load event it draws the root and begins the load.
 * One bus serves links, resume, root and load alike. Drawing comes before loading, so there is
 * something on screen while the load is under way.
 */
import { UI_leaveKeysToPage } from "../../app-core/ui/keys-out-of-sight.ts";
import { UI_catchSecondTaps } from "../../app-core/ui/second-tap.ts";
import { Bus } from "../../base/bus.ts";
import { Plat_keepUpdated } from "../../base/device/updates.ts";
import { Logg_trackEvent } from "../../base/log/analytics.ts";
import { simpleError } from "../../base/log/crash-report.ts";
import { Util_debounce } from "../../base/util/async.ts";
import { Util_minute } from "../../base/util/time.ts";
import { ActivityStore } from "../../domain/visits/visit-store.ts";
import { Rout_followVisit } from "../../router/visit-location.ts";
import { createLegacyEntityStore } from "../../storage/legacy-state/state-store.ts";
import { Rout_buildRoutes } from "../router.tsx";
import { App_onResize, followActivity } from "./input.ts";
import { App_onLoad } from "./load.ts";
import { restartForMissingCode } from "./missing-code.ts";
import { App_onResume } from "./resume.ts";
import { App_renderRoot } from "./root.tsx";
import { App_setWindowGlobals, exposePage } from "./window-interface.ts";

/** Runs once, when the app's script is evaluated. */
export function App_main(): void {
  const bus = new Bus({
    singleHandlerPerType: true,
    singleTaskOfTypeInQueue: true,
    defaultTimeout: 5 * Util_minute,
    log: (line) => console.log(line),
    reportError: simpleError,
    requestIdleCallback: window.requestIdleCallback?.bind(window),
  });
  // Set at once and not at the load event, since the shell may hand over a link early;
  // App_openLink itself waits for the milestones it needs.
  App_setWindowGlobals({
    handleOpenURL: async (link: string) => (await import("./links.ts")).App_openLink(bus, link),
  });
  window.addEventListener("load", () => start(bus));
  // Dragging a window's edge fires many resize events; the debounce spares the store a write for
  // each.
  window.addEventListener("resize", Util_debounce(400, App_onResize));
  document.addEventListener("resume", (event) => void App_onResume(bus, event));
  followActivity();
  UI_catchSecondTaps();
  UI_leaveKeysToPage();
  restartForMissingCode();
  // The page's own `ENV` decides: the stored one is read later.
  if (ENV.isProduction) void globalThis.deviceShell?.ready.then(() => Plat_keepUpdated());
}

function start(bus: Bus): void {
  exposePage();
  // Only this exact query matches: "?skipOnLoad=true&a=1" starts the app as usual. With it the
  // page is exposed, but nothing is drawn or loaded.
  if (location.search === "?skipOnLoad=true") return;
  Logg_trackEvent("Start", { label: "OnLoad" });
  // Passed as a function, so that the id is looked up when it is needed and not fixed now.
  Rout_followVisit(() => ActivityStore.get().selectedStore?.id);
  const lists = createLegacyEntityStore();
  App_renderRoot(bus, lists, Rout_buildRoutes());
  // Not awaited, as App_onLoad deals with its own failures. It gets the same lists as the root.
  void App_onLoad(bus, lists);
}
