import { customerSet, err } from "../../../base/log/crash-report.ts";
import { DS_setData } from "../../../base/store/data-store.ts";
import type { Customer } from "../../../base/store/session-records.ts";
import { Util_parseInteger } from "../../../base/util/texts.ts";
import { Sett_goToPage } from "../../../router/routes/settings.ts";
import { keepToken } from "../../../session/kept-token.ts";
import { knownServer } from "../../../session/known-servers.ts";
import { Auth_getStatus } from "../../../session/state.ts";
import {
  Stor_accessTokenRemove,
  Stor_accessTokenWrite,
  Stor_userRead,
} from "../../../storage/local-storage/stored-values.ts";
import { renewToken } from "../../../sync/session.ts";
import { askAboutMove } from "./ask-about-move.tsx";
import { takeOpenedMark, takeToken } from "./redirect-marks.ts";
import { tellWhoIsHere } from "./tell-who-is-here.tsx";

type Redirect = Partial<Record<string, string>>;

/** The values that the sign-on server wrote into the address. */
export function readRedirect(address: string): Redirect {
  const [withoutFragment = ""] = address.split("#");
  const pairs = (withoutFragment.split("?")[1] ?? "").split("&");
  return Object.fromEntries(pairs.map((pair) => pair.split("=")));
}

export function requireKeys(redirect: Redirect, keys: string[]): void {
  const missing = keys.find((key) => !redirect[key]);
  if (missing) throw new Error(`Expected to receive ${missing} from redirect`);
}

/**
 * Anyone can write such an address into a link, and the browser's history keeps it. It counts once, and when this device
 * has just opened the page that it comes from, or when nobody's data is here; a running session or download is never
 * moved.
 */
export async function admitRedirect(
  redirect: Redirect,
  { confirmMove = askAboutMove } = {},
): Promise<boolean> {
  // The address is cleared even when the redirect doesn't count: a later start, with nobody signed in, would follow it.
  leaveAddressBar();
  const { relayState, serverURL, token } = redirect;
  const opened = await takeOpenedMark(relayState === "password-change" ? "password-change" : "login");
  const expected =
    (!token || (await takeToken(token))) &&
    (relayState === "login" ? await admitsLogin(redirect, opened, confirmMove) : opened);
  if (!expected) {
    err(new Error("Ignored a redirect that nobody asked for"), { extra: { relayState, serverURL } });
  }
  return expected;
}

async function admitsLogin(
  { customerId = "", serverURL = "" }: Redirect,
  opened: boolean,
  confirmMove: typeof askAboutMove,
): Promise<boolean> {
  const isRunning = () => ["syncing", "complete"].includes(Auth_getStatus());
  if (isRunning()) {
    if (opened) tellWhoIsHere();
    return false;
  }
  if (!opened && Stor_userRead()) return false;
  const server = await knownServer(Number(customerId));
  if (server === undefined || server === serverURL) return true;
  return opened && (await confirmMove(server, serverURL)) && !isRunning();
}

/** Changes the auth status before its first wait: the start-up looks at it right after. */
export async function followRedirect(redirect: Redirect): Promise<void> {
  if (redirect.relayState === "login") takeLogin(redirect);
  if (redirect.relayState === "password-change") takePasswordChange(redirect);
}

/** In place of the entry with the token, so that nobody finds it by going back. */
function leaveAddressBar(): void {
  const page = new URL(location.href);
  page.search = "";
  history.replaceState(history.state, "", page);
}

function takeLogin(redirect: Redirect): void {
  try {
    requireKeys(redirect, ["customerId", "customerName", "customerSlug", "serverURL", "token"]);
    const customer = {
      id: Util_parseInteger(redirect.customerId!),
      name: decodeURI(redirect.customerName!),
      domainName: redirect.serverURL!,
      slug: redirect.customerSlug!,
    } as Customer;
    customerSet(customer.id, customer.name);
    const goesOn = ENV.isProduction || ENV.isTest;
    DS_setData("LoginRedirectReceived", () => ({
      accessToken: redirect.token,
      customer,
      // The record of whoever was here before goes: the token is another person's.
      user: null,
      auth: { status: goesOn ? "pending-sync" : "dev-select" },
    }));
  } catch (error) {
    err(error, {});
    DS_setData("AuthRedirectFailed", () => ({
      auth: { status: "failure" },
      accessToken: null,
      customer: null,
      user: null,
    }));
    Stor_accessTokenRemove();
  }
}

function takePasswordChange(redirect: Redirect): void {
  requireKeys(redirect, ["success"]);
  if (redirect.success !== "true") {
    Sett_goToPage("security");
    return;
  }
  requireKeys(redirect, ["token"]);
  Stor_accessTokenWrite(redirect.token);
  renewToken(redirect.token!);
  void keepToken(redirect.token!);
  Sett_goToPage("security-success");
}
