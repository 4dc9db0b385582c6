/*
 * Lets Ann and Ben work on the same reports, each through a `Colleague` on a device of their own,
 * with one workspace as the server between them. The ids that `startRound` and `startRepair`
 * return find a report on either device and, as `clientId`, in the server's tables. Syncs are
 * called by hand, the sender's before the receiver's, and their order decides who sees what.
 */
import { publishVersion } from "../workspace/areas/workflows.ts";
import { Scripts } from "../workspace/requests.ts";
import { Colleague, signInBoth, teamSeed } from "./colleague.ts";
import { openPath, startAgain, sync } from "./running-app.ts";
import { expect, signIn, test } from "./workspace.ts";

test("a report that was finished without a connection arrives whole", async ({ page, openWorkspace }) => {
  const workspace = openWorkspace(teamSeed);
  await signIn(page, workspace, "Ann Lee");
  const ann = new Colleague(page);
  workspace.isOff = true;
  const report = await ann.startRound();
  await ann.answer(report, "weather", "Fog");
  await ann.finish(report);
  expect(await ann.report(report)).toMatchObject({ status: "completed", uploadState: "pendingUpload" });

  workspace.isOff = false;
  await sync(page);
  // The report's id sits in a different place depending on the request, so three places are
  // searched. One that is absent gives `undefined`, which never equals the id.
  const calls = workspace.requests.filter(({ params, body }) =>
    [params.reportClientId, body?.clientId, body?.ongoingReport?.clientId].includes(report),
  );
  // The whole list is compared, in order: a step that is sent twice or too early fails here.
  expect(calls.map(({ operation }) => operation)).toEqual([
    "startReport",
    "streamAnswers",
    "finalizeReport",
    "getOngoingReportChanges",
  ]);
  expect(await ann.report(report)).toMatchObject({ status: "completed", uploadState: "uploaded" });
});

test("two people work on one report", async ({ page, openDevice, openWorkspace }) => {
  const workspace = openWorkspace(teamSeed);
  const [ann, ben] = await signInBoth(workspace, page, openDevice);

  const report = await ann.startRound();
  await ann.answer(report, "weather", "Fog");
  await ann.invite(report, 2);
  const repair = await ann.startRepair(report);
  // This repair hangs under `repair`, while `other` hangs directly under the report. Ben cancels
  // only `repair`, yet both it and this one must end as "cancelled"; `other` ends as "completed"
  // and is the only one left in the report's `repairs`.
  const repairOfRepair = await ann.startRepair(repair);
  const other = await ann.startRepair(report);
  await sync(ann.page);
  await sync(ben.page);
  expect(await ben.report(report)).toMatchObject({ status: "open", answers: { weather: "Fog" } });
  await ben.answer(report, "pier", "3");
  await ben.cancel(repair);
  await ben.finish(other);
  await sync(ben.page);

  // Ben is taken off the report, and put back.
  const { reports } = workspace.tables;
  const { id } = reports.find(({ clientId }) => clientId === report)!;
  for (const [collaborators, status] of [
    [[1], "unassigned"],
    [[1, 2], "open"],
  ] as const) {
    // Changed straight in the server's table, by its own `id`. With [1] Ben finds the report
    // "unassigned" after his sync, with [1, 2] it is "open" again.
    reports.change(id, { collaborators: [...collaborators] });
    await sync(ben.page);
    expect((await ben.report(report)).status).toBe(status);
  }

  await sync(ann.page);
  const answers = { weather: "Fog", pier: "3", repairs: [other] };
  expect(await ann.report(report)).toMatchObject({ status: "open", answers });
  const repairs = await Promise.all([repair, repairOfRepair, other].map((task) => ann.report(task)));
  expect(repairs.map(({ status }) => status)).toEqual(["cancelled", "cancelled", "completed"]);
  await ann.finish(report);
  await sync(ann.page);
  await sync(ben.page);
  expect((await ben.report(report)).status).toBe("completed");
});

test("a sub-task that a colleague ends holds what was typed in it before", async ({
  page,
  openDevice,
  openWorkspace,
}) => {
  const workspace = openWorkspace(teamSeed);
  const [ann, ben] = await signInBoth(workspace, page, openDevice);
  const report = await ann.startRound();
  const repair = await ann.startRepair(report);
  await ann.invite(report, 2);
  await ann.sync();
  await ben.sync();

  // Not synced yet, on purpose of the order: Ben finishes the repair and sends that first, so
  // Ann's answer reaches the server after the repair was completed.
  await ann.answer(repair, "part", "Pump");
  await ben.finish(repair);
  await ben.sync();
  await ann.sync(); // the older answer opens the repair on the server
  await ben.finish(report);
  await ben.sync();
  const atOffice = (id: string) => workspace.tables.reports.find(({ clientId }) => clientId === id);
  expect(atOffice(report)?.state).toBe("completed");
  // An array inside `toMatchObject` must have the same length, so the repair holds exactly one
  // answer, Ann's.
  expect(atOffice(repair)).toMatchObject({ state: "completed", answers: [{ label: "part" }] });
});

test("a colleague's report whose version of the workflow is late holds nothing up, and comes with it", async ({
  page,
  openDevice,
  openWorkspace,
}) => {
  const workspace = openWorkspace(teamSeed);
  await signIn(page, workspace, "Ann Lee");
  const ann = new Colleague(page);
  await ann.invite(await ann.startRound(), 2);
  await ann.sync();
  publishVersion(workspace, 3, { name: "Evening round" });

  // Ten answers are lined up, one broken and nine silent, so neither of the two `getWorkflow`
  // calls awaited below gets the workflow.
  workspace.answerNext("getWorkflow", { answer: "broken" }, ...Array(9).fill({ answer: "silent" }));
  const ben = new Colleague(await openDevice());
  await signIn(ben.page, workspace, "Ben Okafor");
  await ben.startRound();
  await openPath(ben.page, "/settings");
  await openPath(ben.page, "/todo");
  await expect(ben.page.getByText("Evening round")).toBeVisible();
  await expect.poll(() => workspace.requestsOf("getWorkflow")).toHaveLength(2);
  await sync(ben.page);
  await expect(ben.page.getByText("Morning round")).toBeHidden();

  // Drops the silent answers that are still lined up. It has to come before the restart, or the
  // app's next request would meet one of them.
  workspace.scripts = new Scripts();
  await startAgain(ben.page); // ends the request
  await sync(ben.page);
  await ben.page.getByText("Morning round").click();
  // Off before the report is opened, so its questions can show only if the sync has already
  // brought the workflow to the device.
  workspace.isOff = true;
  await ben.page.getByText("Resume").click();
  await expect(ben.page.getByText("weather")).toBeVisible();
});
