/*
 * Checks how people get around in the app: where they begin, what the tabs, the menu and the way
 * back do, and what happens when code or the server can't be reached. The tests sign in to a
 * workspace of their own and then follow the address and what is visible. Those about missing code
 * block scripts by route, and the order of blocking, signing in and unblocking decides what they
 * prove.
 */
import type { Page } from "@playwright/test";
import { marina } from "../workspace/demo/marina/marina.ts";
import type { Person } from "../workspace/records.ts";
import { openPath } from "./running-app.ts";
import { expect, savePictures, signIn, test } from "./workspace.ts";

const ann: Person = {
  id: 1,
  name: "Ann Lee",
  jobTitle: "Merchandiser",
  email: "ann@lakeside.example",
  language: "en-GB",
  privs: { app: ["planner", "gamification", "recommendation"] },
};

/** What can be started. */
const harbourWork = {
  workflows: [
    {
      id: 3,
      name: "Morning round",
      type: "task" as const,
      numberOfVersions: 1,
      adHoc: true,
      flow: { id: "root", type: "section" as const, steps: [] },
    },
  ],
  procedures: [{ id: 20, name: "Harbour", activityTemplates: [3] }],
  reportStatuses: [{ id: 30, workflowId: 3, name: "New", isActive: true, isDefault: true }],
};

const due = {
  ...{ id: "42", schedule: 1, workflow: 3, procedure: 20, description: "Check the lines" },
  ...{ startDate: "2026-03-01T08:00:00.000Z", dueDate: "2026-03-02T08:00:00.000Z", showOverdue: true },
  ...{ createdBy: 1, oncePer: "onlyOnce" as const, teams: [], users: [ann.id] },
};

test.describe("someone who works in one place", () => {
  // Without `hasTouch` the `tap` calls below would fail. The preference for a single place is what
  // makes the app begin with the to-do list; the test after this group goes without it and begins
  // with the planner.
  test.use({
    env: { skipPrivacyPolicyPrompt: true, locationPreferenceOverride: "single" },
    hasTouch: true,
  });

  test("begins with the to-do list, moves by its tabs, and starts work in two taps", async ({
    page,
    openWorkspace,
  }) => {
    await signIn(page, openWorkspace({ people: [ann], ...harbourWork, scheduledInstances: [due] }), ann.name);
    await expect(page).toHaveURL(/#\/todo$/);
    const tab = (name: string) => page.getByRole("button", { name, exact: true });
    await expect(page.locator("quelby-notification-bell")).toBeVisible();
    await savePictures(page, "home-one-place");

    await page.getByText("Check the lines").tap();
    await tab("Search").tap();
    await expect(page).toHaveURL(/#\/search$/);
    // The first tap returns to the entry that was open when the tab was left, and the second one
    // goes up to the list.
    await tab("To-do").tap();
    await expect(page).toHaveURL(/#\/todo\/42$/);
    await tab("To-do").tap();
    await expect(page).toHaveURL(/#\/todo$/);
    await tab("Notifications").tap();
    await expect(page).toHaveURL(/#\/notifications$/);

    await tab("Start a workflow").tap();
    const dialog = page.locator(".WF_ChooseWorkflow_dialog-content");
    await expect(dialog).toBeVisible();
    await savePictures(page, "start-dialog");
    await page.keyboard.press("Escape");
    await expect(dialog).toBeHidden();

    await tab("Start a workflow").tap();
    await page.getByRole("button", { name: "Morning round" }).tap();
    // The middle part is an id made for the new report, so any will do; `root` is the id of the
    // workflow's flow.
    await expect(page).toHaveURL(/#\/flow\/execute\/[-\w]+\?sectionId=root$/);
    await expect(dialog).toBeHidden();
  });
});

test("someone with several places begins with the planner and its menu", async ({ page, openWorkspace }) => {
  await signIn(page, openWorkspace({ people: [ann] }), ann.name);
  await expect(page).toHaveURL(/#\/planner$/);
  const mainMenu = page.getByRole("dialog", { name: "Main menu" });
  // Opened by key and not by click, so that the focus is in the menu and the next Tab reaches an
  // entry.
  await page.getByRole("button", { name: "Main menu" }).press("Enter");
  await expect(mainMenu).toBeVisible();
  await savePictures(page, "main-menu");
  await page.keyboard.press("Tab");
  await page.keyboard.press("Enter");
  await expect(page).toHaveURL(/#\/location$/);
  await expect(mainMenu).toBeHidden();

  await page.getByText("Location", { exact: true }).click();
  await expect(mainMenu).toBeVisible();
  await page.mouse.click(380, 400);
  await expect(mainMenu).toBeHidden();
});

test("whoever uses the keyboard sees on which button they are", async ({ page, openWorkspace }) => {
  await signIn(page, openWorkspace(marina()), "Ann Lee");
  const pages = [
    { path: "/todo", button: /^The wash-down pump/ }, // overdue
    { path: "/planner", button: "Schedule visits" },
    { path: "/settings/info", button: "Save" },
  ];
  for (const { path, button } of pages) {
    await openPath(page, path);
    // Gives the button the focus and reads its shadow, which is how the app draws the ring.
    const ring = () =>
      page.getByRole("button", { name: button }).evaluate((element) => {
        element.focus();
        return getComputedStyle(element).boxShadow;
      });
    // After a key press the browser treats a focus set by script as one from the keyboard, and
    // shows the ring. After a mouse click it might not.
    await page.keyboard.press("Tab");
    // The last four lengths are the two offsets, the blur and the spread: a sharp ring of 5 pixels
    // all around.
    expect(await ring(), path).toMatch(/ 0px 0px 0px 5px$/);
  }
});

test("an address that leads nowhere is left out of the way back", async ({ page, openWorkspace }) => {
  await signIn(page, openWorkspace({ people: [ann] }), ann.name);
  // Both addresses are set in one go, so the wrong one comes right after the settings. The way
  // back must lead there and not to the address that failed.
  await page.evaluate(() => {
    location.hash = "/settings";
    location.hash = "/nowhere";
  });
  await expect(page.getByText("Oh no, this page doesn't exist!")).toBeVisible();
  await expect(page).toHaveURL(/#\/not-found$/);
  await savePictures(page, "not-found");
  await page.getByRole("button", { name: "Go to previous page" }).click();
  await expect(page).toHaveURL(/#\/settings$/);
});

/** The app asks for its own page before it starts afresh for a script that it lacks. */
const keepFromRestart = (page: Page) =>
  page.route("/", (route) => (route.request().method() === "HEAD" ? route.abort() : route.fallback()));

test("a page whose code could not be fetched shows the error card, and opens the next time", async ({
  page,
  openWorkspace,
}) => {
  const code = "**/assets/invite-*.js";
  // Blocked before the sign-in, because the app loads the code of this page ahead and would
  // otherwise have it already.
  await page.route(code, (route) => route.abort());
  await keepFromRestart(page);
  await signIn(page, openWorkspace({ people: [ann] }), ann.name);
  await openPath(page, "/invite");
  await expect(page.getByText("Oh no! We're sorry but something went wrong.")).toBeVisible();
  await page.unroute(code);
  // Goes elsewhere first, so that `/invite` is really opened a second time and asks for its code
  // again.
  await openPath(page, "/settings");
  await openPath(page, "/invite");
  await expect(page.getByRole("textbox")).toBeVisible();
});

for (const [what, script, path] of [
  ["a page", /assets\/invite-.*js$/, "/invite"],
  ["the uploads", /assets\/later-work-.*js$/, "/todo"],
] as const) {
  test(`the app starts afresh for the code of ${what} that a broken line has kept back`, async ({
    page,
    openWorkspace,
  }) => {
    // Older browsers never ask again for a script that did not come: here only a new start gets it.
    let isNewStart = false;
    // Reads the variable at each request, so the same route blocks at first and lets the script
    // through after a new start.
    await page.route(script, (route) => (isNewStart ? route.continue() : route.abort()));
    await keepFromRestart(page);
    await signIn(page, openWorkspace({ people: [ann] }), ann.name);
    await openPath(page, path);
    // Listens from here on, so the page load of the sign-in doesn't count, and before the way is
    // cleared below, so the new start is not missed.
    page.on("request", (request) => {
      isNewStart ||= request.isNavigationRequest();
    });
    // Now the app's question for its own page is answered, which is what it waits for before it
    // starts afresh.
    await page.unroute("/");
    // A blocked request fails and never finishes, so this one must be the script that came through
    // after the new start.
    await page.waitForEvent("requestfinished", (request) => script.test(request.url()));
    // The new start has to lead back to the page that was asked for.
    await expect(page).toHaveURL(new RegExp(`#${path}$`));
  });
}

test("a page never visited opens when its code can no longer be fetched", async ({ page, openWorkspace }) => {
  // Listens before the sign-in, since the script may come while that is still going on.
  const loadedAhead = page.waitForResponse("**/assets/invite-*.js");
  await signIn(page, openWorkspace({ people: [ann] }), ann.name);
  // The response begins before its content is complete. Cutting the line too early would leave
  // half a script.
  await (await loadedAhead).finished();
  await page.route("**/assets/**", (route) => route.abort());
  await openPath(page, "/invite");
  await expect(page.getByRole("textbox")).toBeVisible();
});

test("the line in the menu syncs on a tap, when the server can be reached", async ({
  page,
  openWorkspace,
}) => {
  const workspace = openWorkspace({ people: [ann] });
  await signIn(page, workspace, ann.name);
  await page.evaluate(() => {
    // The app's own syncs would add to the count and set the time anew, so they are stopped first.
    (window as any).Sync_stop();
    const time = Date.now() - 5 * 60_000;
    (window as any).store.dispatch({ type: "common_SET_LAST_SYNC_TIME", time });
  });
  await page.getByRole("button", { name: "Main menu" }).click();
  const line = page.getByRole("button", { name: "Updated 5 minutes ago" });
  // A function, because the number has to be read afresh after each tap.
  const syncs = () => workspace.requestsOf("sync.v2").length;
  const before = syncs();

  // From here the server can't be reached. The tap must end in a message, with no sync request
  // counted and the old time still in the menu.
  workspace.isOff = true;
  await line.click();
  await expect(page.getByText("No Connection")).toBeVisible();
  await savePictures(page, "no-connection");
  await expect(line).toBeVisible();
  expect(syncs()).toBe(before);

  workspace.isOff = false;
  let letGo = () => {};
  // Holds the sync back until `letGo` is called. Otherwise "Syncing..." could be gone before the
  // test has seen it and taken its picture.
  const isSeen = new Promise<void>((resolve) => {
    letGo = resolve;
  });
  await page.route("**/sync.v2*", async (route) => {
    await isSeen;
    await route.continue();
  });
  await line.click();
  await expect(page.getByText("Syncing...")).toBeVisible();
  await savePictures(page, "syncing");
  letGo();
  await expect(page.getByText("Updated a few seconds ago")).toBeVisible();
  // One tap makes exactly one sync, and the failed one is not made up for.
  expect(syncs()).toBe(before + 1);
});
