import type Dexie from "dexie";
import { simpleError } from "../base/log/crash-report.ts";
import { Util_sleep } from "../base/util/async.ts";
import { Util_hour } from "../base/util/time.ts";

/**
 * A write ends when it is on the disk: otherwise an empty battery takes back what was reported as saved. Lines of
 * the log do without, since people's own writes would wait for hundreds of them.
 *
 * All writes also name the common store, and so take turns: when Chromium ends with two of them under way, it may throw
 * away every database of the page at its next start. Whoever reads that store waits for them, so it is one that nobody
 * reads, or hardly anybody.
 */
export function writeThrough(database: Dexie, commonStore?: string): void {
  const inTurns = (stores: string[]) => (commonStore ? [...new Set([...stores, commonStore])] : stores);
  database.use({
    stack: "dbcore",
    name: "write through",
    create: (core) => ({
      ...core,
      transaction: (stores, mode) =>
        core.transaction(mode === "readwrite" ? inTurns(stores) : stores, mode, {
          durability: String(stores) === "logs" ? "relaxed" : "strict",
        }),
    }),
  });
}

/**
 * The browser closes a database by itself, on a full disk for one, and opening it again fails while there is no
 * room. Dexie would leave it at that: here the next use tries once more. One that was closed for good stays so.
 */
export function usable(database: Dexie): Dexie {
  if (database.hasFailed() && !database.hasBeenClosed()) database.close({ disableAutoOpen: false });
  return database;
}

declare global {
  interface Navigator {
    userAgentData?: { brands: { brand: string }[] };
  }
}

/**
 * When space runs out, a browser deletes the data of pages that didn't ask for this. Chromium decides by itself, and
 * refuses it to pages that it hardly knows yet: there the app goes on asking. Other browsers may ask the person each time.
 */
export async function askForLastingStorage({
  browser = navigator as Pick<Navigator, "userAgentData"> & { storage?: Partial<StorageManager> },
  sleep = Util_sleep,
} = {}): Promise<void> {
  const isChromium = browser.userAgentData?.brands.some(({ brand }) => brand === "Chromium");
  try {
    while (!(await browser.storage?.persist?.()) && isChromium) await sleep(Util_hour);
  } catch (error) {
    simpleError(error);
  }
}
