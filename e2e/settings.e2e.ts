/*
 * Works the settings pages of a signed-in app through its labels and buttons, and cuts or restores
 * the connection with `workspace.isOff`. A change is then looked for in the workspace's records
 * and requests, in what the app holds on the device, or in both. The log-out tests leave unsent
 * work with `leaveWork` and read the reports back with `openReports`. The flag has to be switched
 * before the step it is meant for.
 */
import type { Page, Route } from "@playwright/test";
import { siteSeed, writeSmartData } from "./field-work.ts";
import { allowPhone } from "./phone.ts";
import { inApp, openPath, sync, syncDevice, waitForStart, waitForStatus } from "./running-app.ts";
import { expect, signIn, test } from "./workspace.ts";

const people = [
  { id: 1, name: "Ann Lee", nickname: "Ann", jobTitle: "Fitter" },
  { id: 2, name: "Ben Okafor" },
];
const save = (page: Page) => page.getByRole("button", { name: "Save" }).click();

test("what a person says of themselves reaches the server, and outlasts a lost connection", async ({
  page,
  openWorkspace,
}) => {
  const workspace = openWorkspace({ people });
  await signIn(page, workspace, "Ann Lee");
  await openPath(page, "/settings/info");
  await page.getByLabel("Nickname").fill("Annie");
  // "Annie" is typed but not saved when the connection goes. Nothing fills the field again, so the
  // save sends the new nickname only if the form outlives the "No connection" page.
  workspace.isOff = true;
  await expect(page.getByRole("heading", { name: "No connection" })).toBeVisible();
  workspace.isOff = false;
  await save(page);
  await expect.poll(() => workspace.person("Ann Lee").nickname).toBe("Annie");

  await openPath(page, "/settings/language");
  await page.getByLabel("Select Language").selectOption("Deutsch");
  workspace.isOff = true;
  await expect(page.getByRole("heading", { name: "No connection" })).toBeVisible();
  workspace.isOff = false;
  // Emptied after the connection is back and before the save, so that `syncs` counts from here. A
  // sync left over from the sign-in would make the list longer than the single entry awaited
  // below.
  workspace.requests.length = 0;
  const syncs = () => workspace.requestsOf("sync.v2").map(({ body }) => body.since);
  // Holds the first matching request until one sync has been logged, which fixes the order of the
  // two. The poll wants exactly one: if a second sync came in before it looked, it would run until
  // its timeout.
  const slowTexts = async (route: Route) => {
    await expect.poll(syncs).toHaveLength(1);
    await route.continue();
  };
  await page.route(/de-de/, slowTexts, { times: 1 }); // the reload has other syncs behind it
  await save(page);
  await expect.poll(syncs).toEqual([0]);
  await expect(page.getByText("Die gewünschten Einstellungen wurden geändert")).toBeVisible();

  await page.reload();
  await waitForStart(page);
  // The job title was never edited. It stands here beside the two changes, so a save that wipes
  // the neighbouring fields fails the test.
  const changed = { name: "Ann Lee", nickname: "Annie", jobTitle: "Fitter", language: "de-DE" };
  expect(workspace.person("Ann Lee")).toMatchObject(changed);
  expect(await page.evaluate(() => (window as any).DS_getData().user)).toMatchObject(changed);

  workspace.isOff = true;
  await openPath(page, "/settings/security");
  await expect(page.getByRole("heading", { name: "Keine Verbindung" })).toBeVisible();
});

test("another language shows at once on every page, also when the connection breaks as it is saved", async ({
  page,
  openWorkspace,
}) => {
  const workspace = openWorkspace({ people });
  await signIn(page, workspace, "Ann Lee");
  await openPath(page, "/settings/language");
  await page.getByLabel("Select Language").selectOption("Deutsch");
  workspace.answerNext("user.update", { answer: "broken" });
  await save(page);
  await expect(page.getByRole("heading", { name: "Einstellungen" })).toBeVisible();
  await expect(page.getByRole("heading", { name: "Sprache ändern" })).toBeVisible();
  workspace.isOff = true;
  await openPath(page, "/search");
  await expect(page.getByRole("heading", { name: "Suchen" })).toBeVisible();
});

test("preferences hold offline, and the next sync sends them; the device's settings are everybody's", async ({
  page,
  openWorkspace,
}) => {
  const workspace = openWorkspace({ people });
  await signIn(page, workspace, "Ann Lee");
  workspace.isOff = true;
  await openPath(page, "/settings/personalise");
  await page.getByLabel("Select sound theme").selectOption("Bright");
  await page.getByLabel("Tactile feedback").selectOption("On");
  await save(page);
  const kept = () => inApp(page, ({ main }) => main.DB_handle().table("lookup").get("unsentPrefs"));
  await expect.poll(kept).toBeTruthy();
  await openPath(page, "/settings/device");
  await page.getByLabel("Logout when inactive").check();
  await page.getByLabel("Logout after (mins)").fill("600");
  await save(page);
  const stored = () => inApp(page, ({ device }) => device.DeviceDB_lookup("inactivitySettings").get());
  // "600" is typed as text but has to be stored as the number 600, since `toEqual` tells the two
  // apart.
  await expect.poll(stored).toEqual({ on: true, timeInMins: 600 });

  // The reload comes while the connection is still off, so the preferences that the later sync
  // sends have to come from storage, not from the page's memory.
  await page.reload();
  await waitForStart(page);
  workspace.isOff = false;
  await sync(page);
  const prefs = { audio_theme: "bright", vibrate: "on" };
  expect(workspace.person("Ann Lee")).toMatchObject({ prefs });
  expect(await page.evaluate(() => (window as any).DS_getData().user)).toMatchObject({ prefs });

  await openPath(page, "/settings");
  await page.getByRole("button", { name: "Log Out" }).click();
  await waitForStatus(page, "ready");
  await signIn(page, workspace, "Ben Okafor");
  await openPath(page, "/settings/device");
  await expect(page.getByLabel("Logout after (mins)")).toHaveValue("600");
});

/** Leaves work on the device that the server has not heard of yet. */
async function leaveWork(page: Page): Promise<void> {
  await inApp(page, async ({ main }) => {
    await main.flowReports().put({ id: "open", status: "open", startDate: new Date() } as any);
    const photo = { fileName: "photo.png", extension: "png", dataURI: "data:image/png;base64,AA==" };
    await main.photos().put({ ...photo, status: "pendingUpload", reportClientId: null });
  });
  await writeSmartData(page, "Floor", "2");
}

const openReports = (page: Page) =>
  inApp(page, ({ main }) => main.flowReports().toCollection().primaryKeys());

for (const connection of ["offline", "online"]) {
  test(`a phone keeps unsent work when its owner logs out ${connection}`, async ({ page, openWorkspace }) => {
    await allowPhone(page);
    const workspace = openWorkspace(siteSeed);
    await signIn(page, workspace, "Ann Lee");
    workspace.isOff = connection === "offline";
    await leaveWork(page);
    await openPath(page, "/settings");
    // The page's button says "Log Out" and the dialog's says "Log out". Without `exact` the case
    // is ignored and the name would match both.
    const logOut = page.getByRole("button", { name: "Log Out", exact: true });
    await logOut.click();
    await expect(page.getByRole("heading", { name: "Syncing in progress" })).toBeVisible();
    await page.getByRole("button", { name: "Go back" }).click();
    await expect(page.getByRole("dialog")).toHaveCount(0);
    expect(await openReports(page)).toEqual(["open"]);

    await logOut.click();
    await page.getByRole("button", { name: "Log out", exact: true }).last().click();
    await waitForStatus(page, "ready");
    workspace.isOff = false;
    await syncDevice(page);
    await signIn(page, workspace, "Ann Lee");
    await syncDevice(page);
    await sync(page);
    expect(await openReports(page)).toEqual(["open"]);
    // Three syncs have run since the log-out, one before the sign-in and two after it. A single
    // request here means that none of them sent the photo again.
    expect(workspace.requestsOf("file.put")).toHaveLength(1);
    expect(workspace.requestsOf("v2.smartData.add")).toHaveLength(1);
  });
}

test("a browser deletes unsent work only after the last warning", async ({ page, openWorkspace }) => {
  const workspace = openWorkspace(siteSeed);
  await signIn(page, workspace, "Ann Lee");
  workspace.isOff = true;
  await leaveWork(page);
  await inApp(page, ({ blobSaveAndUpload }) =>
    blobSaveAndUpload("report", new Blob(["a"], { type: "image/png" }), 1),
  );
  await openPath(page, "/settings");
  const logOut = page.getByRole("button", { name: "Log Out", exact: true });
  // A name matches any part of a button's text, whatever its case, so "No" works only while no
  // other button in the dialog contains those letters.
  const answer = (name: string) => page.getByRole("dialog").getByRole("button", { name }).click();

  await logOut.click();
  await answer("Lose current uploads");
  await expect(page.getByRole("dialog")).toContainText("You have unsynced data");
  // Refused at the second warning, after the uploads were already given up: the report must still
  // be there.
  await answer("No");
  await expect(page.getByRole("dialog")).toHaveCount(0);
  expect(await openReports(page)).toEqual(["open"]);

  await logOut.click();
  await answer("Lose current uploads");
  await answer("Lose unsynced data");
  await waitForStatus(page, "ready");
  workspace.isOff = false;
  await signIn(page, workspace, "Ann Lee");
  // The report was written while the connection was off, so the server has no copy that the new
  // sign-in could bring back.
  expect(await openReports(page)).toEqual([]);
});
