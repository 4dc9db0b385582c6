import { Plat_isAway } from "../../base/device/away.ts";
import { Plat_awaitsCapture, Plat_takePendingResult } from "../../base/device/recovery.ts";
import { Plat_applyUpdate } from "../../base/device/updates.ts";
import { DS_getData } from "../../base/store/get-data.ts";
import { Auth_awaitsRedirect } from "../../domain/account/awaited-redirect.ts";
import { Rout_readAddress } from "../../router/find-route.ts";
import { hashHistory } from "../../router/history.ts";
import { Auth_getStatus } from "../../session/state.ts";
import { topLayer } from "../../shared/layers.ts";
import { isFailedPageShown } from "../failed-page.tsx";

// An update starts the page anew. It has to wait for a moment at which nobody loses anything by that.

/** The first pages of the tabs and of the menu. */
const firstPages = ["/todo", "/search", "/notifications", "/planner", "/location"];

/** Applies an update, unless this start is to take a photo or a sign-in that comes only once. */
export async function applyUpdateAtStart(apply = Plat_applyUpdate): Promise<void> {
  if (!globalThis.deviceShell?.updates) return;
  if (!(await Plat_awaitsCapture()) && !(await Auth_awaitsRedirect())) await apply();
}

export async function applyUpdateAtResume(apply = Plat_applyUpdate): Promise<void> {
  if (isAtRest()) await apply();
}

export function isAtRest(): boolean {
  const isShown = DS_getData().onLoad.status === "success" && Auth_getStatus() === "complete";
  const { pathname } = Rout_readAddress(hashHistory.current());
  const isIdlePage = firstPages.includes(pathname) || isFailedPageShown();
  const isCapturing = Plat_isAway() || Plat_takePendingResult() !== undefined;
  return isShown && isIdlePage && !topLayer() && !isCapturing;
}
