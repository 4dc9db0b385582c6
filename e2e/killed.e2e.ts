/*
 * Kills the browser again and again during writes, and compares what the pages had confirmed with
 * what the databases hold after the next start. The names of confirmed work are gathered in the
 * test process, so they outlive the browser. `startWork` writes under unique names, and `workOn`
 * reads the same names back.
 */
import type { Page } from "@playwright/test";
import { killableBrowser } from "./killable-browser.ts";
import { inApp, waitForStart } from "./running-app.ts";
import { expect, setEnvironment, signIn, test } from "./workspace.ts";

// The browser is killed at random moments while three tabs are at work; whatever the app had confirmed is there again.
// By hand, since each time takes a quarter of a minute: `KILLS=40 npx playwright test e2e/killed`.

const kills = Number(process.env.KILLS ?? 0);

const ann = { id: 1, name: "Ann Lee" };
const site = { id: 7, name: "Harbour Café", xCoord: 51.5, yCoord: -0.1 };

test(`nothing that was confirmed is lost when the browser is killed, ${kills} times`, async ({
  openWorkspace,
  launchOptions,
  baseURL,
  env,
}) => {
  test.skip(kills === 0, "KILLS says how often");
  // A minute for each kill and one more: 40 kills may take 41 minutes.
  test.setTimeout(60_000 + kills * 60_000);
  const workspace = openWorkspace({ people: [{ ...ann, locations: [site.id] }], locations: [site] });
  const browser = await killableBrowser(launchOptions);
  const confirmed = new Set<string>();
  try {
    // Life 0 is for the sign-in, and the lives from 1 to `kills` end with a kill. With `KILLS=2`
    // that makes three rounds and two kills; the start after the loop checks what the last one
    // left.
    for (let life = 0; life <= kills; life++) {
      const context = await browser.start();
      await setEnvironment(context, env);
      // Has to be there before the pages load and begin to work, as they call it on `window`.
      await context.exposeFunction("confirmWork", (name: string) => void confirmed.add(name));
      const [first, second, third] = [
        await context.newPage(),
        await context.newPage(),
        await context.newPage(),
      ];
      if (life === 0) {
        await signIn(first, workspace, ann.name, baseURL);
        await browser.close(); // the sign-in itself reaches the disk seconds later
        continue;
      }
      await openApp(first, baseURL);
      const present = new Set(await workOn(first));
      // Work that is present but unconfirmed is no mistake: a kill can fall between the write and
      // its confirmation.
      expect([...confirmed].filter((name) => !present.has(name))).toEqual([]);
      await Promise.all([openApp(second, baseURL), openApp(third, baseURL)]);
      const before = confirmed.size;
      // In life 2 the second tab writes names such as `2.1 post 0`, so no two tabs or lives share
      // one.
      for (const [tab, page] of [first, second, third].entries()) await startWork(page, `${life}.${tab}`);
      // More than twenty new confirmations show that writing is well under way before the kill is
      // timed.
      await expect.poll(() => confirmed.size).toBeGreaterThan(before + 20);
      await new Promise((resolve) => setTimeout(resolve, Math.random() * 1000)); // then the kill, at a random moment
      await browser.kill();
    }
    const context = await browser.start();
    await setEnvironment(context, env);
    const page = await context.newPage();
    await openApp(page, baseURL);
    const present = new Set(await workOn(page));
    expect([...confirmed].filter((name) => !present.has(name))).toEqual([]);
  } finally {
    // Ends a browser that is still running after a failed check, too.
    await browser.remove();
  }
});

async function openApp(page: Page, address = "/"): Promise<void> {
  await page.goto(address);
  await waitForStart(page);
}

/** Writes on and on, to all databases at the same time. */
const startWork = (page: Page, tab: string) =>
  inApp(
    page,
    ({ main, legacy, createLogger, Loca_addTextEvent, blobSaveAndUpload }, prefix) => {
      const logger = createLogger("work");
      const photo = new Blob(["photo"], { type: "image/jpeg" });
      const kinds: Record<string, (name: string) => Promise<unknown>> = {
        post: (id) => main.posts().put({ id, createdAt: new Date(), status: "synced" } as any),
        answer: (id) => main.flowAnswers().put({ id, report: "open", uploadState: "uploaded" } as any),
        note: (text) => Loca_addTextEvent(text, 7),
        visit: (clientId) => legacy.IDB_reportWrite(logger, { clientId, uploaded: true } as any),
        photo: (group) => blobSaveAndUpload(group, photo, 1),
      };
      for (const [kind, write] of Object.entries(kinds)) {
        // Not awaited, so the five kinds are written side by side, while within one kind a write
        // waits for the one before. The loops have no end of their own; the kill stops them.
        void (async () => {
          for (let count = 0; ; count++) {
            const name = `${prefix} ${kind} ${count}`;
            await write(name);
            // Comes after the awaited write, since a name counts as a promise that the work is
            // stored.
            (window as any).confirmWork(name);
            await new Promise((resolve) => setTimeout(resolve));
          }
        })();
      }
    },
    tab,
  );

const workOn = (page: Page): Promise<string[]> =>
  inApp(page, async ({ main, legacy, device }) => {
    const [posts, answers, timeline, visits, photos] = await Promise.all([
      main.posts().toCollection().primaryKeys(),
      main.flowAnswers().toCollection().primaryKeys(),
      legacy.IDB_locationTimelineEventsRead(7),
      legacy.IDB_reportsReadAll(),
      device.uploads().toArray(),
    ]);
    // The name was put into a different field for each kind, as a key, a text, a client id or a
    // group, and is fetched from there.
    return [
      ...posts,
      ...answers,
      ...(timeline?.events ?? []).map(({ item }) => String(item)),
      ...visits.map(({ clientId }) => clientId!),
      ...photos.map(({ groupId }) => groupId!),
    ];
  });
