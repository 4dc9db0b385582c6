import type { Bus } from "../../base/bus.ts";
import { err } from "../../base/log/crash-report.ts";
import { Auth_loginSync } from "../../domain/account/login-sync.ts";
import { Auth_startLogin } from "../../domain/account/single-sign-on.ts";
import { Auth_getStatus } from "../../session/state.ts";
import { signInAfresh } from "./sign-in-afresh.ts";

const waysOn = { startLogin: Auth_startLogin, signInAfresh, loginSync: Auth_loginSync };

export type WaysOn = typeof waysOn;

/** Goes on from where the person's sign-in stands. */
export async function takeUpSignIn(bus: Bus, deps: Partial<WaysOn> = {}): Promise<void> {
  const { startLogin, signInAfresh, loginSync } = { ...waysOn, ...deps };
  const status = Auth_getStatus();
  switch (status) {
    case "ready":
      void startLogin();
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
