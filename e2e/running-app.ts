import type { Page } from "@playwright/test";
import { seedModule } from "./workspace.ts";

export type App = typeof import("./seed.ts");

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

/** Every row of every database on the device, as text. */
export const storedText = (page: Page): Promise<string> =>
  page.evaluate(async () => {
    const done = <Value>(request: IDBRequest<Value>) =>
      new Promise<Value>((resolve) => {
        request.onsuccess = () => resolve(request.result);
      });
    const texts: string[] = [JSON.stringify(localStorage)];
    for (const { name } of await indexedDB.databases()) {
      const database = await done(indexedDB.open(name!));
      for (const store of database.objectStoreNames) {
        texts.push(JSON.stringify(await done(database.transaction(store).objectStore(store).getAll())));
      }
      database.close();
    }
    return texts.join("\n");
  });
