/*
 * Follows actions on a report through the running app: raised against a failing server, completed
 * offline, passed to a colleague with a workflow, and changed and deleted. Each test opens a
 * workspace from the same seed, signs people in on one or two devices, and compares what the pages
 * show with what the server was asked or has stored. Troubles are arranged just before the step
 * that should meet them, so the order of the lines is part of each test. Where a second device
 * looks on, the first has to have sent its work before.
 */
import { marina } from "../workspace/demo/marina/marina.ts";
import { carla, dockTeam } from "../workspace/demo/marina/people.ts";
import { crackedFender } from "../workspace/demo/marina/reports/faults.ts";
import { replaceFender } from "../workspace/demo/marina/work-ids.ts";
import { inApp, openPath, startAgain, sync } from "./running-app.ts";
import { expect, signIn, test } from "./workspace.ts";

test.use({ timezoneId: "Europe/Berlin" });
test.describe.configure({ timeout: 180_000 }); // several devices, restarts and uploads

/**
 * The seed is shared by all tests and leaves out the slug of the demo workspace.
 */
const { slug: _, ...seed } = marina();
const report = crackedFender.id;

test("an action is raised, and nothing that was entered is lost on the way", async ({
  page,
  openWorkspace,
}) => {
  const workspace = openWorkspace(seed);
  await signIn(page, workspace, "Ben Okafor");
  await openPath(page, `/report/${report}/action/new`);
  await page.getByRole("combobox").fill("Dock");
  await page.getByRole("button", { name: "Teams" }).click();
  await page.getByRole("option", { name: "Dock" }).click();
  const date = page.getByLabel("Due date");
  await date.focus();
  await date.pressSequentially("03052030"); // month first: the browser's own order
  const description = page.getByLabel("Add description");
  await description.fill("Oil the gate");

  // The first attempt is refused. The form has to stay open with the date and the description as
  // they were entered.
  workspace.answerNext("addSchedule", { status: 500, message: "Out of order" });
  const create = page.getByRole("button", { name: "Create" });
  await create.click();
  await expect(page.getByRole("alert")).toContainText("could not be saved");
  await expect(date).toHaveValue("2030-03-05");
  await expect(description).toHaveValue("Oil the gate");
  // In the second attempt the server takes the action but its answer does not arrive, so to the
  // app it looks like another failure.
  workspace.answerNext("addSchedule", { answer: "lost" });
  await create.click();
  // The second request has to be in before the third click; otherwise that click could meet an
  // attempt still on its way.
  await expect.poll(() => workspace.requestsOf("addSchedule").length).toBe(2);
  await create.click();
  await expect(create).toHaveCount(0);
  expect(workspace.requestsOf("addSchedule")).toHaveLength(2); // the server had taken it
  // The second request is the one to look at: it was sent after the refusal, so it shows that the
  // entries outlived it.
  const [, { body }] = workspace.requestsOf("addSchedule") as [unknown, { body: object }];
  // The due date is the end of the chosen day where the browser is. Berlin is one hour ahead of
  // UTC in early March, so 23:59:59.999 on the 5th becomes 22:59:59.999Z.
  expect(body).toMatchObject({
    ...{ users: [], teams: [dockTeam], description: "Oil the gate", origin: report },
    ...{ dueDate: "2030-03-05T22:59:59.999Z", timezone: "Europe/Berlin" },
  });
  expect(body).not.toHaveProperty("workflow");
});

test("an action is completed without a connection, and arrives once", async ({
  page,
  openDevice,
  openWorkspace,
}) => {
  const workspace = openWorkspace(seed);
  const bens = await openDevice();
  await signIn(page, workspace, "Carla Mendes");
  await signIn(bens, workspace, "Ben Okafor");
  // The creator opens the action and begins to edit it before it is completed elsewhere, which
  // leaves an outdated form on this device. Completing it is not offered here, as the action is
  // assigned to the colleague.
  await openPath(bens, `/report/${report}/action/${replaceFender}`);
  await expect(bens.getByRole("button", { name: "Options" })).toBeVisible();
  await expect(bens.getByRole("button", { name: "Complete Task" })).toHaveCount(0);
  await bens.getByRole("button", { name: "Options" }).click();
  await bens.getByRole("button", { name: "Edit Action" }).click();
  await bens.getByLabel("Add description").fill("Too late");

  // From here to the end of the entry the server is away, so opening the action, the refused empty
  // comment, the file and the saving all work from what the device holds.
  workspace.isOff = true;
  await openPath(page, `/action/${replaceFender}`);
  await page.getByRole("button", { name: "Complete Task" }).click();
  const done = page.getByRole("button", { name: "Done" });
  await done.click();
  await expect(page.getByRole("group", { name: "Comment" })).toContainText("Must provide an answer");
  await page.getByRole("textbox", { name: "Comment" }).fill("Fixed");
  // The wait has to begin before the click, or the file chooser could open unnoticed. It is
  // awaited only afterwards.
  const choosing = page.waitForEvent("filechooser");
  await page.getByRole("group", { name: "Additional Files" }).getByRole("button").click();
  const picture = Buffer.from("iVBORw0KGgo=", "base64");
  await (await choosing).setFiles({ name: "fender.png", mimeType: "image/png", buffer: picture });
  await expect(page.getByText("fender.png")).toBeVisible();
  await done.click();
  await expect(page.getByText("Saved. It will be sent when you are online.")).toBeVisible();
  await page.goBack(); // what is done cannot be done again
  await expect(page.getByRole("button", { name: "Completed Task" })).toBeVisible();
  await page.getByRole("button", { name: "Back" }).click();
  await expect(page.getByRole("tab", { name: "Done", selected: true })).toBeVisible();
  await expect(page.getByText("Replace the cracked fender")).toBeVisible();

  workspace.isOff = false;
  // The server will take the completion, but the app does not hear of it. After the restart the
  // app has to send again or find out, without a second completion coming into being.
  workspace.answerNext("confirmAction", { answer: "lost" });
  inApp(page, ({ Flow_sync }) => Flow_sync()).catch(() => {}); // the page goes before it ends
  // Restarting before the request has arrived would test an interrupted sending instead of a lost
  // answer.
  await expect.poll(() => workspace.requestsOf("confirmAction").length).toBe(1);
  await startAgain(page);
  await sync(page);
  // Counts on the server by the action that was completed: two entries would mean that the
  // repeated sync had been taken for new work.
  const completions = workspace.tables.reports.all().filter((one) => one.scheduledInstance === replaceFender);
  expect(completions).toHaveLength(1);
  expect(completions[0]!.answers![0]!.value).toMatchObject({ type: "string", value: "Fixed" });
  // Once the server has the completion, the device must keep neither the waiting report nor the
  // answer with the comment.
  const left = await inApp(page, async ({ main }) => [
    await main.flowActionReports().count(),
    await main
      .flowAnswers()
      .filter(({ value }) => value === "Fixed")
      .count(),
  ]);
  expect(left).toEqual([0, 0]);

  // Two minutes ahead is past that wait. The page's clock then stands still at this time, but its
  // timers go on running, so the upload can become due without a real pause.
  await page.clock.setFixedTime(Date.now() + 120_000); // a file that failed while offline waits a minute
  const files = () => workspace.tables.files.all().filter(({ fileName }) => fileName === "fender.png");
  // The list must match as a whole, so this also fails when the picture has arrived twice.
  await expect.poll(files).toMatchObject([{ status: "complete" }]);
  // Now the outdated edit is sent. The page has to show the completion instead, drop the text that
  // came too late and offer no more options.
  await bens.getByRole("button", { name: "Edit", exact: true }).click();
  await expect(bens.getByText("Carla Mendes has completed this action and commented")).toBeVisible();
  await expect(bens.getByText("Fixed")).toBeVisible();
  await expect(bens.getByText("Too late")).toHaveCount(0);
  await expect(bens.getByRole("button", { name: "Options" })).toHaveCount(0);
  await bens.getByRole("tab", { name: "Attachments" }).click();
  await expect(bens.getByText("fender.png")).toBeVisible();
});

test("an action goes to a colleague, who completes it with a report, and its creator sees that", async ({
  page,
  openDevice,
  openWorkspace,
}) => {
  const workspace = openWorkspace(seed);
  const carlas = await openDevice();
  await signIn(page, workspace, "Ben Okafor");
  await signIn(carlas, workspace, "Carla Mendes");
  await openPath(page, `/report/${report}/action/new`);
  await page.getByRole("combobox").fill("Carla");
  await page.getByRole("option", { name: "Carla Mendes" }).click();
  await page.getByLabel("Add description").fill("Mend the gate");
  await page.getByRole("switch", { name: "Ask to complete workflow" }).click();
  await page.getByRole("button", { name: "Add workflow" }).click();
  await page.getByRole("textbox", { name: "Search" }).fill("repair");
  await page
    .getByRole("listitem")
    .getByRole("button", { name: /^Repair/ })
    .click();
  await page.getByRole("button", { name: "Create" }).click();
  // The colleague's sync below can only bring the action if the server has been asked to store it,
  // so this request is awaited first.
  await expect.poll(() => workspace.requestsOf("addSchedule").length).toBe(1);

  await sync(carlas);
  await openPath(carlas, "/todo");
  await carlas.getByText("Mend the gate").click();
  await carlas.getByRole("button", { name: "Complete Task" }).click();
  await carlas.getByRole("textbox", { name: "What did you do?" }).fill("New hinges");
  await carlas.goBack(); // what is only begun is not completed
  await expect(carlas.getByRole("heading", { name: "TO DO" })).toBeVisible();
  await carlas.getByRole("tab", { name: "Done" }).click();
  // The action got its id when it was created, so the test finds it on the server by its
  // description.
  const raised = workspace.tables.scheduledInstances
    .all()
    .find((one) => one.description === "Mend the gate")!;
  // Reaches the same action by way of the report this time. Since its workflow has already been
  // begun, completing it leads to the list with the task to resume, not to a second beginning.
  await openPath(carlas, `/report/${report}/action/${raised.id}`);
  await carlas.getByRole("button", { name: "Complete Task" }).click();
  await expect(carlas.getByRole("tab", { name: /^To do/i, selected: true })).toBeVisible();
  await carlas.getByRole("button", { name: "Repair" }).click();
  await carlas.getByRole("button", { name: "Resume task" }).click();
  await carlas
    .getByRole("group", { name: "Does it work again?" })
    .getByRole("button", { name: "Yes" })
    .click();
  await carlas.getByRole("button", { name: "Done" }).click();
  // The address with the report and the action appears only after the task is done; reading it
  // earlier would give the page of the workflow.
  await carlas.waitForURL(/#\/report\/\d+\/action\//);
  // Sends the completion before the creator's device opens the page, which would otherwise still
  // show the action as open.
  await sync(carlas);

  // The app keeps its route in the hash, so this part alone opens the same page on another device.
  const actionPage = new URL(carlas.url()).hash;
  await openPath(page, actionPage);
  await expect(page.getByText("Carla Mendes has completed this action")).toBeVisible();
  await expect(page.getByRole("button", { name: "Options" })).toHaveCount(0);
  await sync(page);
  const { id: post } = workspace.tables.posts.all().find((one) => one.report === report)!;
  await openPath(page, `/post/${post}`);
  await expect(page.getByText("Carla Mendes completed an action")).toBeVisible();
  // After a restart nothing is left in the memory of the page, so the completion has to come from
  // what was stored.
  await startAgain(carlas);
  await openPath(carlas, actionPage);
  await expect(carlas.getByText("You have completed this action")).toBeVisible();
  await expect(carlas.getByRole("button", { name: "Completed Task" })).toBeDisabled();
});

test("whoever raised an action can change it, and take it back", async ({
  page,
  openDevice,
  openWorkspace,
}) => {
  const workspace = openWorkspace(seed);
  // A function, because the record changes during the test and each check needs its present state.
  const action = () => workspace.tables.scheduledInstances.get(replaceFender);
  await signIn(page, workspace, "Ben Okafor");
  await openPath(page, `/report/${report}/action/${replaceFender}`);
  const choose = async (option: string) => {
    await page.getByRole("button", { name: "Options" }).click();
    await page.getByRole("button", { name: option }).click();
  };
  await choose("Edit Action");
  await expect(page.getByRole("switch")).toHaveCount(0); // the workflow stays
  await page.getByLabel("Add description").fill("Paint the fender");
  await page.getByRole("button", { name: "Edit", exact: true }).click();
  await expect(page.getByText("Paint the fender")).toBeVisible();
  // Changing the description must leave the assignee as it was.
  expect(action()).toMatchObject({ description: "Paint the fender", users: [carla] });

  // The colleague has the action open, with a comment entered, before it is deleted. The last
  // lines come back to this page.
  const carlas = await openDevice();
  await signIn(carlas, workspace, "Carla Mendes");
  await openPath(carlas, `/action/${replaceFender}`);
  await carlas.getByRole("button", { name: "Complete Task" }).click();
  await carlas.getByRole("textbox", { name: "Comment" }).fill("Painted");

  // The question whether to delete is opened while the server still answers; only the confirmation
  // meets the outage. It has to stay open after the failure, so that the same button works once
  // the server is back.
  await choose("Delete Action");
  workspace.isOff = true;
  const yes = page.getByRole("button", { name: "Yes, delete" });
  await yes.click();
  await expect(page.getByText("This could not be deleted. Please try again.")).toBeVisible();
  workspace.isOff = false;
  await yes.click();
  await expect(page.getByRole("heading", { name: "TO DO" })).toBeVisible();
  // A deleted action stays in the table with a mark, so the test looks at the mark and does not
  // expect the record to be gone.
  expect(action()?.isDeleted).toBe(true);
  // This device finishes an action that has been deleted meanwhile. The person still has to arrive
  // at the list of what is done, and not get stuck on the form.
  await carlas.getByRole("button", { name: "Done" }).click();
  await expect(carlas.getByRole("tab", { name: "Done", selected: true })).toBeVisible();
});
