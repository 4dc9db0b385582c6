import { type Random, randomFrom } from "../test/random.ts";
import { newestAnswer } from "../workspace/areas/labelled-answers.ts";
import { findReport, isFinal } from "../workspace/areas/report-tree.ts";
import type { Report } from "../workspace/records.ts";
import type { Workspace } from "../workspace/workspace.ts";
import { badLuck } from "./bad-luck.ts";
import { type Colleague, signInBoth, teamSeed } from "./colleague.ts";
import { inApp, startAgain } from "./running-app.ts";
import { expect, test } from "./workspace.ts";

// Two people fill in the same reports, each on their own device, while the network fails in every way. In the end
// both devices and the server have the same answers.
// `STORM_RUNS=50 npx playwright test e2e/report-storm` for a long one; `STORM_SEED=7` for one again.

const runs = Number(process.env.STORM_RUNS ?? 2);
const chosenSeed = process.env.STORM_SEED && Number(process.env.STORM_SEED);
const steps = 40;

for (let run = 1; run <= runs; run++) {
  test(`two people agree after storm ${run}`, async ({ page, openDevice, openWorkspace }) => {
    test.setTimeout(180_000);
    const seed = chosenSeed || Math.floor(Math.random() * 1e9);
    console.log(`report storm ${run} has the seed ${seed}`);
    const random = randomFrom(seed);
    const workspace = openWorkspace(teamSeed);
    const fairWeather = workspace.scripts;
    const [ann, ben] = await signInBoth(workspace, page, openDevice);
    const people = [ann, ben];
    for (const round of [await ann.startRound(), await ann.startRound()]) await ann.invite(round, 2);
    await ben.invite(await ben.startRound(), 1);
    for (const person of [ann, ben, ann]) await person.sync();

    const next = (operation: string) => badLuck(operation, random);
    workspace.scripts = { next } as unknown as typeof fairWeather;
    for (let step = 0; step < steps; step++) {
      workspace.isOff = random.happens(0.05);
      const person = random.pick(people);
      await workOn(person, `text ${step}`, random);
      person.sync().catch(() => {}); // the page may be gone before it ends
      await person.page.waitForTimeout(random.number() * 400);
      if (random.happens(0.1)) await startAgain(person.page);
    }

    workspace.scripts = fairWeather;
    workspace.isOff = false;
    for (const person of people) await startAgain(person.page);
    for (const _ of ["sends", "takes", "ends"]) for (const person of people) await person.sync();
    await checkOn(ann, ben, workspace);
    await checkOn(ben, ann, workspace);
  });
}

/** One thing that somebody does with one of the reports on their device. */
async function workOn(person: Colleague, text: string, random: Random): Promise<void> {
  const reports = await person.workAtHand();
  if (reports.length === 0) return;
  const { id, isRepair, isReady } = random.pick(reports);
  const luck = random.number();
  if (luck < 0.1) await person.startRepair(id);
  else if (luck < 0.15) await person.invite(id, 3);
  else if (luck < (isRepair ? 0.25 : 0.16)) await person.cancel(id);
  else if (luck < (isRepair ? 0.5 : 0.2) && isReady) await person.finish(id);
  else if (luck < 0.7) await person.addPhoto(id, text);
  else await person.answer(id, random.pick(isRepair ? ["part", "cost"] : ["weather", "pier"]), text);
}

/** The device has the server's answers, and the server has this person's: unless the other one ended the report. */
async function checkOn(person: Colleague, other: Colleague, workspace: Workspace): Promise<void> {
  const { reports, answers } = workspace.tables;
  // A cancel that comes when the other one has finished the report changes nothing there: here it stays cancelled.
  const isCancelled = ({ clientId, state, started }: Report): boolean => {
    const parent = findReport(workspace, started?.parentClientId);
    return state === "cancelled" || person.cancelled.has(clientId) || (!!parent && isCancelled(parent));
  };
  const stored = await inApp(person.page, async ({ main, Sync_hasUnsyncedData }) => ({
    reports: await main.flowReports().toArray(),
    answers: await main.flowAnswers().toArray(),
    isUnsent: await Sync_hasUnsyncedData(),
  }));
  expect(stored.isUnsent).toBe(false);
  for (const id of person.cancelled) {
    const report = findReport(workspace, id);
    if (report) expect(report.state === "cancelled" || isFinal(workspace, report)).toBe(true);
  }

  for (const report of reports.all().filter((one) => !isCancelled(one))) {
    const { clientId, started, state } = report;
    const row = stored.reports.find(({ id }) => id === clientId);
    const isRepair = !!started?.parentClientId;
    if (isRepair && !row && isFinal(workspace, report)) continue; // it came and went between two syncs
    // A repair that is done here may have been taken up again there.
    if (!isRepair) expect(row).toMatchObject({ status: state, uploadState: "uploaded" });
    const valuesIn = (rows: { id: string; report: string; value?: unknown }[]) =>
      Object.fromEntries(rows.filter((one) => one.report === clientId).map(({ id, value }) => [id, value]));
    expect(valuesIn(stored.answers)).toEqual(valuesIn(answers.all()));
  }

  const lost = [...person.answers].filter(([id, reportId]) => {
    const report = findReport(workspace, reportId);
    const root = report?.started?.progenitorClientId ?? reportId;
    return !answers.get(id) && report && !isCancelled(report) && !other.finished.has(root);
  });
  expect(lost).toEqual([]);

  const isListed = (item: string, { report, element }: { report: string; element: string }) => {
    const ofReport = answers.all().filter((answer) => answer.report === report);
    return JSON.stringify(newestAnswer(ofReport, element)?.value).includes(item);
  };
  const unlisted = [...person.added].filter(([item, place]) => {
    const report = findReport(workspace, place.report);
    const isOpen = report && !isCancelled(report) && !isFinal(workspace, report);
    return isOpen && !other.cancelled.has(item) && !person.cancelled.has(item) && !isListed(item, place);
  });
  expect(unlisted).toEqual([]);
}
