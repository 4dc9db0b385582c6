import { simpleError } from "../log/crash-report.ts";
import { Util_sleep } from "../util/async.ts";
import { Util_hour } from "../util/time.ts";

/** Looks for new scripts of the app now and then every hour, for as long as the page lives. */
export async function Plat_keepUpdated({
  updates = globalThis.deviceShell?.updates,
  sleep = Util_sleep,
  reportError = simpleError,
} = {}): Promise<void> {
  while (updates) {
    updates.installOnNextResume().catch(reportError);
    await sleep(Util_hour);
  }
}
