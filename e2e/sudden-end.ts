import type { Page } from "@playwright/test";
import { startAgain } from "./running-app.ts";

/**
 * Lets a test end the app between two changes of the device's storage. The page itself cannot be stopped that exactly:
 * from the chosen change on nothing that it does reaches the storage.
 */
export const allowSuddenEnd = (page: Page) =>
  page.addInitScript(() => {
    let changes = 0;
    const last = () => Number(sessionStorage.getItem("last change") ?? Number.POSITIVE_INFINITY);
    const isOver = () => changes >= last();
    const change = () => {
      if (last() < Number.POSITIVE_INFINITY) changes += 1;
      if (isOver()) sessionStorage.setItem("has ended", "yes");
      return isOver();
    };

    const { transaction } = IDBDatabase.prototype;
    IDBDatabase.prototype.transaction = function (stores, mode, options) {
      const isChange = mode === "readwrite" && ![stores].flat().includes("logs");
      if (isChange ? change() : isOver()) throw new DOMException("The app has ended", "InvalidStateError");
      return transaction.call(this, stores, mode, options);
    };
    const { deleteDatabase, open } = IDBFactory.prototype;
    const unanswered = () => new EventTarget() as IDBOpenDBRequest;
    IDBFactory.prototype.deleteDatabase = function (name) {
      return change() ? unanswered() : deleteDatabase.call(this, name);
    };
    IDBFactory.prototype.open = function (...args) {
      return isOver() ? unanswered() : open.apply(this, args);
    };
    for (const method of ["setItem", "removeItem", "clear"] as const) {
      const original: (...args: any[]) => void = Storage.prototype[method];
      Storage.prototype[method] = function (...args: any[]) {
        if (this === sessionStorage || !isOver()) original.apply(this, args);
      };
    }
  });

/** Changes count from now on, also those of a page that is opened next. */
export const endAtChange = (page: Page, change: number) =>
  page.evaluate((last) => sessionStorage.setItem("last change", String(last)), change);

/** Waits for the end, or until the app has come to rest without it, and starts the app again. */
export async function startAfterEnd(page: Page): Promise<void> {
  await page.waitForFunction(() => {
    const { auth, safeLogout } = (window as any).DS_getData?.() ?? {};
    const rests = ["ready", "complete"].includes(auth?.status) && safeLogout.status === "ready";
    return rests || sessionStorage.getItem("has ended");
  });
  await page.evaluate(() => sessionStorage.clear());
  await startAgain(page);
}
