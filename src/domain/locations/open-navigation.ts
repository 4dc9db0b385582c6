import { err } from "../../base/log/crash-report.ts";
import { settings } from "../../base/settings.ts";

/** Leads the person there: with the device's own navigation, or by a search on a map in a new window. */
export function Loca_openNavigation(
  mapAddress: string,
  {
    shell = globalThis.deviceShell,
    openWindow = (address: string) => void window.open(address, "_BLANK", "noopener"),
    mapSearchUrl = settings.mapSearchUrl as string,
    report = err,
  } = {},
): void {
  if (shell) {
    const navigated = shell.navigate
      ? shell.navigate(mapAddress)
      : Promise.reject(new Error("No navigation"));
    navigated.catch((error) => report(error, {}));
  } else if (mapSearchUrl) {
    openWindow(`${mapSearchUrl}?${new URLSearchParams({ z: "12", t: "m", q: `loc:${mapAddress}` })}`);
  }
}
