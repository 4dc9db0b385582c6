/*
 * Puts random work through random failures and then compares the server with a record of what was
 * written. Each step turns the storm on, lets FieldWork write something, starts a sync, and
 * changes the same thing again while the first text may be on its way; at times the app restarts
 * or the person changes. Afterwards the weather turns fair, each person signs in once more to send
 * what is left, and checkOn compares. All chance except the first choice of a seed comes from one
 * Random, which the page work and the failures share.
 */
import type { Page } from "@playwright/test";
import { type Random, randomFrom } from "../test/random.ts";
import type { Workspace } from "../workspace/workspace.ts";
import { badLuck } from "./bad-luck.ts";
import { finishVisit, siteSeed, writeNote, writePost, writeSmartData } from "./field-work.ts";
import { inApp, startAgain, sync, syncDevice } from "./running-app.ts";
import { expect, signIn, test } from "./workspace.ts";

// Two people share a device and work on while the network fails in every way, and while the app is ended in the
// middle of it. In the end the server has all of it.
// `STORM_RUNS=50 npx playwright test e2e/storm` for a long one; `STORM_SEED=7` for one again.

const runs = Number(process.env.STORM_RUNS ?? 2);
/**
 * A seed given here serves each run. Unset or 0 counts as none, and each run then draws its own
 * and prints it, so that it can be given here later.
 */
const chosenSeed = process.env.STORM_SEED && Number(process.env.STORM_SEED);
const steps = 20;

for (let run = 1; run <= runs; run++) {
  test(`nothing is lost in storm ${run}`, async ({ page, openWorkspace }) => {
    test.setTimeout(120_000);
    const seed = chosenSeed || Math.floor(Math.random() * 1e9);
    console.log(`storm ${run} has the seed ${seed}`);
    const random = randomFrom(seed);
    const workspace = openWorkspace(siteSeed);
    const fairWeather = workspace.scripts;
    // Each step puts the resolve function of its own wait here. Until the first step a sent change
    // has nobody to tell.
    let changeIsSent = () => {};
    const setStorm = (isOn: boolean) => {
      workspace.isOff = false;
      // Asked with the name of each operation. A text on its way ends the current wait at once, so
      // that the next edit meets it in flight; what becomes of the request is for badLuck to say.
      const next = (operation: string) => {
        if (changes.includes(operation)) changeIsSent();
        return badLuck(operation, random);
      };
      workspace.scripts = isOn ? ({ next } as unknown as typeof fairWeather) : fairWeather;
    };
    const work = new FieldWork(page, random);
    // The sign-out still happens in whatever weather there is, but the sign-in needs proper
    // answers, so the storm ends between them. The person is set last, since new names are built
    // from it.
    const changePerson = async (name: string) => {
      await inApp(page, ({ Auth_safeLogout }) => Auth_safeLogout());
      setStorm(false);
      await signIn(page, workspace, name);
      work.person = name;
    };

    await signIn(page, workspace, work.person);
    for (let step = 0; step < steps; step++) {
      setStorm(true);
      // Has to come after setStorm, which sets isOff back to false.
      workspace.isOff = random.happens(0.1);
      await work.doMore();
      await page.evaluate(() => void dispatchEvent(new Event("E2E_StartSync")));
      // Waits for a text to be sent, but at most for the time drawn: 0.5 gives 300 ms. Without the
      // timer a step that sends no text would hang.
      await new Promise<void>((resolve) => {
        changeIsSent = resolve;
        setTimeout(resolve, random.number() * 600);
      });
      await work.thinkAgain();
      if (random.happens(0.15)) await startAgain(page);
      if (random.happens(0.1)) await changePerson(random.pick(people));
    }

    setStorm(false);
    await startAgain(page);
    for (const name of people) {
      await changePerson(name);
      // The second round also shows that nothing comes back to be sent again.
      for (const _ of ["sends", "takes what the first one left"]) {
        await syncDevice(page);
        await sync(page);
      }
      expect(await inApp(page, ({ Sync_hasUnsyncedData }) => Sync_hasUnsyncedData())).toBe(false);
    }
    work.checkOn(workspace);
    const kept = await inApp(page, ({ device }) => device.deviceCompletedData().count());
    expect(kept).toBe(0);
  });
}

/**
 * Declared below the loop that uses it, as is FieldWork. This works because the test bodies run
 * only after the whole module has been evaluated.
 */
const people = siteSeed.people.map(({ name }) => name);

/** The operations that send texts which people may change meanwhile. */
const changes = ["posts.sync", "v2.smartData.add", "v2.smartData.edit"];

/** What people write, each on their own things, and what the server must know in the end. */
class FieldWork {
  person = people[0]!;
  readonly #page: Page;
  readonly #random: Random;
  readonly #posts = new Map<string, string>();
  readonly #facts = new Map<string, string>();
  readonly #notes: string[] = [];
  readonly #visits: string[] = [];
  #count = 0;

  constructor(page: Page, random: Random) {
    this.#page = page;
    this.#random = random;
  }

  /** Changes what was just written, while it may be on its way. */
  thinkAgain = async () => {};

  /**
   * Forgets the previous edit first: notes and visits are written once, and thinkAgain must not
   * then change an older post or fact. A post or fact draws a second number in #write. With the
   * count at 0, the first post is named with the person and 1, and its text is "text 2".
   */
  async doMore(): Promise<void> {
    this.thinkAgain = async () => {};
    const text = `text ${++this.#count}`;
    switch (this.#random.pick(["post", "fact", "note", "visit"])) {
      case "post":
        return this.#write(writePost, this.#posts);
      case "fact":
        return this.#write(writeSmartData, this.#facts);
      case "note":
        this.#notes.push(text);
        return writeNote(this.#page, text);
      case "visit":
        this.#visits.push(text);
        return finishVisit(this.#page, text);
    }
  }

  /** Something new, or a change of something written earlier. */
  async #write(write: typeof writePost, texts: Map<string, string>, name = this.#anyName(texts)) {
    // The latest text for a name replaces the earlier one, so the record holds just what must win
    // in the end. The edit kept in thinkAgain passes the name on, so that it hits the same entry
    // and not a random one.
    const text = `text ${++this.#count}`;
    texts.set(name, text);
    this.thinkAgain = () => this.#write(write, texts, name);
    await write(this.#page, name, text);
  }

  /**
   * Offers the person's earlier names and one new one. The count has grown since the last new
   * name, so the new one is unused, and the list is never empty.
   */
  #anyName(texts: Map<string, string>): string {
    const own = [...texts.keys()].filter((name) => name.startsWith(this.person));
    return this.#random.pick([...own, `${this.person} ${this.#count}`]);
  }

  /**
   * Visits must match exactly, so a report that was sent twice fails as surely as a lost one;
   * sorting only removes the order of arrival. Posts must hold their last text and no others may
   * exist. For notes and facts it is enough that the written ones are there.
   */
  checkOn({ tables }: Workspace): void {
    const { posts, reports, smartData, timelineEvents, calendarEvents } = tables;
    const reported = reports.all().map(({ clientId }) => clientId);
    expect(reported.sort()).toEqual([...this.#visits].sort());
    for (const { event } of reports.all())
      expect(calendarEvents.get(event)).toMatchObject({ complete: true });

    const texts = posts.all().filter(({ contentType }) => contentType === "text");
    expect(new Map(texts.map(({ id, text }) => [id, text]))).toEqual(this.#posts);
    const notes = timelineEvents.all().map(({ item }) => item);
    expect(notes).toEqual(expect.arrayContaining(this.#notes));
    const facts = smartData.all().map(({ key, value }) => `${key}: ${value}`);
    const written = [...this.#facts].map(([key, value]) => `${key}: ${value}`);
    expect(facts).toEqual(expect.arrayContaining(written));
  }
}
