import type { Page } from "@playwright/test";
import { marina } from "../workspace/demo/marina/marina.ts";
import { inApp, openPath, sync, waitForStart } from "./running-app.ts";
import { expect, signIn, test } from "./workspace.ts";

test.use({ viewport: { width: 375, height: 700 }, actionTimeout: 20_000 });

const tap = (page: Page, name: string) => page.getByRole("button", { name, exact: true }).click();

const storedVisit = (page: Page) =>
  inApp(page, async ({ main }) => JSON.stringify(await main.openReports().toArray()));

async function reload(page: Page) {
  await page.reload();
  await waitForStart(page);
}

test("somebody does every step of a visit offline, and the office reads it", async ({
  page,
  openWorkspace,
}) => {
  test.slow(); // it opens some thirty pages
  const workspace = openWorkspace(marina());
  await signIn(page, workspace, "Ben Okafor");
  workspace.isOff = true;
  await tap(page, "Start a workflow");
  await page.getByRole("button", { name: "Storm round" }).click();
  await page.getByRole("switch", { name: "Hoist the storm flag" }).click();

  await tap(page, "Is it safe on the pontoons? Start Process");
  await tap(page, "No");
  await page.getByRole("textbox", { name: "Who comes along?" }).waitFor();
  await reload(page);
  await tap(page, "Is it safe on the pontoons? Start Process");
  await page.getByRole("textbox", { name: "Who comes along?" }).fill("Cleo");
  await tap(page, "Submit Note");

  await tap(page, "Check lines and fenders Get started");
  for (const pontoon of ["Pontoon A", "Pontoon B", "Pontoon C"]) await tap(page, pontoon);
  await tap(page, "Start");
  await tap(page, "Yes");
  await reload(page);
  await tap(page, "Check lines and fenders Get started");
  await expect(page.getByRole("heading", { name: "Finished (3)" })).toBeVisible();
  await tap(page, "Confirm");

  await tap(page, "Which pontoons are lit? Get started");
  await page.getByRole("button", { name: "Pontoon B" }).click();
  await expect(page.getByRole("button", { name: "Pontoon B" })).toContainText("Dark");
  await reload(page);
  await tap(page, "Which pontoons are lit? Get started");
  await expect(page.getByRole("button", { name: "Pontoon B" })).toContainText("Dark");
  await tap(page, "Confirm");

  await tap(page, "Count the boats Get started");
  for (const [index, pontoon] of ["Pontoon A", "Pontoon B", "Pontoon C"].entries()) {
    await tap(page, pontoon);
    await page.getByLabel("Boats").fill(String(index + 1));
    await tap(page, "Confirm");
    await expect(page.getByRole("row", { name: new RegExp(pontoon) })).toContainText(String(index + 1));
  }
  await reload(page);
  await tap(page, "Count the boats Get started");
  await tap(page, "Confirm");

  await tap(page, "Forecast Fill form");
  await page.getByLabel("Gusts tonight (knots)").fill("45");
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
  await page.getByRole("textbox", { name: "Name and telephone" }).blur();
  await reload(page);
  await expect(page.getByRole("textbox", { name: "Name and telephone" })).toHaveValue("Dana");
  await tap(page, "Done");

  await tap(page, "Send the report Finish");
  await expect(page).toHaveURL(/#\/post\//);
  workspace.isOff = false;
  await sync(page);
  await sync(page);
  const [report, ...more] = workspace.tables.reports.all().filter(({ workflow }) => workflow === 9);
  expect(more).toEqual([]);
  await openPath(page, `/report/view/${report!.id}`);
  for (const answer of ["Cleo", "45", "Look at the lines again", "Dana"]) {
    await expect(page.getByText(answer)).toBeVisible();
  }
});
