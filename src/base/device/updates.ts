import { simpleError } from "../log/crash-report.ts";
import { Util_sleep } from "../util/async.ts";
import { Util_hour } from "../util/time.ts";
import { askShell } from "./patience.ts";

/** Fetches new scripts of the app now and then every hour, for as long as the page lives. They wait to be applied. */
export async function Plat_keepUpdated({
  updates = globalThis.deviceShell?.updates,
  sleep = Util_sleep,
  reportError = simpleError,
} = {}): Promise<void> {
  while (updates) {
    updates.fetch().catch(reportError);
    await sleep(Util_hour);
  }
}

/** Whatever is half-written on the page is gone afterwards. */
export async function Plat_applyUpdate(updates = globalThis.deviceShell?.updates): Promise<void> {
  if (updates) await askShell("updates.apply", () => updates.apply());
}
