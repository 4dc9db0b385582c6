/*
 * Drives the status menu in a browser with real rows in the local database, while the server's
 * answers and the waiting are promises that the tests settle by hand. The helper show renders the
 * menu and hands out the means to do so. Nothing moves on until a test says so, which lets it look
 * at the states in between.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { Shared_registerElements } from "../../shared/register.ts";
import { DB_open, reportStatus } from "../../storage/main-db/main-db.ts";
import type { StatusChangeError } from "./status/change-status.ts";
import { Rpts_StatusSelect } from "./status-select.tsx";

/**
 * The ids also give the expected order of the menu: Open is 1 and comes first, although Closed is
 * stored before it.
 */
const [open, closed, retired, elsewhere] = [1, 2, 3, 4];

Shared_registerElements();

beforeEach(async () => {
  DB_open();
  const row = { workflowId: 5, isActive: true, isDefault: false };
  // Retired tests the filter on isActive; Elsewhere belongs to workflow 6 and must not show up for
  // workflow 5.
  await reportStatus().bulkPut([
    { ...row, id: closed, name: "Closed" },
    { ...row, id: open, name: "Open" },
    { ...row, id: retired, name: "Retired", isActive: false },
    { ...row, id: elsewhere, name: "Elsewhere", workflowId: 6 },
  ]);
});

/** Shows the menu for a report of that status. `end` gives the server's answer to the last change. */
async function show(initialReportStatusId: number, onChange: (id: number) => unknown = () => {}) {
  const ends: ((error: StatusChangeError | null) => void)[] = [];
  // Each change stays pending until end is called, which settles the newest one and takes it off
  // the list. Calling end with no change pending would throw.
  const changeStatus = vi.fn(() => new Promise<StatusChangeError | null>((end) => ends.push(end)));
  const wakes: (() => void)[] = [];
  // Stands in for the real wait, so a test can see that a wait has begun and end it at will.
  const sleep = () => new Promise<void>((wake) => wakes.push(wake));
  const given = { initialReportStatusId, onChange, changeStatus, sleep };
  await render(<Rpts_StatusSelect reportWorkflowId={5} getReportOnlineId={() => 7} {...given} />);
  return { changeStatus, end: (error: StatusChangeError | null) => ends.pop()!(error), wakes };
}

const menu = page.getByRole("combobox");
const choose = async (name: string) => {
  await menu.click();
  await page.getByRole("option", { name }).click();
};
const names = () => [...document.querySelectorAll("[role=option]")].map((option) => option.textContent);

// Status 99 has no row, so the menu falls back to its prompt. A retired status is offered only
// while the report has it.
test.each([
  // the report's status, what the menu shows, what it offers
  [closed, "Closed", ["Open", "Closed"]],
  [retired, "Retired", ["Open", "Closed", "Retired"]],
  [99, "Please select an option", ["Open", "Closed"]],
])("a report with the status %i shows %s", async (status, shown, offered) => {
  const { changeStatus, end } = await show(status);
  await expect.element(menu).toHaveTextContent(shown);
  expect(names()).toEqual(offered);
  await choose("Open");
  expect(changeStatus).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ requestedStatusId: open }));
  end(null);
  await expect.element(menu).toHaveTextContent("Open");
  // Once the report is open, Retired is no longer its status and leaves the list.
  expect(names()).toEqual(["Open", "Closed"]);
});

// Three attempts: the first brings up the notice, the second is refused for the same reason and so
// has to wait, and the third is taken.
test("offline it says so, tries again, and closes once the status is taken", async () => {
  const attempts = vi.fn();
  addEventListener("E2E_ReportStatusChanged", attempts);
  const onChange = vi.fn();
  const { end, wakes, changeStatus } = await show(open, onChange);
  const offline = { type: "offline", requestedStatusId: closed } as const;
  const tryAgain = page.getByRole("button", { name: "Try again" });
  await choose("Closed");
  end(offline);
  await expect.element(page.getByText("No Internet")).toBeVisible();

  await tryAgain.click();
  await expect.element(page.getByText("Working on it")).toBeVisible();
  end(offline);
  // The same refusal a second time starts a wait. Until it ends the attempt still counts as
  // running, so the button to try again stays away.
  await expect.poll(() => wakes).toHaveLength(1);
  await expect.element(tryAgain).not.toBeInTheDocument();
  wakes[0]!();

  await tryAgain.click();
  end(null);
  await expect.element(page.getByText("No Internet")).not.toBeInTheDocument();
  await expect.element(menu).toHaveTextContent("Closed");
  expect(changeStatus).toHaveBeenCalledTimes(3);
  // Only the third attempt was taken, so onChange ran once, while the window event came after all
  // three.
  expect(onChange.mock.calls).toEqual([[closed]]);
  expect(attempts).toHaveBeenCalledTimes(3);
});

// This refusal carries no requestedStatusId, so there is nothing to try again with. The menu still
// says Open because a refusal leaves the status in the state untouched.
test("what another try cannot help only leads back, to the old status", async () => {
  const { end } = await show(open);
  await choose("Closed");
  end({ type: "report-deleted" });
  await expect.element(page.getByText("Report Deleted")).toBeVisible();
  await expect.element(page.getByRole("button", { name: "Try again" })).not.toBeInTheDocument();
  await page.getByRole("button", { name: "Go back" }).click();
  await expect.element(page.getByText("Report Deleted")).not.toBeInTheDocument();
  await expect.element(menu).toHaveTextContent("Open");
});

test("what fails after the server took the status is reported, and nobody is told that it failed", async () => {
  // Keeps the expected error out of the test output and counts it.
  const reported = vi.spyOn(console, "error").mockImplementation(() => {});
  const { end } = await show(open, () => Promise.reject(new Error("No space")));
  await choose("Closed");
  end(null);
  await expect.element(menu).toHaveTextContent("Closed");
  await expect.poll(() => reported.mock.calls).toHaveLength(1);
  // The server took the status, so a failing onChange must not bring up the notice.
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
});
