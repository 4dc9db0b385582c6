/*
 * Mounts the list of steps in a browser on top of the visit's store and database, works it by
 * taps, clicks and keys, and checks what was stored. Before a test the earlier list is removed, a
 * visit with four steps is started and the list is rendered for it. Some tests change a step
 * directly through the domain functions to reach a state that is hard to reach by hand. As storing
 * is asynchronous, results are polled from the open report, the address or the page.
 */
import { use } from "react";
import { beforeAll, beforeEach, expect, onTestFinished, test, vi } from "vitest";
import { cdp, page } from "vitest/browser";
import { cleanup, render } from "vitest-browser-react";
import { takesTaps } from "../../../../test/takes-taps.ts";
import { RootContext } from "../../../app-core/base-component.tsx";
import { usePageStore } from "../../../app-core/use-page-store.ts";
import { DS_getData } from "../../../base/store/get-data.ts";
import { testBus } from "../../../base/test-bus.ts";
import { Acti_changeActivities, Acti_changeStep, Acti_finishTask } from "../../../domain/visits/steps.ts";
import { openDeviceWithShop, shop, startVisit } from "../../../domain/visits/test-visit.ts";
import { ActivityStore, endShownVisit } from "../../../domain/visits/visit-store.ts";
import { IDB_processFlowsWrite } from "../../../storage/legacy-db/repositories.ts";
import { openReports } from "../../../storage/main-db/main-db.ts";
import { Rpts_openReportRead } from "../../../storage/main-db/open-report.ts";
import { Acti_SelectAction } from "./select-action.tsx";

function StepList() {
  // Ties the component to the store, so that the values read with `get()` below are fresh again
  // after a step has changed.
  usePageStore(ActivityStore);
  return (
    <RootContext value={{ ...use(RootContext), operations: { getBus: testBus } as any }}>
      <Acti_SelectAction
        header={null}
        workflow={ActivityStore.get().activity!}
        actionTypes={ActivityStore.get().actionTypes}
      />
    </RootContext>
  );
}

const [tick, form, questions, last] = [101, 102, 103, 104];
/**
 * The name matches as part of a longer one by default, so a chosen row whose text goes on, as in
 * `Step 104Finish`, is still found.
 */
const row = (id: number) => page.getByRole("button", { name: `Step ${id}` });
/**
 * Gives one pair `[completed, selected]` for each step, in the order in which `startVisit` got
 * them.
 */
const states = async () =>
  (await Rpts_openReportRead())!.workflow.activities.map(({ completed, selected }) => [completed, selected]);

beforeAll(openDeviceWithShop);
beforeEach(async () => {
  await cleanup();
  // The last step depends on the form, so it is locked until step 102 is completed.
  await startVisit([
    { id: tick },
    { id: form, type: "form" },
    { id: questions, type: "process-flow", options: { processFlow: 1 } },
    { id: last, type: "send", dependencies: [form] },
  ]);
  await render(<StepList />);
});

test("a tick finishes its own step, whatever is begun before it counts", async () => {
  await page.getByRole("switch", { name: `Step ${tick}` }).click();
  await row(form).click();
  // The click on the row has only chosen the form; this one starts it. The form therefore ends as
  // `[false, true]`, while the tick given before it keeps its `[true, false]`.
  await page.getByRole("button", { name: "Fill form" }).click();
  await expect.poll(() => location.hash).toBe("#/activity/12/formActivity");
  await expect.poll(states).toEqual([
    [true, false],
    [false, true],
    [false, false],
    [false, false],
  ]);
});

test("a tick that was cut off before its step was done is not there, and can be given again", async () => {
  // Leaves the step with `checked` set but not completed, the state between the two halves of a
  // tick. The switch has to show as off then, so that the next click gives the tick instead of
  // taking it away.
  await Acti_changeStep(tick, { checked: true });
  const toggle = page.getByRole("switch", { name: `Step ${tick}` });
  await expect.element(toggle).not.toBeChecked();
  await toggle.click();
  await expect.poll(states).toContainEqual([true, false]);
  expect((await Rpts_openReportRead())!.workflow.activities[0]!.checked).toBe(true);
});

test("a locked step cannot be chosen", async () => {
  // A missing button proves nothing while the list has yet to appear, so its text and its lock are
  // awaited first.
  await expect.element(page.getByText(`Step ${last}`)).toBeVisible();
  await expect.element(page.getByRole("img", { name: "Locked" })).toBeInTheDocument();
  await expect.element(row(last)).not.toBeInTheDocument();
  // Completes the step although the form it depends on is still open. The picture changes from
  // Locked to Done, yet the row must not turn into a button.
  await Acti_changeActivities(shop, { complete: [{ id: last, value: true }] });
  await expect.element(page.getByRole("img", { name: "Done" })).toBeInTheDocument();
  await expect.element(row(last)).not.toBeInTheDocument();
});

test("a step that cannot be chosen on a full device says so, unless its visit has been discarded since", async () => {
  const told = () =>
    DS_getData().snackbarMessages.filter((text) => text.startsWith("This could not be saved"));
  const full = new Error("The disk is full");
  const put = vi.spyOn(openReports(), "put").mockRejectedValue(full);
  const logged = vi.spyOn(console, "error").mockReturnValue();
  onTestFinished(() => void vi.restoreAllMocks());
  // The visit is still the shown one here, so the failed write is told to people once.
  await row(form).click();
  await expect.poll(told).toHaveLength(1);
  // Ends the visit before the write fails, so that the failure arrives when its visit is no longer
  // shown.
  put.mockImplementation(() => {
    endShownVisit();
    throw full;
  });
  // Forgets what the first failure has logged, so that the wait below ends only with the second
  // one. The count of messages can be checked only after that, as it is meant to stay at 1.
  logged.mockClear();
  await row(form).click();
  await expect.poll(() => logged).toHaveBeenCalled();
  expect(told()).toHaveLength(1);
});

test("a step that could not be opened can be started again", async () => {
  const start = page.getByRole("button", { name: "Start Process" });
  await row(questions).click();
  const { get } = IDBObjectStore.prototype;
  // Fails a single read of the process flows. The original `get` is put back just before the
  // throw, so the comparison further down also tells that the failure has taken place; reads of
  // other stores pass through.
  IDBObjectStore.prototype.get = function (key) {
    if (this.name !== "process_flows") return get.call(this, key);
    IDBObjectStore.prototype.get = get;
    throw new Error("The disk does not answer");
  };
  await start.click();
  await expect.poll(() => IDBObjectStore.prototype.get === get).toBe(true);
  await expect
    .poll(() => DS_getData().snackbarMessages)
    .toContain("This could not be started. Please try again.");
  // Stores the process flow that the step names in its options, so that the next start finds one.
  await IDB_processFlowsWrite([{ id: 1, questions: [] }]);
  await expect
    .poll(async () => {
      // Clicks again in each round until the address changes, so the test does not depend on when
      // the button is ready after the failure.
      await start.click();
      return location.hash;
    })
    .toBe("#/report/processFlow");
});

test("a step is chosen and started by two quick taps, but nobody sends the visit so", async () => {
  await Acti_finishTask(form); // "send" waits for it
  await expect.poll(() => takesTaps(row(last))).toBe(true);
  // From here the clock stands still until the test moves it, so the pause after a choice cannot
  // run out between the tap and the check.
  vi.useFakeTimers({ toFake: ["setTimeout", "clearTimeout", "performance"] });
  onTestFinished(() => void vi.useRealTimers());
  const choose = async (id: number) => {
    await row(id).click();
    await expect.element(row(id)).toHaveClass("selected");
  };
  await choose(last);
  expect(takesTaps(row(last))).toBe(false);
  // Ends the pause in which the last step takes no taps. For the questions no time is moved on, so
  // those must take the second tap at once.
  vi.advanceTimersByTime(350);
  await expect.poll(() => takesTaps(row(last))).toBe(true);
  await choose(questions);
  expect(takesTaps(row(questions))).toBe(true);
});

test("a key that is held chooses the last step, but sends no visit", async () => {
  await Acti_finishTask(form);
  await expect.element(row(last)).toBeVisible();
  (row(last).element() as HTMLElement).focus();
  const enter = { type: "keyDown", key: "Enter", text: "\r", windowsVirtualKeyCode: 13 } as const;
  // Sent through the browser's debugging protocol, since that can mark the second event as a
  // repeat. There is no key-up between the two, as with a key that is held down.
  await cdp().send("Input.dispatchKeyEvent", enter);
  await expect.element(row(last)).toHaveClass("selected");
  await cdp().send("Input.dispatchKeyEvent", { ...enter, autoRepeat: true });
  // The row still offers Finish, so the repeated key has chosen the step without pressing the
  // button that appeared in it.
  expect(row(last).element().textContent).toBe(`Step ${last}Finish`);
});
