/*
 * Checks in a real browser what the action page does when the device's data does not fit what is
 * on the screen. Each test writes rows to the local database, opens the page for the action "oil",
 * and mostly changes a row before tapping the button. The outcome is read from the address and
 * from the action reports that were begun. The databases and the sign-in are shared by all the
 * tests, so rows have to be cleared between them.
 */
import { beforeAll, beforeEach, expect, onTestFinished, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { acme, ann, openDatabases, setSignIn } from "../../../test/signed-in-device.ts";
import { Rout_consumeBackAction } from "../../router/back-action.ts";
import { hashHistory } from "../../router/history.ts";
import { Shared_registerElements } from "../../shared/register.ts";
import {
  doneReports,
  flowActionReports,
  flowReports,
  scheduledInstances,
} from "../../storage/main-db/main-db.ts";
import { Actn_ActionPage } from "./action-page.tsx";

beforeAll(async () => {
  Shared_registerElements();
  vi.spyOn(console, "error").mockImplementation(() => {});
  await openDatabases();
  setSignIn({ status: "complete" }, { customer: acme, user: ann });
});
// Empties only two of the tables. A test that leaves rows in flowReports or flowActionReports has
// to clear them itself, or the counts of 0 further down would fail.
beforeEach(async () => {
  hashHistory.replace("/action/oil");
  await Promise.all([doneReports().clear(), scheduledInstances().clear()]);
});

const show = () => render(<Actn_ActionPage params={{ scheduledInstanceId: "oil" }} />);

// The report's origin, 57, becomes the first number of the expected address, and the action's id
// the last part.
test("an action that the device has forgotten since it was done is seen from its report", async () => {
  await doneReports().put({ clientId: "a", scheduledInstance: "oil", origin: 57, author: ann.id } as any);
  await show();
  await expect.poll(() => hashHistory.current()).toBe("/report/57/action/oil");
  // The position is taken after the page has led on. If going back pushed an entry instead of
  // replacing one, the number would differ at the end.
  const { position } = history.state;
  Rout_consumeBackAction(() => {});
  expect(hashHistory.current()).toBe("/todo");
  expect(history.state.position).toBe(position); // the device's Back does not return to the action
});

/**
 * Assigned to the signed-in person alone, with no team, and created by user 2. A workflow of -1
 * stands for none, so the page offers the plain task button.
 */
const work = { id: "oil", workflow: -1, oncePer: "onlyOnce", teams: [], users: [ann.id], createdBy: 2 };
const oilTheGate = () =>
  scheduledInstances().put({ ...work, startDate: 0, dueDate: 0, description: "Oil the gate" } as any);

// The row changes after the button is visible, so the new text can reach the report only if it is
// taken from the database again, not from what was loaded at first.
test("an action whose text was changed while it was on the screen asks for what it says now", async () => {
  await oilTheGate();
  await show();
  const complete = page.getByRole("button", { name: "Complete Task" });
  await expect.element(complete).toBeVisible();
  await scheduledInstances().update("oil", { description: "Paint the gate" });
  await complete.click();
  await expect
    .poll(() => flowActionReports().toArray())
    .toMatchObject([{ scheduledInstance: { description: "Paint the gate" } }]);
  await flowActionReports().clear();
});

test("an action that was taken back while it was on the screen leads to the to-do", async () => {
  await oilTheGate();
  await show();
  const complete = page.getByRole("button", { name: "Complete Task" });
  await expect.element(complete).toBeVisible();
  await scheduledInstances().update("oil", { isDeleted: true });
  await complete.click();
  await expect.poll(() => hashHistory.current()).toBe("/todo");
  expect(await flowActionReports().count()).toBe(0);
});

// Here the open report exists before the page does, so the page leads away without any tap.
test("an action whose report is begun leads to the to-do, where that can be gone on with", async () => {
  await oilTheGate();
  await flowReports().put({ id: "begun", status: "open", scheduledInstance: { id: "oil" } } as any);
  // Registered before the checks, so the row goes even if one of them fails.
  onTestFinished(() => flowReports().clear());
  await show();
  await expect.poll(() => hashHistory.current()).toBe("/todo");
});

// In both cases the tap must begin nothing and stay at the same address, but show the action as it
// now is: as completed, or with its new text.
test.each<[string, change: () => Promise<unknown>, shown: string]>([
  [
    "done by a colleague",
    () => doneReports().put({ clientId: "a", scheduledInstance: "oil", author: 2, endDate: 0 } as any),
    "Completed Task",
  ],
  [
    "given a workflow that is not here yet",
    () => scheduledInstances().update("oil", { workflow: 9, description: "Paint the gate" }),
    "Paint the gate",
  ],
])("an action that was %s while it was on the screen is not begun", async (_, change, shown) => {
  await oilTheGate();
  await show();
  const complete = page.getByRole("button", { name: "Complete Task" });
  await expect.element(complete).toBeVisible();
  // Comes between seeing the button and tapping it; any earlier, and the page would have loaded
  // the changed state from the start.
  await change();
  await complete.click();
  await expect.element(page.getByText(shown)).toBeVisible();
  expect(await flowActionReports().count()).toBe(0);
  expect(hashHistory.current()).toBe("/action/oil");
});
