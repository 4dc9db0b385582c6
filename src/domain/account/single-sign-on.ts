import { fetchPatiently } from "../../api/fetch-patiently.ts";
import { watchedPatience } from "../../api/silence.ts";
import { ssoBaseUrl } from "../../base/config/sso-base-url.ts";
import { DS_setData } from "../../base/store/data-store.ts";
import { DS_getData } from "../../base/store/get-data.ts";
import { Util_sleep } from "../../base/util/async.ts";
import { Util_minute } from "../../base/util/time.ts";
import { Auth_getState, Auth_takePendingPassword } from "../../session/state.ts";
import { Plat_inAppBrowserIsAvailable, Plat_inAppBrowserShow } from "./in-app-browser.ts";
import { Auth_recentUsers } from "./recent-users.ts";
import { admitRedirect, followRedirect, readRedirect, requireKeys } from "./sign-in/redirect.ts";
import { markOpened } from "./sign-in/redirect-marks.ts";
import { redirectUri, signInPath } from "./sign-in/sign-on-address.ts";

const pingPause = 500;

/** Leads to signing in: to the account list where the device knows accounts, else to the sign-on page. */
export async function Auth_startLogin(): Promise<void> {
  const before = Auth_getState();
  if (before.status === "pending-automatic-login") {
    return Auth_openSignInPage(before.email, Auth_takePendingPassword());
  }
  const accounts = await Auth_recentUsers();
  if (Auth_getState() !== before) return; // a redirect came in meanwhile
  if (accounts.length > 0) DS_setData("ContinueToLogin", () => ({ auth: { status: "ready" } }));
  else await Auth_openSignInPage();
}

/** Opens the sign-on server's page, as soon as that server can be reached. */
export async function Auth_openSignInPage(
  email?: string | null,
  password?: string | null,
  cancelRelayState?: string | null,
  { answers = makePing(), open = Auth_openAuthUrl, sleep = Util_sleep, mark = markOpened } = {},
): Promise<void> {
  // Whatever else changes the state meanwhile has overtaken this attempt.
  let own = Auth_getState();
  const isOvertaken = () => Auth_getState() !== own;

  while (!(await answers())) {
    if (isOvertaken()) return;
    DS_setData("AuthNavigateCannotConnect", () => ({ auth: { status: "waiting-for-internet" } }));
    own = Auth_getState();
    await sleep(pingPause);
  }
  if (isOvertaken()) return;
  await mark("login");
  await open(ssoBaseUrl + signInPath(email, password, cancelRelayState));
  if (isOvertaken()) return;
  DS_setData("AuthNavigated", () => ({ auth: { status: "waiting-for-redirect" } }));
}

export async function Auth_openPasswordChange(): Promise<void> {
  await markOpened("password-change");
  const query = `relayState=password-change&sessionToken=${DS_getData().accessToken}`;
  await Auth_openAuthUrl(`${ssoBaseUrl}/password/confirm?${query}`);
}

/** Shows the page in the shell's own browser view; elsewhere it takes the place of the app. */
async function Auth_openAuthUrl(address: string): Promise<void> {
  const whole = `${address}&redirectURI=${encodeURIComponent(redirectUri())}`;
  if (await Plat_inAppBrowserIsAvailable()) await Plat_inAppBrowserShow(whole);
  else location.href = whole;
}

/** Acts on the address that the sign-on server sent the person back to, when this device asked for it. */
export async function Auth_handleRedirect(address: string): Promise<void> {
  const redirect = readRedirect(address);
  requireKeys(redirect, ["relayState"]);
  if (await admitRedirect(redirect)) await followRedirect(redirect);
}

/**
 * Makes a function that tells soon whether the sign-on server answers. A slow one has a minute for each ping: its late
 * answer to an earlier one counts, too.
 */
function makePing(): () => Promise<boolean> {
  let isThere = false;
  let endWait = () => {};
  const ping = async () => {
    const { status } = await fetchPatiently(`${ssoBaseUrl}/ping`, { silence: Util_minute });
    if (status >= 400) return;
    isThere = true;
    endWait();
  };
  return async () => {
    const answered = new Promise<void>((resolve) => {
      endWait = resolve;
    });
    if (!isThere) await Promise.race([answered, ping().catch(() => {}), Util_sleep(watchedPatience.silence)]);
    return isThere;
  };
}
