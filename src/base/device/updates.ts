import { simpleError } from "../log/crash-report.ts";
import { Util_sleep } from "../util/async.ts";
import { Util_hour } from "../util/time.ts";
import { askShell } from "./patience.ts";
import type { UpdateService } from "./shell.ts";

/** Fetches new scripts of the app now and then every hour, for as long as the page lives. They wait to be applied. */
export async function Plat_keepUpdated({
  updates = globalThis.deviceShell?.updates,
  sleep = Util_sleep,
  reportError = simpleError,
} = {}): Promise<void> {
  while (updates) {
    fetchUpdate(updates).catch(reportError);
    await sleep(Util_hour);
  }
}

async function fetchUpdate(updates: UpdateService): Promise<void> {
  await ("fetch" in updates ? updates.fetch() : updates.installOnNextResume());
}

/** Whatever is half-written on the page is gone afterwards. Older shells apply an update by themselves. */
export async function Plat_applyUpdate(updates = globalThis.deviceShell?.updates): Promise<void> {
  if (updates && "apply" in updates) await askShell("updates.apply", () => updates.apply());
}
