/*
 * Checks the order in which a visit finished offline reaches the server, and what is sent again
 * after the server refuses the report. The tests finish the visit with the server off, clear the
 * list of requests, script refusals and sync step by step. They then compare the requests with the
 * server's tables and with what the device still holds.
 */
import type { Workspace } from "../workspace/workspace.ts";
import { finishVisit, siteSeed } from "./field-work.ts";
import { inApp, sync, syncDevice } from "./running-app.ts";
import { expect, signIn, test } from "./workspace.ts";

const sent = ({ requests }: Workspace) =>
  requests.filter(({ operation }) => ["calendar.add", "v2.reports.add", "posts.sync"].includes(operation));
const operationsOf = (workspace: Workspace) => sent(workspace).map(({ operation }) => operation);
const refusal = { status: 500, message: "Out of order" };

test("a visit planned offline is sent after its event and before its post", async ({
  page,
  openWorkspace,
}) => {
  const workspace = openWorkspace(siteSeed);
  await signIn(page, workspace, "Ann Lee");
  workspace.isOff = true;
  await finishVisit(page, "visit");
  workspace.isOff = false;
  // Clears what sign-in and the offline tries have left, so that the lists below hold only the
  // coming sync.
  workspace.requests.length = 0;

  workspace.answerNext("v2.reports.add", refusal);
  await sync(page);
  // The refused report doesn't hold back the post, and the report names the id that the server has
  // just given to the event.
  expect(operationsOf(workspace)).toEqual(["calendar.add", "v2.reports.add", "posts.sync"]);
  const [event] = workspace.tables.calendarEvents.all();
  expect(sent(workspace)[1]!.body).toMatchObject({ clientId: "visit", event: event!.id, createPost: false });
  expect(await inApp(page, ({ legacy }) => legacy.IDB_reportsReadAll())).toMatchObject([{ uploaded: false }]);

  workspace.requests.length = 0;
  await sync(page);
  // The event was accepted the first time, so only the report and the post go again.
  expect(operationsOf(workspace)).toEqual(["v2.reports.add", "posts.sync"]);
  const [report] = workspace.tables.reports.all();
  const stored = await inApp(page, async ({ legacy, main }) => ({
    reports: await legacy.IDB_reportsReadAll(),
    posts: await main.posts().toArray(),
  }));
  expect(stored).toMatchObject({
    reports: [{ uploaded: true, onlineId: report!.id }],
    posts: [{ id: "post of visit", status: "synced", report: report!.id }],
  });
});

test("a kept visit that the server refuses is sent again without its event", async ({
  page,
  openWorkspace,
}) => {
  const workspace = openWorkspace(siteSeed);
  await signIn(page, workspace, "Ann Lee");
  workspace.isOff = true;
  await finishVisit(page, "visit");
  // Ann signs out while her visit is still unsent, and the device keeps it for later.
  await inApp(page, ({ Auth_safeLogout }) => Auth_safeLogout());
  workspace.isOff = false;
  workspace.requests.length = 0;

  await signIn(page, workspace, "Ben Okafor");
  // Three refusals and four syncs: the fourth try is the one that gets through.
  workspace.answerNext("v2.reports.add", refusal, refusal, refusal);
  for (const _ of [1, 2, 3, 4]) await syncDevice(page);
  // Ben is signed in now, yet the kept visit goes out under Ann's name. Her event is sent once and
  // her report four times.
  const own = workspace.requests.filter(({ person }) => person === "Ann Lee");
  expect(own.map(({ operation }) => operation)).toEqual(["calendar.add", ...Array(4).fill("v2.reports.add")]);
  expect(workspace.tables.reports.all()).toMatchObject([{ clientId: "visit", author: 1 }]);
  // Nothing is kept any longer once the server has taken the report.
  expect(await inApp(page, ({ device }) => device.deviceCompletedData().count())).toBe(0);
});
