import type { Page } from "@playwright/test";
import type { Workspace } from "../workspace/workspace.ts";
import { Colleague, teamSeed } from "./colleague.ts";
import { siteSeed, writePost } from "./field-work.ts";
import { allowPhone } from "./phone.ts";
import { inApp, sync, syncDevice, waitForStatus } from "./running-app.ts";
import { endSession, expect, signIn, test } from "./workspace.ts";

/** Who works, one after the other, and how each of them leaves. */
const stays = [
  ["Ann Lee", "log-out"],
  ["Ben Okafor", "ended session"],
  ["Ann Lee", "ended session"],
  ["Ben Okafor", "log-out"],
] as const;

/** `door` is where people come and go, `desk` where they work: another tab, or the same page on a phone. */
type Device = {
  door: Page;
  desk: Page;
  logOut: (workspace: Workspace) => Promise<void>;
};

/** Somebody returns from the sign-on page that the app has just opened. */
async function enter({ door, desk }: Device, workspace: Workspace, name: string): Promise<void> {
  await inApp(door, ({ device }) => device.DeviceDB_lookup("awaitsLogin").set(new Date()));
  await signIn(door, workspace, name);
  await desk.waitForFunction((wanted) => {
    const { auth, user, onLoad } = (window as any).DS_getData?.() ?? {};
    return auth?.status === "complete" && onLoad.status === "success" && user.name === wanted;
  }, name);
}

/** Finishes a report and writes a post. Both say whose work they are. */
async function work(desk: Page, name: string, stay: number): Promise<void> {
  const person = new Colleague(desk);
  const report = await person.startRound();
  await person.answer(report, "weather", `${name} ${stay}`);
  await person.finish(report);
  await writePost(desk, `post ${stay}`, `${name} ${stay}`);
}

/** What the server has, each with the name of its author. */
function received({ tables }: Workspace) {
  const nameOf = (id: number) => tables.people.get(id)!.name;
  const reports = tables.reports.all().map(({ clientId, state, author }) => {
    const answers = tables.answers
      .all()
      .filter((one) => one.report === clientId && one.element === "weather");
    return [answers.map(({ value }) => value).join(), state, nameOf(author)];
  });
  const posts = tables.posts
    .all()
    .flatMap(({ text, createdBy }) => (text ? [[text, nameOf(createdBy)]] : []));
  return { reports: reports.sort(), posts: posts.sort() };
}

async function workInTurns(device: Device, workspace: Workspace): Promise<void> {
  // On a device that knows people, each tab shows the account list.
  await signIn(device.door, workspace, "Ben Okafor");
  await inApp(device.door, ({ Auth_logout }) => Auth_logout());
  await device.desk.goto("/");
  for (const [stay, [name, end]] of stays.entries()) {
    await enter(device, workspace, name);
    if (stay === 1) {
      await syncDevice(device.desk);
      expect(received(workspace).reports).toEqual([["Ann Lee 0", "completed", "Ann Lee"]]);
    }
    await work(device.desk, name, stay);
    if (end === "log-out") await device.logOut(workspace);
    else for (const page of new Set([device.desk, device.door])) await endSession(page, workspace);
  }
  for (const name of ["Ann Lee", "Ben Okafor"]) {
    await enter(device, workspace, name);
    await syncDevice(device.desk);
    await sync(device.desk);
    await device.logOut(workspace);
  }
  const all = stays.map(([name], stay) => [`${name} ${stay}`, name] as const);
  expect(received(workspace)).toEqual({
    reports: all.map(([text, name]) => [text, "completed", name]).sort(),
    posts: all.map(([text, name]) => [text, name]).sort(),
  });
}

const seed = { ...teamSeed, units: siteSeed.units };

test("two people on one phone after another: all work stands under its author's name, once", async ({
  page,
  openWorkspace,
}) => {
  test.setTimeout(300_000);
  await allowPhone(page);
  const logOut = async (workspace: Workspace) => {
    workspace.isOff = true;
    await inApp(page, ({ Auth_safeLogout }) => Auth_safeLogout());
    workspace.isOff = false;
  };
  await workInTurns({ door: page, desk: page, logOut }, openWorkspace(seed));
});

test("two people on one desktop with two tabs: all work stands under its author's name, once", async ({
  context,
  openWorkspace,
}) => {
  test.setTimeout(300_000);
  const [door, desk] = [await context.newPage(), await context.newPage()];
  const logOut = async () => {
    await sync(desk); // this log-out deletes what is not sent
    await inApp(door, ({ Auth_logout }) => Auth_logout());
    await waitForStatus(desk, "ready"); // it starts again, and a browser that ends in the middle of that can hang
  };
  await workInTurns({ door, desk, logOut }, openWorkspace(seed));
});
