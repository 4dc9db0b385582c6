import type { Bus } from "../../base/bus.ts";
import { Plat_isDevice, Plat_isWebFileMode } from "../../base/device/host.ts";
import { err } from "../../base/log/crash-report.ts";
import { Util_sleep } from "../../base/util/async.ts";
import { Util_second } from "../../base/util/time.ts";
import { Auth_awaitsRedirect } from "../../domain/account/awaited-redirect.ts";
import { Auth_loginSync } from "../../domain/account/login-sync.ts";
import { Auth_startLogin } from "../../domain/account/single-sign-on.ts";
import { Auth_getStatus } from "../../session/state.ts";
import { signInAfresh } from "./sign-in-afresh.ts";

/**
 * Waits for people who are on their way back from the sign-on page while the app starts. The host hands their link over
 * shortly after the start, and until then nothing may lead to the sign-on page again.
 */
async function untilLinkIsHandedOver(): Promise<void> {
  const opensLinks = Plat_isDevice() || Plat_isWebFileMode();
  if (opensLinks && (await Auth_awaitsRedirect())) await Util_sleep(3 * Util_second);
}

const waysOn = { startLogin: Auth_startLogin, signInAfresh, loginSync: Auth_loginSync };

export type WaysOn = typeof waysOn;

/** Goes on from where the person's sign-in stands. */
export async function takeUpSignIn(bus: Bus, deps: Partial<WaysOn> = {}): Promise<void> {
  const { startLogin, signInAfresh, loginSync } = { ...waysOn, ...deps };
  const status = Auth_getStatus();
  switch (status) {
    case "ready":
      void untilLinkIsHandedOver().then(() => {
        if (Auth_getStatus() === status) return startLogin();
      });
      break;
    case "pending-automatic-login":
      await signInAfresh();
      break;
    case "pending-sync":
      void loginSync(bus);
      break;
    case "dev-select":
    case "logged-out":
      break;
    case "complete":
    case "failure":
    case "syncing":
    case "waiting-for-internet":
    case "waiting-for-redirect":
      err(`Unexpected auth state: ${status}`);
      break;
    default:
      err(`Unhandled auth state: ${status satisfies never}`);
  }
}
