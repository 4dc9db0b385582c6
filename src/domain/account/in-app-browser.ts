/*
 * Opens and closes the browser view that the device shell offers, and does nothing where the shell
 * or that view is absent.
 */
import { Plat_isAndroid } from "../../base/device/host.ts";
import { askShell } from "../../base/device/patience.ts";

export async function Plat_inAppBrowserIsAvailable(shell = globalThis.deviceShell): Promise<boolean> {
  return shell?.inAppBrowser !== undefined;
}

/** Resolves once the page is shown. */
export async function Plat_inAppBrowserShow(address: string, shell = globalThis.deviceShell): Promise<void> {
  await shell?.inAppBrowser?.show(address);
}

/** Android closes the view by itself. */
export async function Plat_inAppBrowserHide(shell = globalThis.deviceShell): Promise<void> {
  // Android and a missing shell both end up as undefined here, so the promise then resolves
  // without a call.
  const view = Plat_isAndroid(shell) ? undefined : shell?.inAppBrowser;
  if (view) await askShell("inAppBrowser.hide", () => view.hide());
}
