/*
 * Tests the Start button from the tap to the open visit, with the local database and the history
 * of the app. open() writes the events to the database and hands them to the state together with
 * the other lists, because the button decides from the state while planned() checks what is
 * stored. The number of campaigns steers the path: one leaves a single thing to do and starts at
 * once, two bring up the dialog. What a test may leave behind is cleared before the next.
 */
import { beforeAll, beforeEach, expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { receiveLists } from "../../../../test/received-lists.ts";
import { acme, ann, openDatabases, setSignIn } from "../../../../test/signed-in-device.ts";
import { UI_closeDialog, UI_DialogHost, UI_openDialog } from "../../../app-core/ui/dialog.tsx";
import { QuietClientLogger } from "../../../base/log/logger.ts";
import { DS_getData } from "../../../base/store/get-data.ts";
import { LocationStore } from "../../../domain/locations/location-store.ts";
import { Acti_cancelCurrentActivity, Acti_initialise } from "../../../domain/visits/visit.ts";
import { ActivityStore, hasOpenVisit } from "../../../domain/visits/visit-store.ts";
import { hashHistory } from "../../../router/history.ts";
import {
  IDB_calendarEventsDelete,
  IDB_calendarEventsReadAll,
  IDB_calendarEventsWrite,
  IDB_workflowsWrite,
} from "../../../storage/legacy-db/repositories.ts";
import type { CalendarEvent } from "../../../storage/rows/calendar-event.ts";
import { Loca_startOrConfirm } from "./start-visit.tsx";
import { Loca_StartWorkflowButton } from "./start-workflow-button.tsx";

const place = (id: number, name: string): any => ({ id, locationId: id, name });
const [shop, kiosk] = [place(12, "Shop"), place(13, "Kiosk")];
/**
 * Only 30 can become a visit: 31 has a flow in place of activities, and 32 is deleted.
 */
const workflows = [
  { id: 30, name: "Check", type: "task" as const, activities: [] },
  { id: 31, name: "Order", type: "task" as const, flow: { id: "f", type: "section" } as any },
  { id: 32, name: "Old check", type: "task" as const, activities: [], isDeleted: true },
];
/**
 * Both places are on the one list that the campaigns serve, so each of them has something to
 * start.
 */
const focusLists: any[] = [{ id: 1, locations: [shop, kiosk].map(({ id }) => ({ id, reports: [] })) }];
/**
 * The range is wide because the code under test compares it with the real clock.
 */
const always = { startDate: "2000-01-01", endDate: "2100-01-01", focusLists: [1] };
const campaigns = [7, 8].map((id) => ({ id, name: `Campaign ${id}`, ...always }));

beforeAll(async () => {
  await openDatabases();
  // Without the planner privilege the dialog would leave out today's planned visits.
  const user = { ...ann, privs: { app: ["planner"] } } as any;
  setSignIn({ status: "complete" }, { accessToken: "token", customer: acme, user });
  await IDB_workflowsWrite(new QuietClientLogger(), workflows);
  await Acti_initialise(undefined);
});

beforeEach(async () => {
  // An open visit outlives the test that started it, and would turn the next start into a return
  // or a question.
  await Acti_cancelCurrentActivity();
  await IDB_calendarEventsDelete((await IDB_calendarEventsReadAll()).map(({ id }) => id));
  LocationStore.reset();
  // A start has to change this address, so a poll for the path of a visit cannot succeed on what
  // the previous test left.
  hashHistory.replace("/location/12/timeline");
});

/** Shows the button of a location as its page does: it goes when another page opens. */
async function open(location = shop, offered = campaigns.slice(0, 1), calendarEvents: CalendarEvent[] = []) {
  // Adds to what is stored and clears nothing, so a second open() within a test keeps the event
  // that the first one planned.
  await IDB_calendarEventsWrite(calendarEvents);
  receiveLists({ activities: workflows, focusLists, campaigns: offered, calendarEvents });
  return render(
    <>
      <Loca_StartWorkflowButton location={location} />
      <UI_DialogHost />
    </>,
  );
}

const start = () => page.getByRole("button", { name: "Start" }).click();
const stepsOf = (location: { id: number }) => `/activity/${location.id}/selectAction`;
/**
 * Reads the database and not the state, and reduces each event to location, workflow and campaign,
 * such as [12, 30, 7].
 */
const planned = async () =>
  (await IDB_calendarEventsReadAll()).map(({ location, template, campaign }) => [
    location,
    template,
    campaign,
  ]);

/**
 * The fields in own come last and win, so an event can be moved to another place or, through
 * startDate, to another day.
 */
const today = (id: string, template = 30, own: Partial<CalendarEvent> = {}): CalendarEvent => {
  const now = new Date();
  return { id, location: 12, template, campaign: 7, startDate: now, endDate: now, complete: false, ...own };
};

test("with one thing to do a visit starts at once; the next tap leads back to it, a tap elsewhere asks", async () => {
  const view = await open();
  await start();
  await expect.poll(hashHistory.current).toBe(stepsOf(shop));
  // Nobody was asked anything: the start itself stored the event for the only workflow and
  // campaign.
  expect(await planned()).toEqual([[12, 30, 7]]);

  // Leaving the page does not end the visit, so the next tap has to find it again.
  hashHistory.replace("/location/12/timeline");
  await start();
  await expect.poll(hashHistory.current).toMatch(/selectAction/);
  // Otherwise the next open() would put a second Start button on the page, and the locator needs a
  // single match.
  await view.unmount();

  await open(kiosk);
  // The checks at the top run before each answer. In the second round they show that No changed
  // nothing: one event is stored, and the visit at the shop is still open.
  for (const answer of ["No", "Lose current report"]) {
    expect(await planned()).toHaveLength(1);
    expect(ActivityStore.get().selectedStore).toMatchObject({ name: "Shop" });
    await start();
    await expect.element(page.getByText(/open report for another location, "Shop"/)).toBeVisible();
    await page.getByRole("button", { name: answer }).click();
  }
  await expect.poll(hashHistory.current).toBe(stepsOf(kiosk));
  // Giving up the shop's report does not remove its event; the other one is the kiosk's.
  expect(await planned()).toHaveLength(2);
});

test("who does not lose the open visit after all can still start the one they came for", async () => {
  const view = await open();
  await start();
  await expect.poll(hashHistory.current).toBe(stepsOf(shop));
  await view.unmount();

  // A day back, so the event is not among today's. It can start only because reportEvent names it,
  // which findVisit looks at first.
  const startDate = new Date(Date.now() - 24 * 3600 * 1000);
  await open(kiosk, campaigns.slice(0, 1), [today("old", 30, { location: 13, startDate })]);
  LocationStore.change({ reportEvent: "old" });
  // No has to leave reportEvent in place. If it were lost, the second round would find the kiosk's
  // single campaign instead and plan a new event, which would make three.
  for (const answer of ["No", "Lose current report"]) {
    await start();
    await page.getByRole("button", { name: answer }).click();
  }
  await expect.poll(hashHistory.current).toBe(stepsOf(kiosk));
  expect(await planned()).toHaveLength(2); // the shop's and "old"
});

test("whoever writes elsewhere by then is not asked whether the open visit may be lost", async () => {
  await open();
  await start();
  await expect.poll(hashHistory.current).toBe(stepsOf(shop));
  UI_openDialog({ key: "comment" }, <textarea />);
  // Takes the place of the function that startAtLocation gets from fromHere(): it goes nowhere and
  // answers false, as for a person who is on another page by now.
  const hasLeft = () => false;
  const isStarted = await Loca_startOrConfirm(new QuietClientLogger(), kiosk, async () => "new", hasLeft);
  expect(isStarted).toBe(false);
  // The dialog with the text field is still the open one, so the question has not replaced it and
  // lost what was being written.
  expect(DS_getData().dialog.props.key).toBe("comment");
  UI_closeDialog();
});

test("with two campaigns the person describes the visit, and has to say what it is about", async () => {
  // Campaign 7 names just the two workflows that cannot become visits, so neither of them may turn
  // up in the form.
  await open(shop, [{ ...campaigns[0]!, activityTemplates: [31, 32] } as any, campaigns[1]!]);
  await start();
  const workflow = page.getByLabelText("Workflow");
  await expect.element(workflow).toBeVisible();
  // This heading separates the planned visits from the form, and there are none today.
  expect(page.getByText("Or create a new one").elements()).toEqual([]);
  expect(page.getByText(/Order|Old check/).elements()).toEqual([]); // no visits
  await page.getByRole("button", { name: "Submit" }).click();
  await expect.element(page.getByText("Please select a workflow")).toBeVisible();
  // The refused form must not have stored an event.
  expect(await planned()).toEqual([]);

  // No workflow is picked by hand: with Campaign 8 the form goes through, and the stored event has
  // workflow 30.
  await userEvent.selectOptions(page.getByLabelText("Campaign"), "Campaign 8");
  await page.getByRole("button", { name: "Submit" }).click();
  await expect.poll(hashHistory.current).toBe(stepsOf(shop));
  expect(await planned()).toEqual([[12, 30, 8]]);
});

test("a visit that was described, and then not started, is not planned", async () => {
  // A visit has to be open at the shop first, or the start at the kiosk would not raise the
  // question.
  const view = await open();
  await start();
  await expect.poll(hashHistory.current).toBe(stepsOf(shop));
  await view.unmount();

  await open(kiosk, campaigns);
  await start();
  await userEvent.selectOptions(page.getByLabelText("Workflow"), "Check");
  await page.getByRole("button", { name: "Submit" }).click();
  await page.getByRole("button", { name: "No" }).click();
  // After No the start is refused and the kiosk's event, stored a moment before, is deleted. That
  // happens after the click returns, hence the poll; the shop's event remains.
  await expect.poll(planned).toEqual([[12, 30, 7]]);
});

test("today's planned visits are offered, but for those that are done or cannot be done", async () => {
  const yesterday = new Date(Date.now() - 24 * 3600 * 1000);
  // Each event after the first fails on one point: it is complete, its workflow has a flow, its
  // workflow is unknown, it is at another location, or it is from an earlier day.
  const view = await open(shop, campaigns, [
    today("mine"),
    today("done", 30, { complete: true }),
    today("flow", 31),
    today("unknown", 99),
    today("elsewhere", 30, { location: 13 }),
    today("old", 30, { startDate: yesterday }),
  ]);
  LocationStore.change({ reportEvent: "elsewhere" }); // the person came to the kiosk for this one, and went on
  await start();
  await expect.element(page.getByRole("button", { name: "Today - Check" })).toBeVisible();
  expect(page.getByRole("button", { name: /^Today/ }).elements()).toHaveLength(1);

  await view.unmount();
  // The flag lives in the store and not in the component, so the button has to clear it when it
  // goes.
  expect(LocationStore.get().dialogOpen).toBe(false);
  await open(shop, campaigns, [today("mine"), today("old", 30, { startDate: yesterday })]);
  // As the event the person came from, yesterday's takes precedence over the one for today, and no
  // dialog comes up.
  LocationStore.change({ reportEvent: "old" });
  await start();
  await expect.poll(hashHistory.current).toBe(stepsOf(shop));
  expect(hasOpenVisit()).toBe(true);
});

test("a visit without a campaign asks for one, only at its location, and then starts", async () => {
  // The event has no campaign, so it cannot start until one is chosen. The meta is there to show
  // that saving the campaign keeps it.
  const event = today("open", 30, { campaign: undefined, meta: { new: true } });
  const view = await open(shop, campaigns, [event]);
  await start();
  await page.getByRole("button", { name: "Today - Check" }).click();
  await expect.element(page.getByText("Please select an campaign")).toBeVisible();

  // The button stays mounted and only gets another location; the dialog for the shop must not
  // remain on the kiosk's page.
  await view.rerender(<Loca_StartWorkflowButton location={kiosk} />);
  expect(page.getByText("Please select an campaign").elements()).toEqual([]);
  await view.unmount();

  await open(shop, campaigns, [event]);
  // Named as the origin, the event is taken directly, so the question about the campaign comes
  // without a choice among today's visits.
  LocationStore.change({ reportEvent: "open" });
  await start();
  await expect.element(page.getByRole("button", { name: "Submit" })).toBeDisabled();
  // Without exact, labels that merely contain the word would match as well.
  await userEvent.selectOptions(page.getByLabelText("Campaign", { exact: true }), "Campaign 8");
  await page.getByRole("button", { name: "Submit" }).click();
  await expect.poll(hashHistory.current).toBe(stepsOf(shop));
  expect(await IDB_calendarEventsReadAll()).toMatchObject([{ campaign: 8, meta: { new: true } }]);
});

test("a double tap on the campaign of a visit starts it once", async () => {
  const event = today("open", 30, { campaign: undefined, meta: { new: true } });
  await open(shop, campaigns, [event]);
  LocationStore.change({ reportEvent: "open" });
  await start();
  await userEvent.selectOptions(page.getByLabelText("Campaign", { exact: true }), "Campaign 8");
  // The element itself is needed, because click() of a locator is asynchronous. Two calls in one
  // loop reach the button before the first run can finish.
  const submit = page.getByRole("button", { name: "Submit" }).element() as HTMLElement;
  const onSaved = vi.fn();
  // A second start would save the open report again and show up as a second call.
  addEventListener("E2E_OpenReportSaved", onSaved);
  for (const _ of [1, 2]) submit.click();
  await expect.poll(hashHistory.current).toBe(stepsOf(shop));
  await Acti_cancelCurrentActivity(); // by the end of this a second start would be stored, too
  expect(onSaved).toHaveBeenCalledOnce();
  removeEventListener("E2E_OpenReportSaved", onSaved);
});
