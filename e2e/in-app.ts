import type { Page } from "@playwright/test";
import { seedModule } from "./workspace.ts";

export type App = typeof import("./seed.ts");

/** Runs in the page, with the app's own operations at hand. */
export const inApp = <Result>(page: Page, action: (app: App) => Result): Promise<Awaited<Result>> =>
  page.evaluate(`import("${seedModule}").then(${action})`);
