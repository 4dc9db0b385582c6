/*
 * Mounts the React tree and decides which screen the app shows. App_renderRoot hands the store and
 * the bus down through the root context; progressOfApp picks the state that matters, and screenFor
 * turns it into the pulse, the privacy prompt, the router or the sign-in page. Snackbars and
 * dialogs sit beside that choice, so they outlast a change of screen. Once the load has ended, the
 * sign-in page is fetched ahead.
 */
import type { ReactNode } from "react";
import { createRoot } from "react-dom/client";
import { RootContext } from "../../app-core/base-component.tsx";
import { Base_commonDeps } from "../../app-core/common-deps.ts";
import { AppCore__error__ErrorBoundary } from "../../app-core/error/error-boundary.tsx";
import { Base_select } from "../../app-core/select.tsx";
import { UI_DialogHost } from "../../app-core/ui/dialog.tsx";
import { AppCore__ui__Pulse } from "../../app-core/ui/pulse.tsx";
import { AppCore_renderAsync } from "../../app-core/ui/render-async.tsx";
import { UI_SnackbarHost } from "../../app-core/ui/snackbar.tsx";
import type { Bus } from "../../base/bus.ts";
import type { AppData } from "../../base/store/app-data.ts";
import { dataSubscribe, dataUnsubscribe } from "../../base/store/data-store.ts";
import { DS_getData } from "../../base/store/get-data.ts";
import { Rout_lazyPage } from "../../pages/frame/lazy-page.tsx";
import { Rout_preloadPages } from "../../pages/frame/preload.ts";
import type { LegacyEntityStore } from "../../storage/legacy-state/state-store.ts";
import { App_acceptPrivacyPolicy, App_declinePrivacyPolicy } from "./consent.ts";
import { loadEnded } from "./milestones.ts";
import "../../css/root.css";

export function App_renderRoot(bus: Bus, lists: LegacyEntityStore, router: ReactNode): void {
  const context: RootContext = {
    data: DS_getData(),
    dataSubscribe,
    dataUnsubscribe,
    operations: { getBus: () => bus },
  };
  const accept = () => void App_acceptPrivacyPolicy(bus, lists);
  createRoot(document.getElementById("root")!).render(
    <RootContext value={context}>
      <div className="App_Root">
        {Base_select(progressOfApp, (progress) => screenFor(progress, router, accept))}
        <UI_SnackbarHost />
        <UI_DialogHost />
      </div>
    </RootContext>,
  );
  void loadEnded.promise.then(() => Rout_preloadPages([SignIn])); // people sign out without a connection, too
}

/**
 * The whole state that the choice of a screen may depend on; a field that screenFor is to read
 * must be added here. It does not read textsIn, but without that field the selection would be the
 * same before and after a language's texts arrive.
 */
const progressOfApp = ({ onLoad, auth, cleanse, safeLogout, skipPrivacyPolicyPrompt, textsIn }: AppData) => ({
  onLoad,
  auth,
  cleanse,
  safeLogout,
  skipPrivacyPolicyPrompt,
  textsIn,
});

type AppProgress = ReturnType<typeof progressOfApp>;

/**
 * Made once, outside any render: the preload and screenFor must mean the same component, and React
 * would mount a new one from scratch.
 */
const SignIn = Rout_lazyPage(async () => (await import("../../pages/sign-in/auth-screens.tsx")).Auth_Screens);

/** Loaded on demand: its long texts are needed once in a device's life. */
const loadPrompt = () => import("../../pages/sign-in/privacy-policy-prompt.tsx");

/** The first screen that applies. For an error that is thrown here, the render guard shows the error card. */
function screenFor(app: AppProgress, router: ReactNode, accept: () => void): ReactNode {
  if (app.onLoad.status === "loading") return <AppCore__ui__Pulse />;
  if (app.onLoad.status === "failure") throw app.onLoad.error;
  const isSigningIn = app.auth.status === "syncing"; // its own screen stays while the device is made ready
  // The order counts: with a safe logout in progress and a failed cleanse, the pulse is shown and
  // the error waits until the logout is over. Signing in only suppresses the pulse; a failure is
  // thrown all the same.
  for (const { status, error } of [app.safeLogout, app.cleanse]) {
    if (status === "in-progress" && !isSigningIn) return <AppCore__ui__Pulse />;
    if (status === "failure") throw error;
  }
  const deps = Base_commonDeps();
  // Comes before the look at the sign-in, so that even somebody who is signed in does not reach
  // the router without consent.
  if (!app.skipPrivacyPolicyPrompt) {
    return AppCore_renderAsync(deps, null, loadPrompt, ({ Plat_PrivacyPolicyPrompt }) => (
      <Plat_PrivacyPolicyPrompt
        deps={deps}
        onClickAccept={accept}
        onClickDecline={App_declinePrivacyPolicy}
      />
    ));
  }
  if (app.auth.status === "complete") return router;
  return (
    <AppCore__error__ErrorBoundary deps={deps} onError={deps.reportError} retryFor={app.auth.status}>
      <SignIn />
    </AppCore__error__ErrorBoundary>
  );
}
