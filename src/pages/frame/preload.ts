import { AppCore_waitForIdle } from "../../app-core/ui/waits.ts";
import type { LazyPage } from "../../router/route.ts";

/** Loads ahead what pages need, while the app is idle: pages that were never opened then open at once, and offline. */
export async function Rout_preload(pages: Iterable<LazyPage>): Promise<void> {
  await Rout_preloadPages(pages);
  for (const file of await publicFiles()) {
    await AppCore_waitForIdle();
    await fetch(file, { priority: "low" }).catch(() => {});
  }
}

export async function Rout_preloadPages(pages: Iterable<LazyPage>): Promise<void> {
  for (const page of pages) {
    await AppCore_waitForIdle();
    await page.preload().catch(() => {}); // tried again when the page opens, and reported then
  }
}

async function publicFiles(): Promise<string[]> {
  try {
    return await (await fetch("public-files.json")).json();
  } catch {
    return [];
  }
}
