/*
 * Walks through a whole visit by tapping, as a person on a phone would, while the server is off,
 * and then checks the report that the office gets. The app is reloaded again and again between or
 * within steps, so answers have to come back from storage and not from the page's memory. Before
 * such a reload the test waits until the answer shows as counted or stored. At the end it goes
 * online, syncs, and compares the sent report, the photos and the page that shows it.
 */
import type { Page } from "@playwright/test";
import { marina } from "../workspace/demo/marina/marina.ts";
import { inApp, openPath, storedText, sync, waitForStart } from "./running-app.ts";
import { expect, signIn, test } from "./workspace.ts";

test.use({ viewport: { width: 375, height: 700 }, actionTimeout: 20_000, permissions: ["camera"] });

/**
 * Matches the whole name of a button. For a step, that is its title together with its action, as
 * in "Forecast Fill form".
 */
const tap = (page: Page, name: string) => page.getByRole("button", { name, exact: true }).click();

const storedVisit = (page: Page) =>
  inApp(page, async ({ main }) => JSON.stringify(await main.openReports().toArray()));

/** What a step has saved. Its page shows an answer a moment before that. */
const storedResult = (page: Page, step: number) =>
  inApp(page, async ({ legacy }, id) => JSON.stringify(await legacy.IDB_taskReportRead(id!)), step);

async function reload(page: Page) {
  await page.reload();
  await waitForStart(page);
}

/** The app ends after a photo, a note and an answer. */
async function checkPontoons(page: Page) {
  const open = () => tap(page, "Check lines and fenders Get started");
  // Waits for the picture to show before going on, since the next tap confirms or submits it.
  const takePhoto = async () => {
    await tap(page, "Take photo");
    await page.getByRole("img", { name: "Image" }).waitFor();
  };
  await open();
  await tap(page, "Pontoon A");
  await tap(page, "Take Picture");
  await takePhoto();
  await tap(page, "Confirm");
  // The count goes up once the pontoon is done, so the reload comes after its result and not in
  // between.
  await page.getByText("Finished (1)").waitFor();
  await reload(page);

  await open();
  await tap(page, "Pontoon B");
  await tap(page, "Add notes");
  await page.getByRole("textbox", { name: "Add notes" }).fill("The left line is short");
  await tap(page, "Confirm");
  await page.getByText("Finished (2)").waitFor();
  await reload(page);

  await open();
  await tap(page, "Pontoon C");
  await tap(page, "Start");
  await tap(page, "No");
  // The answer "No" leads to a second question. The reload has to wait until that is stored, or
  // the process would begin from the first question again.
  await expect.poll(() => storedResult(page, 3)).toContain('"question":2');
  await reload(page);
  await open();
  await tap(page, "Pontoon C");
  await tap(page, "Start");
  // The process goes on where it stopped: the second question shows at once, and "No" isn't tapped
  // again.
  await page.getByText("Torn fender").click();
  await tap(page, "Submit");
  await takePhoto();
  await tap(page, "Submit Photos");
  await page.getByText("Finished (3)").waitFor();
  await tap(page, "Confirm");
}

test("somebody does every step of a visit offline, and the office reads it", async ({
  page,
  openWorkspace,
}) => {
  test.slow(); // it opens some thirty pages
  const workspace = openWorkspace(marina());
  await signIn(page, workspace, "Ben Okafor");
  // The server stays off from here until the visit is finished, so each step works from what the
  // device holds.
  workspace.isOff = true;
  await tap(page, "Start a workflow");
  await page.getByRole("button", { name: "Storm round" }).click();
  await page.getByRole("switch", { name: "Hoist the storm flag" }).click();

  await tap(page, "Is it safe on the pontoons? Start Process");
  await tap(page, "No");
  await page.getByRole("textbox", { name: "Who comes along?" }).waitFor();
  await reload(page);
  // Opening the step again leads straight to the note, as the earlier "No" has been kept.
  await tap(page, "Is it safe on the pontoons? Start Process");
  await page.getByRole("textbox", { name: "Who comes along?" }).fill("Cleo");
  await tap(page, "Submit Note");

  await checkPontoons(page);

  await tap(page, "Which pontoons are lit? Get started");
  await page.getByRole("button", { name: "Pontoon B" }).click();
  await expect(page.getByRole("button", { name: "Pontoon B" })).toContainText("Dark");
  await expect.poll(() => storedResult(page, 4)).toContain("Dark");
  await reload(page);
  await tap(page, "Which pontoons are lit? Get started");
  await expect(page.getByRole("button", { name: "Pontoon B" })).toContainText("Dark");
  await tap(page, "Confirm");

  await tap(page, "Count the boats Get started");
  // Enters 1, 2 and 3 boats, and looks for each number in its own pontoon's row before going to
  // the next.
  for (const [index, pontoon] of ["Pontoon A", "Pontoon B", "Pontoon C"].entries()) {
    await tap(page, pontoon);
    await page.getByRole("spinbutton", { name: "Boats" }).fill(String(index + 1));
    await tap(page, "Confirm");
    await expect(page.getByRole("row", { name: new RegExp(pontoon) })).toContainText(String(index + 1));
  }
  await reload(page);
  await tap(page, "Count the boats Get started");
  await tap(page, "Confirm");

  await tap(page, "Forecast Fill form");
  await page.getByLabel("Gusts tonight (knots)").fill("45");
  // The form's answers are kept with the open report and not with a step's own result, so this
  // looks there.
  await expect.poll(() => storedVisit(page)).toContain('"data":"45"');
  await reload(page);
  await tap(page, "Forecast Fill form");
  await expect(page.getByLabel("Gusts tonight (knots)")).toHaveValue("45");
  await tap(page, "Confirm");

  await tap(page, "Note for the morning Add note");
  await page.getByRole("textbox", { name: "Add note" }).fill("Look at the lines again");
  await tap(page, "Confirm");

  await tap(page, "Hand over Get started");
  await page.getByRole("textbox", { name: "Name and telephone" }).fill("Dana");
  // Leaves the field before storage is checked, as the next reload must find the name there.
  await page.getByRole("textbox", { name: "Name and telephone" }).blur();
  await expect.poll(() => storedText(page)).toContain('"Dana"');
  await reload(page);
  // This reload comes back to the same step, so no tap is needed to open it.
  await expect(page.getByRole("textbox", { name: "Name and telephone" })).toHaveValue("Dana");
  await tap(page, "Done");

  await tap(page, "Send the report Finish");
  await expect(page).toHaveURL(/#\/post\//);
  workspace.isOff = false;
  await sync(page);
  await sync(page);
  // Exactly one report may exist for this workflow, even though the device has synced twice.
  const [report, ...more] = workspace.tables.reports.all().filter(({ workflow }) => workflow === 9);
  expect(more).toEqual([]);
  const photo = expect.stringMatching(/\.jpe?g$/);
  const note = "The left line is short";
  const { body } = workspace.requests.find(({ operation }) => operation === "v2.reports.add")!;
  const checked = body.reportedActionList.reportedActions.find(({ action }: any) => action === 3);
  // The three units match the pontoons in the order they were checked: a photo on 6, a note on 7,
  // and on 8 the chosen issue with its photo. Units 6 and 7 carry the same finding in two results,
  // unit 8 in one.
  expect(checked.reportResults).toMatchObject([
    { unit: 6, results: [{ issue: { images: [photo] } }, { issue: { images: [photo] } }] },
    { unit: 7, results: [{ issue: { note } }, { issue: { note } }] },
    { unit: 8, results: [{ issue: { id: 2, images: [photo] } }] },
  ]);
  const told = body.answers.filter(({ activityIds }: any) => activityIds?.activity === 3);
  // The answers keep the order in which they were given, and the tapped "No" is sent as false.
  expect(told.map(({ value }: any) => value.value)).toEqual([[photo], note, false, ["Torn fender"], [photo]]);
  // Photos are sent by themselves.
  const arrived = () => workspace.requests.filter(({ operation }) => operation === "file.put");
  // Two photos were taken, one at Pontoon A and one at Pontoon C.
  await expect.poll(() => arrived().length, { timeout: 30_000 }).toBe(2);
  await openPath(page, `/report/view/${report!.id}`);
  for (const answer of ["Cleo", note, "45", "Look at the lines again", "Dana"]) {
    await expect(page.getByText(answer, { exact: true })).toBeVisible();
  }
});
