import type { Bus } from "../../base/bus.ts";
import { DS_getData } from "../../base/store/get-data.ts";
import { Util_sleep } from "../../base/util/async.ts";
import { Plat_inAppBrowserHide } from "../../domain/account/in-app-browser.ts";
import { Auth_loginSync } from "../../domain/account/login-sync.ts";
import { Auth_handleRedirect } from "../../domain/account/single-sign-on.ts";
import { Auth_getStatus, Auth_isPendingSync, Auth_requestAutomaticLogin } from "../../session/state.ts";
import { User_get } from "../../session/user.ts";
import { loadEnded, signInRestored, startedAfterConsent } from "./milestones.ts";
import { signInAfresh } from "./sign-in-afresh.ts";

const collaborators = {
  handleRedirect: Auth_handleRedirect,
  loginSync: Auth_loginSync,
  requestLogin: Auth_requestAutomaticLogin,
  signIn: signInAfresh,
};

/** Handles the links of the app's own scheme, which the device's shell hands to the page. */
export async function App_openLink(bus: Bus, link: string, deps = collaborators): Promise<void> {
  await Util_sleep(0);
  if (link.startsWith(`${ENV.customUrlScheme}://callback`)) await returnFromSignOn(bus, link, deps);
  if (link.startsWith(`${ENV.customUrlScheme}://login`)) await logInAs(link, deps);
}

async function returnFromSignOn(bus: Bus, link: string, { handleRedirect, loginSync }: typeof collaborators) {
  // The restore of the stored sign-in would replace what the redirect brings.
  await signInRestored.promise;
  await Plat_inAppBrowserHide();
  await handleRedirect(link);
  // If the start has not got that far, it takes up the sign-in itself.
  if (Auth_isPendingSync() && startedAfterConsent.isReached) await loginSync(bus);
}

async function logInAs(link: string, { requestLogin, signIn }: typeof collaborators) {
  await Plat_inAppBrowserHide();
  const { searchParams } = new URL(link);
  const email = searchParams.get("email");
  // The e-mail address alone does not tell: after the end of a session its person is still in the store.
  const isSignedIn = ["syncing", "complete"].includes(Auth_getStatus());
  if (isSignedIn && User_get()?.email === email) return;
  requestLogin(email, searchParams.get("password"));
  // A load that has not taken up the sign-in yet finds the request by itself.
  if (startedAfterConsent.isReached) await loadEnded.promise;
  if (DS_getData().onLoad.status === "success") await signIn();
}
