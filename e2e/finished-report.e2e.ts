/*
 * Fills in and finishes a report while the server is off, then checks that it arrives there once.
 * The report is made with the app's own functions inside the page, which hand back the id of its
 * post; that id links the address on the screen with the row on the server. The server must be off
 * before the report is made and on again before the syncs.
 */
import { bakery } from "../workspace/demo/bakery/bakery.ts";
import { inApp, sync } from "./running-app.ts";
import { expect, signIn, test } from "./workspace.ts";

test("a report that was filled in and done offline is sent once", async ({ page, openWorkspace }) => {
  const { slug: _, ...seed } = bakery();
  const workspace = openWorkspace(seed);
  await signIn(page, workspace, seed.people[0]!.name);

  workspace.isOff = true;
  const post = await inApp(page, async (app) => {
    const logger = app.createLogger("test");
    const callTheFitter = (await app.WF_getWorkflow(logger, 2)) as any;
    await app.Flow_createAndOpenReport(logger, 1, callTheFitter);
    const [report] = await app.main.flowReports().toArray();
    const answer = async (element: string, type: string, value: string) => {
      // Read anew for each answer, so that the base of the second one is made with the first
      // already in the list.
      const answers = await app.main.flowAnswers().toArray();
      const base = app.createAnswerBase(report!.id, { id: element }, null, answers);
      await app.main.flowAnswers().put({ ...base, type, value, uploadState: "pendingUpload" } as any);
    };
    // The text goes in before its section is marked as completed.
    await answer("fitter-said", "text-capture", "Tomorrow at nine");
    await answer("fitter", "section", "completed");
    // Stands in for a server that can't be reached. Finishing must still lead to the post, as the
    // address below shows.
    const offline = { addTask: () => Promise.reject(new Error("offline")) } as any;
    await app.Flow_reportDone(report!.id, offline);
    return report!.postId;
  });
  expect(new URL(page.url()).hash).toBe(`#/post/${post}`);
  await page.getByRole("button", { name: "New action" }).click();
  await expect(page.getByText("Please try again when you are online.")).toBeVisible();

  workspace.isOff = false;
  await sync(page);
  await sync(page);
  // Lists are compared with their length, so a second report or post after the two syncs would
  // fail here.
  expect(workspace.tables.reports.all()).toMatchObject([{ state: "completed", title: "Tomorrow at nine" }]);
  expect(workspace.tables.posts.all()).toMatchObject([{ id: post, reportActivities: 1 }]);
  expect(workspace.requestsOf("startReport")).toEqual([]);
  const waits = await inApp(page, ({ Sync_hasUnsyncedData }) => Sync_hasUnsyncedData());
  expect(waits).toBe(false);
});
