/*
 * Covers starting tasks from the to-do list of the marina demo, with touch, as Carla Mendes. The
 * tests tap through the page and then read the open reports from the device, or the state of the
 * Start button, to see whether work began and about which unit. Between steps they change the
 * surroundings: the free storage, the units on the server, or the result of a scan.
 */
import type { Page } from "@playwright/test";
import { marina } from "../workspace/demo/marina/marina.ts";
import { allowPhone } from "./phone.ts";
import { inApp, openPath, sync } from "./running-app.ts";
import { expect, signIn, test } from "./workspace.ts";

// Touch has to be switched on here, because tap fails in a context without it.
test.use({ env: { skipPrivacyPolicyPrompt: true, locationPreferenceOverride: "single" }, hasTouch: true });

/**
 * Reports 1 byte used and free + 1 granted, so exactly the given number is left. The property must
 * be configurable, or the second call in the same page would throw.
 */
const leaveRoom = (page: Page, bytes: number) =>
  page.evaluate((free) => {
    const queryUsageAndQuota = (answer: (used: number, granted: number) => void) => answer(1, free + 1);
    Object.defineProperty(navigator, "webkitTemporaryStorage", {
      configurable: true,
      value: { queryUsageAndQuota },
    });
  }, bytes);

const openReports = (page: Page) =>
  inApp(page, ({ main }) => main.flowReports().where({ status: "open" }).toArray());

test("scheduled work starts about its unit with one tap and Start, when the device has room for it", async ({
  page,
  openWorkspace,
}) => {
  await signIn(page, openWorkspace(marina()), "Carla Mendes");
  // Compared as a difference, so the test does not depend on how many reports the demo already has
  // open.
  const before = (await openReports(page)).length;
  await leaveRoom(page, 29_999_999);
  await page.getByRole("button", { name: "Half-yearly service of the fire pump" }).tap();
  const start = page.getByRole("button", { name: "Start task" });
  await start.tap();
  await expect(page.getByRole("heading", { name: "No Storage Space" })).toBeVisible();
  expect(await openReports(page)).toHaveLength(before);

  await page.keyboard.press("Escape");
  // One byte more than before, and the same tap now starts the work: 30,000,000 free bytes are
  // just enough.
  await leaveRoom(page, 30_000_000);
  await start.tap();
  await expect(page).toHaveURL(/#\/flow\/execute\//);
  const id = /execute\/([-\w]+)/.exec(page.url())![1];
  // The address names the report just begun, which tells it from others that are open.
  expect((await openReports(page)).find((report) => report.id === id)).toMatchObject({ subjectUnitId: 11 });
  await page.goBack(); // begun work is not begun again
  await expect(page.getByRole("heading", { name: "TO DO" })).toBeVisible();
});

test("work that is planned on a unit which comes later is about that one, and asks what suits it", async ({
  page,
  openWorkspace,
}) => {
  const seed = marina();
  const washDownPump = seed.units!.find(({ id }) => id === 13)!;
  // The pump is held back from the server at first, so the task starts before its unit is known to
  // the device.
  const workspace = openWorkspace({
    ...seed,
    features: [], // nobody else takes part in the report: what is shared is read anew with each sync
    units: seed.units!.filter((unit) => unit !== washDownPump),
  });
  await signIn(page, workspace, "Carla Mendes");
  await page.getByRole("button", { name: "The wash-down pump was noisy" }).tap();
  await page.getByRole("button", { name: "Start task" }).tap();
  const onlyForFirePumps = page.getByRole("group", { name: "Pressure at the far hydrant" });
  // As long as the unit is unknown, the question for fire pumps is still there. It may go only
  // once the unit has come and proves to be another kind.
  await expect(onlyForFirePumps).toBeAttached();
  workspace.tables.units.put(washDownPump);
  await sync(page);
  await expect(onlyForFirePumps).not.toBeAttached();
  await expect(page.getByRole("button", { name: "Wash-down pump" })).toBeVisible();
  // The report that was already begun has to take on the unit and its version, not just the page.
  const about = { subjectUnitId: 13, subjectUnitVersion: 1 };
  expect(await openReports(page)).toContainEqual(expect.objectContaining(about));
});

test("a scan that finds no unit leaves the work that needs one unstarted", async ({
  page,
  openWorkspace,
}) => {
  await allowPhone(page);
  // Expects deviceShell to be in the page already, or the assignment would throw. The scan itself
  // succeeds; it is the text that belongs to no unit.
  await page.addInitScript(() => {
    (globalThis as any).deviceShell.scanBarcode = async () => ({ text: "of another company" });
  });
  await signIn(page, openWorkspace(marina()), "Carla Mendes");
  await openPath(page, "/todo/adhoc/2/2?unit=11");
  const start = page.getByRole("button", { name: "Start", exact: true });
  // The unit from the address is enough for Start. This has to be seen first, or the disabled
  // button below would prove nothing about the scan.
  await expect(start).toHaveAttribute("aria-disabled", "false");
  await page.getByRole("button", { name: "or search by Barcode" }).tap();
  // The failed scan also drops the unit chosen before, so work cannot begin about unit 11 after
  // another code was scanned.
  await expect(start).toHaveAttribute("aria-disabled", "true");
});
