/*
 * Runs the visit form in a real browser with the device's databases open. The first test takes one
 * visit through a refused day, typed years, a failed save and a successful one, and each step
 * works on the form as the step before left it. The second checks that a reported visit cannot be
 * moved. The event is written again before each test, because a successful save changes the stored
 * row.
 */
import { beforeAll, beforeEach, expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { receiveLists } from "../../../test/received-lists.ts";
import { acme, ann, openDatabases, setSignIn } from "../../../test/signed-in-device.ts";
import { DS_getData } from "../../base/store/get-data.ts";
import { Util_dayText } from "../../base/util/dates.ts";
import { Util_day } from "../../base/util/time.ts";
import { IDB_calendarEventRead, IDB_calendarEventsWrite } from "../../storage/legacy-db/repositories.ts";
import { Plan_EventForm } from "./event-form.tsx";

/**
 * Carries the present time of day, which the end of the first test compares with the stored visit.
 */
const tomorrow = new Date(Date.now() + Util_day);
const event = {
  ...{ id: 5, onlineId: 5, location: 12, template: 30, campaign: 7, complete: false },
  ...{ startDate: tomorrow, endDate: tomorrow },
};
const workflow = { id: 30, name: "Check", type: "task" as const, activities: [] };

beforeAll(async () => {
  await openDatabases();
  setSignIn({ status: "complete" }, { accessToken: "token", customer: acme, user: ann });
});
beforeEach(() => IDB_calendarEventsWrite([event]));

/**
 * Returns the spy for afterSave, so that a test can tell whether the form has announced a save.
 */
async function open(reports: any[] = []) {
  // The campaign is over: the visit keeps it.
  const campaigns = [
    { id: 7, name: "Spring", startDate: "2000-01-01", endDate: "2001-01-01", focusLists: [] },
  ];
  receiveLists({ activities: [workflow], campaigns, calendarEvents: [event], reports });
  const afterSave = vi.fn();
  await render(<Plan_EventForm eventId={5} onCancel={() => {}} afterSave={afterSave} />);
  return afterSave;
}

const submit = page.getByRole("button", { name: "Submit" });

test("a planned visit moves to the day that somebody types, once the device has kept it", async () => {
  const afterSave = await open();
  await expect.element(page.getByLabelText("Campaign")).toHaveDisplayValue("Spring");
  await expect.element(page.getByLabelText("Workflow")).toBeDisabled();
  const day = page.getByLabelText("Date");
  // A day in the past can be entered, but it is refused on submit, and only then does the message
  // appear.
  await userEvent.fill(day, "2001-02-03");
  await submit.click();
  await expect.element(page.getByText("Please choose another date")).toBeVisible();

  // The keys are month, day and year. The short year 49 has to become 2049, while 2048 has to pass
  // through 20 without being taken for a finished 2020.
  for (const [keys, year] of [
    ["123149", 2049],
    ["12312048", 2048],
  ] as const) {
    day.element().focus();
    await userEvent.keyboard(keys);
    day.element().blur();
    await expect.element(day).toHaveValue(`${year}-12-31`);
  }

  const later = new Date(Number(tomorrow) + 10 * Util_day);
  await userEvent.fill(day, Util_dayText(later));
  // Only the next put fails, as it would on a full disk. The second submit reaches the real method
  // again.
  vi.spyOn(IDBObjectStore.prototype, "put").mockImplementationOnce(() => {
    throw new DOMException("no room", "QuotaExceededError");
  });
  await submit.click();
  await expect.poll(() => DS_getData().snackbarMessages).toEqual(["Saving failed. Please try again."]);
  // After the failure the chosen day is still in the form, so the same submit can simply be
  // repeated.
  await expect.element(day).toHaveValue(Util_dayText(later));
  expect(afterSave).not.toHaveBeenCalled();

  await submit.click();
  await expect.poll(() => afterSave.mock.calls.length).toBe(1);
  const stored = await IDB_calendarEventRead(5);
  expect(stored).toMatchObject({ template: 30, campaign: 7, onlineId: 5, meta: { updated: true } });
  const moved = new Date(stored!.startDate);
  // The day is the new one, and the time of day is still that of the original start.
  expect([Util_dayText(moved), moved.toTimeString()]).toEqual([Util_dayText(later), later.toTimeString()]);
});

test("a visit that is reported stays where it is", async () => {
  // The report is not uploaded yet; that it exists on the device is enough to lock the visit.
  await open([{ clientId: "r", event, uploaded: false }]);
  await expect.element(page.getByLabelText("Date")).toBeDisabled();
  await expect.element(submit).toBeDisabled();
});
