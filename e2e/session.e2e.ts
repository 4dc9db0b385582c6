/*
 * Takes the built page through the life of a session: sign-in, sign-out, sudden ends, failing
 * downloads, foreign links and idle time. A test that needs a server opens a workspace, and queues
 * unusual answers with `answerNext` before the step that is to meet them. What happened is then
 * read from three sides: the page, the rows and localStorage on the device, and the requests that
 * the workspace has noted. Actions for `inApp` travel to the page as text, so they can use only
 * their own body and the app handed to them.
 */
import type { Page } from "@playwright/test";
import type { AuthStatus } from "../src/base/store/session-records.ts";
import { IDB_lastUpdateName } from "../src/storage/legacy-db/schema.ts";
import { inApp, openPath, storedRows, waitForStart, waitForStatus } from "./running-app.ts";
import { signInByHand } from "./sign-on-page.ts";
import { endSession, expect, signIn, test } from "./workspace.ts";

const ann = {
  id: 1,
  name: "Ann Lee",
  email: "ann@lakeside.example",
  password: "open-sesame",
  language: "en-GB",
};
const ben = { id: 2, name: "Ben Okafor", email: "ben@lakeside.example", language: "en-GB" };
const people = [ann, ben];

/**
 * The values are the raw stored text: a string that was saved as JSON still has its quotes and
 * needs `JSON.parse`.
 */
const localStorageOf = (page: Page) => page.evaluate(() => ({ ...localStorage }) as Record<string, string>);

/** How many rows each store of the person's databases holds; empty stores are left out. */
async function countRows(page: Page): Promise<Record<string, number>> {
  // Other databases on the device are not counted. A store name found in both counts as the legacy
  // one, since that is spread last. Stores with 2 and 0 rows, `{ a: [x, y], b: [] }`, give `{ a: 2
  // }`.
  const { Quelby, "MURE5.5.0": legacy } = await storedRows(page);
  const counts = Object.entries({ ...Quelby, ...legacy }).map(
    ([store, rows]) => [store, rows.length] as const,
  );
  return Object.fromEntries(counts.filter(([, count]) => count > 0));
}

test("signs in, logs out, and signs in again from the account list", async ({ page, openWorkspace }) => {
  const workspace = openWorkspace({ people });
  // Listening starts before the first load, because the exact list of pings up to the sign-in page
  // is checked below.
  const pings: string[] = [];
  page.on("request", (request) => {
    if (request.url().endsWith("/ping")) pings.push(request.url());
  });

  await page.goto("/");
  await page.waitForURL("**/auth/login?**");
  // `origin` drops the slash at the end of the served address, and the encoding turns `:4173` into
  // `%3A4173`, as it stands in the query.
  const origin = encodeURIComponent(new URL(process.env.PAGE_ADDRESS!).origin);
  expect(page.url()).toBe(
    `http://127.0.0.1:7000/auth/login?relayState=login&ignoreCookies=true&redirectURI=${origin}`,
  );
  expect(pings).toEqual(["http://127.0.0.1:7000/ping"]);
  await signInByHand(page, ann);
  expect(page.url()).not.toContain("token");

  // Even with this answer to the sign-out, the welcome page has to appear, and the request must
  // have gone out just once.
  workspace.answerNext("signOn.logout", { answer: "silent" });
  await inApp(page, ({ Auth_logout }) => Auth_logout());
  await expect(page.getByText("Welcome back!")).toBeVisible();
  expect(workspace.requestsOf("signOn.logout")).toHaveLength(1);
  // The log rows are taken out because their number is not part of the check. As `countRows`
  // leaves out empty stores, an empty `rest` means that nothing but `lookup` and logs has rows in
  // the two databases.
  const { lookup, logs: _logs, ...rest } = await countRows(page);
  expect({ lookup, rest }).toEqual({ lookup: 11, rest: {} });
  expect(await localStorageOf(page)).toEqual({ lStorageVersion: "7" });

  // The account list still knows Ann and hands her email to the sign-in page. Cancelling there
  // must lead back to a list that works a second time.
  await page.getByRole("button", { name: "Ann Lee" }).click();
  await page.waitForURL("**/auth/login?**");
  expect(new URL(page.url()).searchParams.get("email")).toBe(ann.email);
  await page.getByRole("link", { name: "Cancel" }).click();
  await page.getByRole("button", { name: "Ann Lee" }).click();
  await signInByHand(page, ann);
});

test("goes on with a new token after a change of the password", async ({ page, openWorkspace }) => {
  const workspace = openWorkspace({ people });
  await signIn(page, workspace, "Ann Lee");
  const before = (await localStorageOf(page)).accessToken;
  await inApp(page, ({ Auth_openPasswordChange }) => Auth_openPasswordChange());
  await page.getByLabel("New password").fill("open-barley");
  await page.getByRole("button", { name: "Change" }).click();
  // The new token is read only after the success page and a complete status; before that, the old
  // one could still be stored.
  await page.waitForURL("**/#/settings/security-success");
  await waitForStatus(page, "complete");
  const { accessToken } = await localStorageOf(page);
  expect(accessToken).not.toBe(before);
  expect(await inApp(page, ({ isOnline }) => isOnline())).toBe(true);
});

test("remembers the sign-in, with the server's time of the download", async ({ page, openWorkspace }) => {
  // This time is 1767225600000 in milliseconds, the number expected below. The device's own clock
  // would give another one, so the check tells the two apart.
  const workspace = openWorkspace({ people, syncAnswer: { time: "2026-01-01T00:00:00.000Z" } });
  await signIn(page, workspace, "Ann Lee");
  const [token] = [...workspace.sessions.keys()];
  const { accessToken, lStorageVersion, [IDB_lastUpdateName]: lastUpdate } = await localStorageOf(page);
  expect({ accessToken, lStorageVersion }).toEqual({ accessToken: `"${token}"`, lStorageVersion: "7" });
  expect(JSON.parse(lastUpdate!)).toMatchObject({ sync: 1767225600000 });

  await page.reload();
  await waitForStatus(page, "complete");
  // `since` is 0 when a download starts from nothing. One such request belongs to the sign-in; a
  // second would mean that the reload had forgotten the stored time.
  expect(workspace.requestsOf("sync.v2").filter(({ body }) => body.since === 0)).toHaveLength(1);
});

test("a session that has ended loses no work", async ({ page, openWorkspace }) => {
  const workspace = openWorkspace({ people });
  await signIn(page, workspace, "Ann Lee");
  // Written straight into the store, as work that still waits to be sent when the session ends.
  await inApp(page, ({ main }) => main.posts().put({ id: "p1", status: "pendingSync" } as any));

  await endSession(page, workspace);
  await expect(
    page.getByText("Hey there! We had to log you out for security reasons. Please login again"),
  ).toBeVisible();
  // Who was signed in stays known; only the token has to go.
  expect(Object.keys(await localStorageOf(page))).toEqual(expect.arrayContaining(["customer", "user"]));
  expect(await localStorageOf(page)).not.toHaveProperty("accessToken");

  await page.getByRole("button", { name: "Login" }).click();
  await page.getByRole("button", { name: "Ann Lee" }).click();
  await signInByHand(page, ann);
  // Ann's second sign-in goes on from the data that was kept: still just one download from 0, and
  // her unsent post is there.
  expect(workspace.requestsOf("sync.v2").filter(({ body }) => body.since === 0)).toHaveLength(1);
  expect(await inApp(page, ({ main }) => main.posts().count())).toBe(1);
});

test("a sign-in and its work outlast a sudden end soon after, without a network, too", async ({
  page,
  openWorkspace,
}) => {
  const workspace = openWorkspace({ people });
  await signIn(page, workspace, "Ann Lee");
  await inApp(page, ({ main }) => main.posts().put({ id: "p1", status: "pendingSync" } as any));
  await page.evaluate(() => localStorage.clear()); // it had not reached the disk
  // The page comes from a different server and still loads. With localStorage empty and the
  // workspace off, the session can only come back from what else the device keeps.
  workspace.isOff = true;
  await page.goto("/");
  await waitForStatus(page, "complete");
  expect(await inApp(page, ({ main }) => main.posts().count())).toBe(1);
});

test("one person's open work outlasts another person's sign-in", async ({ page, openWorkspace }) => {
  const workspace = openWorkspace({
    people,
    workflows: [{ id: 1, name: "Visit", type: "task", numberOfVersions: 1 }],
  });
  await signIn(page, workspace, "Ann Lee");
  // Both writes are awaited together, so that the report and the photo are on the device before
  // the session ends.
  await inApp(page, ({ main }) =>
    Promise.all([
      main.flowReports().put({
        id: "r1",
        status: "open",
        workflow: { id: 1, version: 1 },
        flowUnitIds: {},
      } as any),
      main.photos().put({
        fileName: "p1",
        dataURI: "data:image/png;base64,AA==",
        extension: "png",
        status: "pendingUpload",
      } as any),
    ]),
  );
  await endSession(page, workspace);

  // The slow answer stretches Ben's sign-in, leaving time to start a sync in the middle of it.
  workspace.answerNext("user.get", { delay: 1000 });
  await page.goto("/");
  await page.getByRole("button", { name: "Login" }).click();
  await page.getByRole("button", { name: "Sign in to a different account" }).click();
  // Not awaited yet: the sync below must begin while this sign-in is still at `syncing`. It is
  // awaited right after.
  const signedIn = signInByHand(page, ben);
  await waitForStatus(page, "syncing");
  await page.evaluate(() => window.dispatchEvent(new Event("E2E_StartSync")));
  await signedIn;
  // Ann's photo is still waiting on the device. It must not go out in Ben's name, nor may her
  // report show among his.
  const sentByBen = workspace.requests.filter(({ person }) => person === "Ben Okafor");
  expect(sentByBen.map(({ operation }) => operation)).not.toContain("file.put");
  expect(await inApp(page, ({ main }) => main.flowReports().count())).toBe(0);

  // Back in her own account, Ann finds the report again: it was set aside, not deleted.
  await inApp(page, ({ Auth_logout }) => Auth_logout());
  await page.getByRole("button", { name: "Ann Lee" }).click();
  await signInByHand(page, ann);
  expect(await inApp(page, ({ main }) => main.flowReports().count())).toBe(1);
});

test("a download that keeps failing is given up after four tries", async ({ page, openWorkspace }) => {
  const workspace = openWorkspace({ people });
  const failure = { status: 500, message: "Out of order" };
  // Three failures leave the fourth try to succeed. The count is a minimum, as further syncs may
  // follow a sign-in that worked.
  workspace.answerNext("sync.v2", failure, failure, failure);
  await signIn(page, workspace, "Ann Lee");
  expect(workspace.requestsOf("sync.v2").length).toBeGreaterThanOrEqual(4);

  await inApp(page, ({ Auth_logout }) => Auth_logout());
  // Emptied in place, so that the count below begins at zero. Now all four tries fail, and exactly
  // four requests show that there is no fifth.
  workspace.requests.length = 0;
  workspace.answerNext("sync.v2", failure, failure, failure, failure);
  await page.goto(`/${workspace.signInQuery(workspace.person("Ann Lee"))}`);
  await expect(page.getByText("Oops that didn't work. try it again?")).toBeVisible();
  expect(workspace.requestsOf("sync.v2")).toHaveLength(4);
});

test("nobody else's link moves a session to another server", async ({ page, context, openWorkspace }) => {
  const workspace = openWorkspace({ people });
  const { customerId } = workspace.settings;
  // The customer id is the real one, so the link differs from a proper one in its token and its
  // server.
  const query = `relayState=login&token=X&customerId=${customerId}&customerName=n&customerSlug=s&serverURL=evil`;
  const evil: string[] = [];
  // Heard on the whole context, so that the tabs opened by `tryBoth` are covered as well as the
  // first page.
  context.on("request", (request) => {
    if (new URL(request.url()).hostname === "evil") evil.push(request.url());
  });
  const session = (of: Page) =>
    of.evaluate(() => {
      const { accessToken, customer, auth } = (window as any).DS_getData();
      return { accessToken, customer, auth };
    });

  // Offers the link in two ways: to the running app, where token, customer and auth must stay as
  // they were, and as the address of a new tab. The tab shares the device's storage, so `expected`
  // is the state that the first page is in: complete while Ann is signed in, logged out
  // afterwards.
  const tryBoth = async (expected: AuthStatus) => {
    const before = await session(page);
    await page.evaluate((link) => (window as any).handleOpenURL(link), `quelby://callback?${query}`);
    expect(await session(page)).toEqual(before);
    const tab = await context.newPage();
    await tab.goto(`/?${query}`);
    await waitForStart(tab);
    expect((await session(tab)).auth.status).toBe(expected);
    expect(tab.url()).not.toContain("token"); // or it would be followed after a sign-out
    await tab.close();
  };

  await signIn(page, workspace, "Ann Lee");
  await tryBoth("complete");
  await endSession(page, workspace);
  await tryBoth("logged-out");

  // Here a sign-in has been asked for, and the link arrives in its place. The app then shows a
  // dialog that names a server, and cancelling it leaves the person logged out. The token is
  // changed to Y because the address with X has been opened before.
  await page.goto("/");
  await page.getByRole("button", { name: "Login" }).click();
  await page.getByRole("button", { name: "Sign in to a different account" }).click();
  await page.waitForURL("**/auth/login?**");
  await page.goto(`/?${query.replace("token=X", "token=Y")}`);
  await expect(page.getByRole("dialog")).toContainText("127.0.0.1");
  await page.getByRole("button", { name: "Cancel" }).click();
  await waitForStatus(page, "logged-out");
  expect(evil).toEqual([]);
});

test("the address of a sign-in signs nobody in a second time", async ({ page, openWorkspace }) => {
  const workspace = openWorkspace({ people });
  // Made once and opened twice, so the same token comes back after the sign-out.
  const address = `/${workspace.signInQuery(workspace.person("Ann Lee"))}`;
  await page.goto(address);
  await waitForStatus(page, "complete");
  workspace.answerNext("signOn.logout", { answer: "broken" }); // the session goes on at the server
  await inApp(page, ({ Auth_logout }) => Auth_logout());
  await page.goto(address);
  await expect(page.getByText("Welcome back!")).toBeVisible();
});

test("lists who was active in the last fortnight, many of them by first letter", async ({ page }) => {
  // Without a ping the app stops at waiting for the internet. It needs no workspace then, and the
  // device's list can be filled before it is shown.
  await page.route("**/ping", (route) => route.abort());
  await page.goto("/");
  await waitForStatus(page, "waiting-for-internet");
  await inApp(page, ({ device }) => {
    // Ten of these names are recent: two under 1, four under Z and four under A, with small and
    // capital letters together. The ids are the positions, so `anna` is 0.
    const names = [
      "anna",
      "Zoe",
      "1st Line",
      "amir",
      "Zed",
      "1st Aid",
      "abe",
      "Zack",
      "Zuri",
      "ava",
      "Long gone",
    ];
    // The fortnight is tested from a day on either side: 13 days ago is still listed, 15 is not.
    // The helper stands inside the action because the page cannot see the test's variables.
    const daysAgo = (days: number) => new Date(Date.now() - days * 86_400_000);
    return device.recentUsers().bulkPut(
      names.map((name, id) => ({
        id,
        name,
        email: `${id}@lakeside.example`,
        profileImageUrl: null,
        profileCircleColor: "blue",
        lastActive: daysAgo(name === "Long gone" ? 15 : 13),
      })),
    );
  });
  await page.reload();
  await expect(page.getByRole("heading", { level: 2 })).toHaveText(["1", "Z", "A"]);
  await expect(page.getByText("Long gone")).toHaveCount(0);
  await page.setViewportSize({ width: 1280, height: 600 });
  expect((await page.locator(".Auth_logo").boundingBox())?.y).toBeGreaterThan(0); // no scrolling reaches further up

  // Without `anna` nine recent people are left, and these are expected in the basic list. `Long
  // gone` still does not count.
  await inApp(page, ({ device }) => device.recentUsers().delete(0));
  await page.reload();
  await expect(page.locator(".Auth_basic-user-list button")).toHaveCount(9);
});

test("signs out somebody who does nothing for a minute, where the device wants it", async ({
  page,
  openWorkspace,
}) => {
  const workspace = openWorkspace({ people });
  // Installed before the page loads, so that the app's timers run on the clock that the test
  // moves.
  await page.clock.install();
  await signIn(page, workspace, "Ann Lee");
  await inApp(page, ({ device }) =>
    device.DeviceDB_lookup("inactivitySettings").set({ on: true, timeInMins: 1 }),
  );
  // The app starts anew with the setting in place. After 40 of the 60 seconds nobody may be signed
  // out yet.
  await page.reload();
  await waitForStatus(page, "complete");
  await page.clock.fastForward(40_000);
  expect(workspace.requestsOf("signOn.logout")).toHaveLength(0);
  // The first try brings the idle time to about 65 seconds, past the minute. If the welcome page
  // is not there within a second, another try moves the clock on by 25 more.
  await expect(async () => {
    await page.clock.fastForward(25_000);
    await expect(page.getByText("Welcome back!")).toBeVisible({ timeout: 1000 });
  }).toPass();
  // Polled, since the request may reach the server after the welcome page is visible.
  await expect.poll(() => workspace.requestsOf("signOn.logout")).toHaveLength(1);
});

test("invites somebody who is already there", async ({ page, openWorkspace }) => {
  const workspace = openWorkspace({ people });
  await signIn(page, workspace, "Ann Lee");
  const reports: string[] = [];
  page.on("console", (message) => {
    // The browser itself writes a "Failed to load" line for the 400 below. Any other error on the
    // console is the app's own and fails the test.
    if (message.type() === "error" && !message.text().startsWith("Failed to load"))
      reports.push(message.text());
  });
  await openPath(page, "/invite");
  const field = page.getByPlaceholder("Email");
  await field.fill("ben@lakeside.example");
  // The server refuses, but for the person this counts as a success: the answer is styled as one
  // and the field is emptied for the next address.
  workspace.answerNext("invites.recommendUser", { status: 400, message: "User already exists" });
  await page.getByRole("button", { name: "Invite" }).click();
  await expect(page.getByText("ben@lakeside.example has already been invited")).toBeVisible();
  await expect(page.locator(".Invi_Form_response .success")).toBeVisible();
  await expect(field).toHaveValue("");
  expect(reports).toEqual([]);
});

test.describe("in a developer's build", () => {
  test.use({ env: { isTest: false, skipPrivacyPolicyPrompt: true } });

  test("the developer picks the server and the location mode", async ({ page, openWorkspace }) => {
    // The cast lets `slug` through, which the parameter's type does not take as written here.
    const workspace = openWorkspace({ people, slug: "local" } as Parameters<typeof openWorkspace>[0]);
    const query = workspace.signInQuery(workspace.person("Ann Lee"));
    // The link now calls the customer Lakeside. The stored customer below is named `local` with
    // the id -1, so it comes from the server picked on the page and not from the link.
    await page.goto(`/${query.replace("customerName=local", "customerName=Lakeside")}`);
    await page.getByRole("button", { name: "Single - Manufacturing" }).click();
    await page.getByRole("button", { name: "Continue with local server" }).click();
    await waitForStatus(page, "complete");
    // Both choices have to outlast a restart, so storage is read only after the reload.
    await page.reload();
    await waitForStatus(page, "complete");
    const { customer, env } = await localStorageOf(page);
    expect(JSON.parse(customer!)).toEqual({ id: -1, name: "local", slug: "local", domainName: "127.0.0.1" });
    expect(JSON.parse(env!)).toMatchObject({
      locationPreferenceOverride: "single",
      customUrlScheme: "quelby",
    });
  });
});
