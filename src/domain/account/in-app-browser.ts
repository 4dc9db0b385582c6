import { Plat_isAndroid } from "../../base/device/host.ts";

export async function Plat_inAppBrowserIsAvailable(shell = globalThis.deviceShell): Promise<boolean> {
  return shell?.inAppBrowser !== undefined;
}

/** Resolves once the page is shown. */
export async function Plat_inAppBrowserShow(address: string, shell = globalThis.deviceShell): Promise<void> {
  await shell?.inAppBrowser?.show(address);
}

/** Android closes the view by itself. */
export async function Plat_inAppBrowserHide(shell = globalThis.deviceShell): Promise<void> {
  if (!Plat_isAndroid(shell)) await shell?.inAppBrowser?.hide();
}
