import { Util_sleep } from "../../base/util/async.ts";
import { Util_hour, Util_second } from "../../base/util/time.ts";
import { holdsFiles } from "../../sync/uploads/tabs.ts";
import { isAtRest } from "./apply-update.ts";

/**
 * Some browsers never ask again for a script that a broken line has kept back: the pages, the sync or the uploads that
 * need it would stay dead. So the app starts afresh, at a moment at which nobody loses anything by that.
 */
export function restartForMissingCode(restart = () => location.reload()): void {
  const restartInTime = async () => {
    for (let goodLooks = 0; goodLooks < 3; ) {
      await Util_sleep(5 * Util_second);
      goodLooks = (await isGoodMoment()) ? goodLooks + 1 : 0; // a weak line that is back soon breaks again
    }
    sessionStorage.setItem(lastRestart, String(Date.now()));
    restart();
  };
  addEventListener("vite:preloadError", restartInTime, { once: true });
}

const lastRestart = "last restart for missing code";

/** People may begin something while the server is asked. */
const isGoodMoment = async () => isDue() && isSafe() && (await isServed()) && isSafe();

/** A script that is missing for good would restart the app again and again. The clock may have been set back since. */
const isDue = () => Math.abs(Date.now() - Number(sessionStorage.getItem(lastRestart))) >= Util_hour;

/** What people have just done may still be on its way into the storage; a film is for long. */
const isSafe = () => isAtRest() && !hasTyped() && !navigator.userActivation?.isActive && !holdsFiles();

/** A search and what it has found are nowhere else. */
const hasTyped = () => [...document.querySelectorAll("input")].some(({ value }) => value);

/** Whether the app's own page can be had: otherwise the browser's "no internet" would take its place. */
async function isServed(): Promise<boolean> {
  try {
    const signal = AbortSignal.timeout?.(5 * Util_second);
    return (await fetch(location.href, { method: "HEAD", cache: "no-store", signal })).ok;
  } catch {
    return false;
  }
}
