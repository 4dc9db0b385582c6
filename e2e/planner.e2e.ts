/*
 * A visit is planned through the pages and looked up in the server's table, after which a route
 * through two customers is requested. The device's position is fixed before the sign-in, so the
 * route does not depend on where the test runs.
 */
import { demoCustomers } from "../workspace/demo/customers.ts";
import { sync } from "./running-app.ts";
import { expect, signIn, test } from "./workspace.ts";

test("a visit is planned and reaches the server, and the day's route is found", async ({
  page,
  context,
  openWorkspace,
}) => {
  await context.grantPermissions(["geolocation"]);
  await context.setGeolocation({ latitude: 52.7, longitude: -2.75 });
  const { slug: _, ...seed } = demoCustomers().find(({ slug }) => slug === "millbrook")!;
  const workspace = openWorkspace(seed);
  // Counted before and after, as the demo data may already hold visits at this location.
  const planned = () => workspace.tables.calendarEvents.all().filter(({ location }) => location === 4);
  const before = planned().length;
  await signIn(page, workspace, "Grace Turner");

  await page.getByRole("button", { name: "Schedule visits" }).first().click();
  await page
    .getByRole("button", { name: /^Station Buffet/ })
    .first()
    .click();
  await page.getByRole("button", { name: "Add new visit" }).click();
  await page.getByLabel("Workflow").selectOption({ label: "Yearly service" });
  await page.getByRole("button", { name: "Submit" }).click();
  // Waits until the form has closed before syncing.
  await expect(page.getByLabel("Workflow")).toBeHidden();
  await sync(page);
  expect(planned()).toHaveLength(before + 1);

  await page.evaluate(() => {
    location.hash = "#/planner/route";
  });
  for (const name of ["Station Buffet", "The Corner Oven"])
    await page.getByRole("checkbox", { name }).check();
  await page.getByRole("button", { name: "Find my Route" }).click();
  const route = page.locator(".route-list li");
  await expect(route).toHaveCount(2);
  // The Corner Oven was ticked second but comes first, so the list does not merely repeat the
  // order of ticking.
  await expect(route.first()).toContainText("The Corner Oven");
});
