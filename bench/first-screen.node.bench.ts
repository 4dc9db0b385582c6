/*
 * Builds the app for production and compares the time to its first screen with that of a minimal
 * React page which reads the same units. Setup builds both pages together, serves them, signs a
 * person in through a test workspace and stores 20,000 units in the browser. The rounds then open
 * the two pages in turn within that same browser context, so both find the sign-in and the units
 * on the device. What was started is closed at the end.
 */
import { mkdtemp, rm } from "node:fs/promises";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { chromium, type Page } from "playwright";
import { build, preview } from "vite";
import { afterAll, beforeAll, test } from "vitest";
import { developmentEnv } from "../src/base/env.ts";
import { chromiumLaunch } from "../tools/chromium.ts";
import { startServers } from "../workspace/servers.ts";
import { Workspace } from "../workspace/workspace.ts";
import { median, reportRatio } from "./measure.ts";
import { unitRow } from "./unit-row.ts";

const rounds = 9;
const ann = { id: 1, name: "Ann Lee", email: "ann@lakeside.example" };
const closing: (() => Promise<unknown>)[] = [];
let outDir: string;
let page: Page;
let address: string;

beforeAll(async () => {
  outDir = await mkdtemp(join(tmpdir(), "quelby-bench-"));
  process.env.NODE_ENV = "production"; // the test runner's own value builds the development version
  const input = { page: "index.html", empty: "bench/empty-page.html" };
  await build({
    logLevel: "warn",
    build: { outDir, emptyOutDir: true, sourcemap: false, rolldownOptions: { input } },
  });
  const server = await preview({ build: { outDir }, preview: { host: "127.0.0.1" } });
  address = server.resolvedUrls!.local[0]!;
  const servers = await startServers();
  // Sends requests for port 1330 to the port that the customer server really got.
  const rules = [`MAP 127.0.0.1:1330 127.0.0.1:${servers.ports.customer}`];
  const browser = await chromium.launch(chromiumLaunch([`--host-resolver-rules=${rules}`]));
  // Run from first to last: the browser goes before the servers it talks to, and the folder after
  // the server that serves from it.
  closing.push(
    () => browser.close(),
    () => servers.stop(),
    () => server.close(),
    () => rm(outDir, { recursive: true }),
  );
  const context = await browser.newContext({ viewport: { width: 390, height: 844 } });
  page = await context.newPage();
  const env = JSON.stringify({ ...developmentEnv, skipPrivacyPolicyPrompt: true });
  // Has to be in place before the first visit, since the page loads its settings from this script.
  await context.route("**/env.js", (route) =>
    route.fulfill({ contentType: "text/javascript", body: `globalThis.ENV = ${env};` }),
  );

  const workspace = servers.add(Workspace.fromSeed({ slug: "bench", name: "Bench", people: [ann] }));
  await page.goto(`${address}${workspace.signInQuery(ann)}`);
  // The units are stored only after the sign-in is complete: storeUnits creates no stores itself
  // and needs those that the app has made.
  await page.waitForFunction(() => (window as any).DS_getData?.().auth.status === "complete");
  const units = Array.from({ length: 20_000 }, (_, id) => unitRow(id));
  // The function is sent to the page as text, so it can use only its argument and what the browser
  // offers, nothing from this module.
  await page.evaluate(storeUnits, units);
}, 120_000);

afterAll(async () => {
  for (const close of closing) await close();
});

/** Runs in the page. */
function storeUnits(units: ReturnType<typeof unitRow>[]): Promise<void> {
  return new Promise((resolve, reject) => {
    // Opened without a version, which takes the database at the version it has.
    const opening = indexedDB.open("Quelby");
    opening.onsuccess = () => {
      const writing = opening.result.transaction(["units", "lookup"], "readwrite");
      for (const unit of units) writing.objectStore("units").put({ kind: "KnownUnit", ...unit });
      const active = units.map(({ id, type, parents }) => [id, type, parents]);
      // Written in the same transaction as the rows, so that this short list of id, type and
      // parents cannot differ from them.
      writing.objectStore("lookup").put(active, "activeUnits");
      // Waits for the whole transaction, as a put that succeeded can still be undone by an abort.
      writing.oncomplete = () => resolve();
      writing.onabort = () => reject(writing.error);
    };
  });
}

/** Milliseconds from opening the page until the frame is there. */
async function open(path: string, frame: string): Promise<number> {
  // Leaves the previous page first, so that its work does not run on into this opening.
  await page.goto("about:blank");
  // Returns as soon as the navigation is committed, long before the page has loaded, so that the
  // look-out below starts early.
  await page.goto(address + path, { waitUntil: "commit" });
  return page.evaluate(
    (selector) =>
      new Promise<number>((resolve) => {
        const look = () => {
          if (!document.querySelector(selector)) return requestAnimationFrame(look);
          // In the page this clock starts with its own navigation, so the time includes loading
          // the scripts but not the messages between the test and the browser.
          resolve(performance.now());
        };
        look();
      }),
    frame,
  );
}

test("the first screen is there soon after an empty page would be", async () => {
  const times = { app: [] as number[], empty: [] as number[] };
  for (let round = 0; round < rounds; round++) {
    times.empty.push(await open("bench/empty-page.html", ".frame"));
    times.app.push(await open("", ".AppCore__page__Page"));
  }
  console.log("medians in ms", { app: median(times.app), empty: median(times.empty) });
  reportRatio("first screen against an empty page", median(times.app) / median(times.empty), 2);
});
