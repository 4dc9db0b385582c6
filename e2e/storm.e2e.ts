import type { Page } from "@playwright/test";
import type { Script } from "../workspace/requests.ts";
import type { Workspace } from "../workspace/workspace.ts";
import { finishVisit, siteSeed, writeNote, writePost, writeSmartData } from "./field-work.ts";
import { inApp, sync } from "./running-app.ts";
import { expect, signIn, test } from "./workspace.ts";

// People work on while the network fails in every way, and the app is ended in the middle of it. In the end the
// server has all of it. `STORM_RUNS=50 npx playwright test storm` for a long one; `STORM_SEED=7` for one again.

const runs = Number(process.env.STORM_RUNS ?? 2);
const chosenSeed = process.env.STORM_SEED && Number(process.env.STORM_SEED);
const steps = 20;

/** Numbers from 0 to below 1, the same ones for the same seed. */
function randomNumbers(seed: number): () => number {
  let state = seed;
  return () => {
    state = (state + 0x6d2b79f5) | 0;
    let mixed = Math.imul(state ^ (state >>> 15), state | 1);
    mixed ^= mixed + Math.imul(mixed ^ (mixed >>> 7), mixed | 61);
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32;
  };
}

for (let run = 1; run <= runs; run++) {
  test(`nothing is lost in storm ${run}`, async ({ page, openWorkspace }) => {
    const seed = chosenSeed || Math.floor(Math.random() * 1e9);
    console.log(`storm ${run} has the seed ${seed}`);
    const random = randomNumbers(seed);
    const pick = <Item>(items: readonly Item[]) => items[Math.floor(random() * items.length)]!;
    const workspace = openWorkspace(siteSeed);
    await signIn(page, workspace, "Ann Lee");

    const { scripts } = workspace;
    workspace.scripts = { next: (name: string) => badLuck(name, random, pick) } as unknown as typeof scripts;
    const written = new Written(page, random);
    for (let step = 0; step < steps; step++) {
      await written.more();
      workspace.isOff = random() < 0.1;
      await page.evaluate(() => void dispatchEvent(new Event("E2E_StartSync")));
      await page.waitForTimeout(random() * 300);
      if (random() < 0.15) await startAgain(page);
    }

    workspace.isOff = false;
    workspace.scripts = scripts;
    await startAgain(page);
    for (const _ of ["sends", "takes what the first one left"]) await sync(page);
    written.checkOn(workspace);
    expect(await inApp(page, ({ Sync_hasUnsyncedData }) => Sync_hasUnsyncedData())).toBe(false);
  });
}

/** What a sync begins with: without these nothing would ever be sent. */
const beginnings = ["ping", "info", "user.get", "sync.v2", "forms.getAll", "buzz.getFixes"];

/** What becomes of one request. */
function badLuck(
  operation: string,
  random: () => number,
  pick: <Item>(items: readonly Item[]) => Item,
): Script | undefined {
  if (random() > (beginnings.includes(operation) ? 0.05 : 0.5)) return undefined;
  return pick<Script>([
    { answer: "broken" },
    { answer: "lost" },
    { status: 503, message: "Server is busy" },
    { delay: random() * 300 },
    { isRepeated: true },
    { delay: random() * 300, answer: "lost" },
  ]);
}

/** The page is gone from one moment to the next; what is on the device stays. */
async function startAgain(page: Page): Promise<void> {
  await page.goto("about:blank");
  await page.goto("/");
  await page.waitForFunction(() => (window as any).DS_getData?.().onLoad.status === "success");
}

class Written {
  posts = new Map<string, string>();
  facts = new Map<string, string>();
  notes: string[] = [];
  visits: string[] = [];
  #count = 0;

  constructor(
    readonly page: Page,
    readonly random: () => number,
  ) {}

  async more(): Promise<void> {
    const { page, random } = this;
    const text = `text ${++this.#count}`;
    const kind = random();
    /** An earlier one, to be changed, or a new one. */
    const name = (earlier: Iterable<string>) => {
      const names = [...earlier, `number ${this.#count}`];
      return names[Math.floor(random() * names.length)]!;
    };
    if (kind < 0.3) {
      const id = name(this.posts.keys());
      this.posts.set(id, text);
      await writePost(page, id, text);
    } else if (kind < 0.6) {
      const key = name(this.facts.keys());
      this.facts.set(key, text);
      await writeSmartData(page, key, text);
    } else if (kind < 0.8) {
      this.notes.push(text);
      await writeNote(page, text);
    } else {
      this.visits.push(text);
      await finishVisit(page, text);
    }
  }

  checkOn({ tables }: Workspace): void {
    const { posts, reports, smartData, timelineEvents, calendarEvents } = tables;
    const reported = reports.all().map(({ clientId }) => clientId);
    expect(reported.sort()).toEqual([...this.visits].sort());
    for (const { event } of reports.all())
      expect(calendarEvents.get(event)).toMatchObject({ complete: true });

    const texts = posts.all().filter(({ contentType }) => contentType === "text");
    expect(new Map(texts.map(({ id, text }) => [id, text]))).toEqual(this.posts);
    const notes = timelineEvents.all().map(({ item }) => item);
    expect(notes).toEqual(expect.arrayContaining(this.notes));
    const facts = smartData.all().map(({ key, value }) => `${key}: ${value}`);
    expect(facts).toEqual(expect.arrayContaining([...this.facts].map(([key, value]) => `${key}: ${value}`)));
  }
}
