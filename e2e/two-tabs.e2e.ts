/*
 * Opens several tabs in one browser context, where they share storage, and checks that they agree
 * on who is signed in and on the state of a report. Each test acts in one tab and then looks at
 * another, which has to follow without being told. Listeners, held routes and status waits fix the
 * order of steps between tabs, since the outcome depends on which tab comes first.
 */
import type { Page } from "@playwright/test";
import { Colleague, teamSeed } from "./colleague.ts";
import { inApp, waitForStart, waitForStatus } from "./running-app.ts";
import { enterAccount, signInByHand } from "./sign-on-page.ts";
import { expect, signIn, test } from "./workspace.ts";

const ann = { id: 1, name: "Ann Lee", email: "ann@lakeside.example", language: "en-GB" };
const ben = { id: 2, name: "Ben Okafor", email: "ben@lakeside.example", language: "en-GB" };

/** Rows of a session, in the main and in the legacy database. */
const countRows = (page: Page): Promise<number[]> =>
  inApp(page, ({ main }) => Promise.all([main.posts().count(), (window as any).MURE.db.count("issues")]));

test("a sign-out in one tab ends the other's session, which leaves nothing in the new databases", async ({
  context,
  openWorkspace,
}) => {
  const workspace = openWorkspace({ people: [ann] });
  const [first, second] = [await context.newPage(), await context.newPage()];
  await signIn(first, workspace, ann.name);
  await second.goto("/");
  // The second tab is never signed in by hand: it takes up the session that the first one has
  // stored, so that sign-in has to be finished before.
  await waitForStatus(second, "complete");

  // Writes on and on, with the stores and the connection that the old session has at hand.
  await inApp(second, ({ main }) => {
    const page = window as any;
    page.attempts = 0;
    const attempt = async (write: () => Promise<unknown>) => {
      try {
        await write();
      } catch {}
    };
    setInterval(() => {
      void attempt(() => main.posts().put({ id: "late" } as any));
      void attempt(() => page.MURE.db.put("issues", { id: 1 }));
      // Counts rounds whether or not the writes succeed. The number therefore shows that the old
      // page is still running, even when both databases turn its writes away.
      page.attempts += 1;
    });
  });
  // Both writes use the same key each time, so however many rounds have run, one row stays in each
  // database.
  await expect.poll(() => countRows(first)).toEqual([1, 1]);

  // The tab loads itself again; held back, the old session goes on.
  await second.route("/", (route) => route.abort("aborted"));
  // Listens before the sign-out, as the navigation could otherwise begin and pass unnoticed.
  const startsAgain = second.waitForRequest((request) => request.isNavigationRequest());
  await inApp(first, ({ Auth_logout }) => Auth_logout());
  await startsAgain;
  const attempts = await second.evaluate(() => (window as any).attempts);
  // Gives the old session more than twenty further rounds after the sign-out. If the counter stood
  // at 300, this waits for 321, and only then are the rows counted.
  await second.waitForFunction((before) => (window as any).attempts > before + 20, attempts);
  expect(await countRows(first)).toEqual([0, 0]);

  // The held route has to go first, or this reload would be aborted like the tab's own.
  await second.unroute("/");
  await second.reload();
  await waitForStart(second);
  expect(await second.evaluate(() => (window as any).DS_getData().auth.status)).toBe("ready");
});

test("nobody signs in as themselves and works as whoever was faster in another tab", async ({
  context,
  openWorkspace,
}) => {
  const workspace = openWorkspace({ people: [ann, ben] });
  const [anns, bens, idle] = [await context.newPage(), await context.newPage(), await context.newPage()];
  // Each person signs in and out once, which leaves both names as buttons on the page that the
  // tabs open next.
  for (const { name } of [ann, ben]) {
    await signIn(anns, workspace, name);
    await inApp(anns, ({ Auth_logout }) => Auth_logout());
  }
  for (const tab of [idle, bens]) await tab.goto("/");
  // Ben's tab is already at his sign-in when Ann completes hers. He enters his account only once
  // the idle tab shows that her session has reached the other tabs.
  await bens.getByRole("button", { name: ben.name }).click();
  await anns.getByRole("button", { name: ann.name }).click();
  await signInByHand(anns, ann);
  await waitForStatus(idle, "complete");

  await enterAccount(bens, ben);
  await expect(bens.getByRole("dialog")).toContainText("Signed in on this device: Ann Lee");
  await bens.getByRole("button", { name: "Ok" }).click();
  await expect(bens.getByRole("dialog")).toHaveCount(0);
});

test("a report that shows in two tabs has the same answers in both, and ends in both", async ({
  context,
  openWorkspace,
}) => {
  const workspace = openWorkspace(teamSeed);
  const [first, second] = [await context.newPage(), await context.newPage()];
  await signIn(first, workspace, "Ann Lee");
  const ann = new Colleague(first);
  const report = await ann.startRound();
  // Opens the same running report by its address, at the section that holds the weather question.
  await second.goto(`/#/flow/execute/${report}?sectionId=section 3`);
  const weather = second.getByRole("textbox", { name: "weather" });
  await weather.waitFor();
  await ann.answer(report, "weather", "Rain");
  await expect(weather).toHaveValue("Rain");
  await ann.finish(report);
  await expect(second.getByText("This task has already been completed")).toBeVisible();
});
