import type { Page } from "@playwright/test";
import type { AuthStatus } from "../src/base/store/session-records.ts";

export type App = typeof import("./seed.ts");

/** What `e2e/seed.ts` became in the built page. */
const seedModule = "/assets/seed.js";

/** Runs in the page, with the app's own operations at hand. What the action needs of the test is its argument. */
export function inApp<Result, Argument = undefined>(
  page: Page,
  action: (app: App, argument: Argument) => Result,
  argument?: Argument,
): Promise<Awaited<Result>> {
  return page.evaluate(
    `import("${seedModule}").then((app) => (${action})(app, ${JSON.stringify(argument)}))`,
  );
}

export const waitForStatus = (page: Page, wanted: AuthStatus) =>
  page.waitForFunction((status) => (window as any).DS_getData?.().auth.status === status, wanted);

/** Waits for the end of the start-up. The sign-in is complete earlier, while the app still repairs what a run has left. */
export const waitForStart = (page: Page) =>
  page.waitForFunction(() => (window as any).DS_getData?.().onLoad.status === "success");

/** Ends the app without warning, and starts it again. What is on the device stays. */
export async function startAgain(page: Page): Promise<void> {
  await page.goto("about:blank");
  await page.goto("/");
  await waitForStart(page);
}

/** Follows a link within the app. */
export const openPath = (page: Page, path: string) =>
  page.evaluate((hash) => {
    location.hash = hash;
  }, path);

/** Starts the syncs as a test driver does, and waits for the success of the regular one. */
export const sync = (page: Page) => startSyncs(page, "E2E_SyncSuccess");

/** The same, but waits until the device has tried to send what earlier people left on it. */
export const syncDevice = (page: Page) => startSyncs(page, "E2E_DeviceSyncComplete");

const startSyncs = (page: Page, awaited: string) =>
  page.evaluate(async (name) => {
    const end = new Promise((resolve) => addEventListener(name, resolve, { once: true }));
    dispatchEvent(new Event("E2E_StartSync"));
    await end;
  }, awaited);

/** Every row on the device as text, by database and store. */
export const storedRows = (page: Page): Promise<Record<string, Record<string, string[]>>> =>
  page.evaluate(async () => {
    const done = <Value>(request: IDBRequest<Value>) =>
      new Promise<Value>((resolve) => {
        request.onsuccess = () => resolve(request.result);
      });
    const databases: Record<string, Record<string, string[]>> = {};
    for (const { name } of await indexedDB.databases()) {
      const database = await done(indexedDB.open(name!));
      const stores: Record<string, string[]> = {};
      for (const store of database.objectStoreNames) {
        const rows = await done(database.transaction(store).objectStore(store).getAll());
        stores[store] = rows.map((row) => JSON.stringify(row));
      }
      database.close();
      databases[name!] = stores;
    }
    return databases;
  });

/** All that the device keeps, as one text to search. */
export async function storedText(page: Page): Promise<string> {
  const local = await page.evaluate(() => JSON.stringify(localStorage));
  const rows = Object.values(await storedRows(page)).flatMap((stores) => Object.values(stores).flat());
  return [local, ...rows].join("\n");
}
