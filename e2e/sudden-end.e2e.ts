/*
 * Ends the app in the middle of a sign-out or sign-in and checks that work done offline still
 * reaches the server once. Each test stores work without a connection, arms the end through one of
 * the ways, restarts the app, and brings Ann Lee back if she is not signed in. Two syncs follow,
 * and then the requests are counted and the device's leftovers compared. The hooks from
 * allowSuddenEnd have to be in place before the first page opens, as they are added by an init
 * script.
 */
import type { Page } from "@playwright/test";
import { notLoggedIn } from "../workspace/refusal.ts";
import type { Workspace } from "../workspace/workspace.ts";
import { finishVisit, siteSeed, writeNote, writeSmartData } from "./field-work.ts";
import { inApp, sync, syncDevice } from "./running-app.ts";
import { allowSuddenEnd, endAtChange, startAfterEnd } from "./sudden-end.ts";
import { expect, signIn, test } from "./workspace.ts";

// `EVERY_MOMENT=1 npx playwright test e2e/sudden-end` ends the app at each change in turn.

const moments = process.env.EVERY_MOMENT ? Array.from({ length: 45 }, (_, index) => index + 1) : [11, 27];

/**
 * Only navigates, so the sign-in goes on in the page while the end comes upon it.
 */
const open = (page: Page, workspace: Workspace, name: string) =>
  page.goto(`/${workspace.signInQuery(workspace.person(name))}`);

/** As if the app had just opened the sign-on page. */
const awaitSignIn = (page: Page) =>
  inApp(page, ({ device }) => device.DeviceDB_lookup("awaitsLogin").set(new Date()));

const signOut = (page: Page) => inApp(page, ({ Auth_safeLogout }) => Auth_safeLogout());

/**
 * A way has to call end just before the step under test, since the storage changes count from that
 * call on.
 */
type Way = (page: Page, workspace: Workspace, end: () => Promise<void>) => Promise<unknown>;

const ways: Record<string, Way> = {
  async "their sign-out"(page, _workspace, end) {
    await end();
    // Not awaited: once storage has ended, the sign-out may never settle, and the test would hang
    // with it.
    await inApp(page, ({ Auth_safeLogout }) => void Auth_safeLogout());
  },
  async "another person's sign-in"(page, workspace, end) {
    // The refusal has to be queued before isOnline asks, so that the app learns that Ann's session
    // is over while her work is still on the device.
    workspace.answerNext("ping", notLoggedIn());
    await inApp(page, ({ isOnline }) => isOnline());
    await awaitSignIn(page);
    await end();
    await open(page, workspace, "Ben Okafor");
  },
  async "their next sign-in"(page, workspace, end) {
    // This sign-out runs to its end before counting starts, so the moments fall into the sign-in
    // alone.
    await signOut(page);
    await end();
    await open(page, workspace, "Ann Lee");
  },
};

for (const [name, leave] of Object.entries(ways)) {
  // With moment 11, ten counted changes go through and the eleventh fails. If a way makes fewer
  // changes than that, it simply finishes, and startAfterEnd goes on once the app is at rest.
  for (const moment of moments) {
    test(`work outlasts an end of the app at change ${moment} of ${name}`, async ({
      page,
      openWorkspace,
    }) => {
      const workspace = openWorkspace(siteSeed);
      await allowSuddenEnd(page);
      await signIn(page, workspace, "Ann Lee");
      workspace.isOff = true;
      await finishVisit(page, "visit");
      await writeSmartData(page, "Floor", "2");
      await writeNote(page, "Ring twice");
      // Unfinished work, put straight into storage. It must be neither sent nor cleared away, and
      // is looked for again at the end.
      await inApp(page, async ({ main }) => {
        await main.flowReports().put({ id: "open", status: "open", startDate: new Date() } as any);
        await main.openReports().put({ clientId: "next visit" } as any, "openReportKey");
      });
      workspace.isOff = false;

      await leave(page, workspace, () => endAtChange(page, moment));
      await startAfterEnd(page);
      const present = await inApp(page, ({ DS_getData }) => DS_getData().user?.name);
      // The end can leave Ben, Ann or nobody signed in. Ben has to leave first; Ann, if present,
      // just goes on.
      if (present === "Ben Okafor") await signOut(page);
      if (present !== "Ann Lee") {
        await awaitSignIn(page);
        await signIn(page, workspace, "Ann Lee");
      }

      for (const _ of ["sends", "finds nothing more"]) {
        await syncDevice(page);
        await sync(page);
      }
      const operations = ["calendar.add", "v2.reports.add", "v2.smartData.add", "timeline.set"];
      // No request would mean lost work, and two would mean that the restart sent it again.
      expect(operations.map((one) => workspace.requestsOf(one).length)).toEqual([1, 1, 1, 1]);
      const left = await inApp(page, async ({ main, device }) => ({
        reports: await main.flowReports().toCollection().primaryKeys(),
        visits: await main.openReports().toArray(),
        kept: (await device.deviceCompletedData().count()) + (await device.deviceInProgressData().count()),
      }));
      expect(left).toEqual({ reports: ["open"], visits: [{ clientId: "next visit" }], kept: 0 });
    });
  }
}
