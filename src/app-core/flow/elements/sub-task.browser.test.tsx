/*
 * Tests the element that starts sub-tasks and lists them. Each test stages it with an answer,
 * which is a list of report ids, and with summaries of those reports. It then checks the values
 * written and the calls made to the services, in their order. The tests cover starting, failing to
 * start, opening, deleting, and the cases in which nothing more can be started.
 */
import { expect, test } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { DS_getData } from "../../../base/store/get-data.ts";
import { answer } from "../../../engine/test-flow.ts";
import { testElement } from "../test-elements.ts";
import { stageWidget } from "../test-stage.tsx";
import type { SubTaskSummary, WidgetServices } from "../widget-contract.ts";

/**
 * Gives a pair of id and summary, ready for a Map; own overrides the defaults.
 */
const summary = (id: string, own: Partial<SubTaskSummary> = {}): [string, SubTaskSummary] => [
  id,
  {
    id,
    startDate: new Date(),
    status: "open",
    reportTitle: `Crane ${id}`,
    procedureName: "Harbour",
    workflowName: "Check a crane",
    ...own,
  },
];
/**
 * The two differ on purpose: a is open and has a subject, b is completed and has neither a subject
 * nor a title.
 */
const subtaskReports = new Map([
  summary("a", { subjectUnitName: "Quay" }),
  summary("b", { status: "completed", reportTitle: null }),
]);
const listed = (ids: string[]) => answer("flow", "reports", ids);
const button = (name: string) => page.getByRole("button", { name, exact: true });
const start = button("Check a crane");

test("a sub-task is started once, listed after the others, and opened", async () => {
  // Replaced by the real resolve once createSubtask runs, so the test decides when the sub-task
  // exists.
  let finish = (_: string) => {};
  let started = 0;
  const createSubtask = () => {
    started++;
    return new Promise<string>((resolve) => {
      finish = resolve;
    });
  };
  const stage = stageWidget(testElement("flow"), { answer: listed(["a"]), services: { createSubtask } });
  await render(stage.widget);
  // Clicked through the DOM without waiting in between, so the second click arrives before any
  // asynchronous work could finish. Only one sub-task may come of it.
  const element = start.element() as HTMLElement;
  element.click();
  element.click();
  await expect.element(start).toBeDisabled();
  finish("new");
  await expect.element(start).toBeEnabled();
  expect(started).toBe(1);
  // The new id is appended to the stored ["a"], in a single write.
  expect(stage.values()).toEqual([["a", "new"]]);
  expect(stage.calls).toEqual([["routeToSubtask", "new", { isNew: true }]]);
});

// Each row gives the step that fails, the services, the write function and the message. In the
// first, creating fails; in the second, creating is left to the stage and writing the answer
// fails.
test.each<[string, Partial<WidgetServices>, (() => Promise<void>) | undefined, string]>([
  [
    "created",
    { createSubtask: () => Promise.reject(new Error("No space")) },
    undefined,
    "This could not be started. Please try again.",
  ],
  [
    "listed",
    {},
    () => Promise.reject(new Error("No space")),
    "Your answer could not be saved. Please try again.",
  ],
])("a sub-task that cannot be %s is not opened, and people read so", async (_, services, write, message) => {
  const deps = { reportError: () => new Error() };
  const stage = stageWidget(testElement("flow"), { deps, services, write });
  await render(stage.widget);
  await start.click();
  await expect.poll(() => DS_getData().snackbarMessages.at(-1)).toBe(message);
  await expect.element(start).toBeEnabled();
  // Holds for the second row too: a sub-task that is missing from the answer must not be opened.
  expect(stage.calls.filter(([name]) => name === "routeToSubtask")).toEqual([]);
});

test("each sub-task says what it is, opens, and can be deleted", async () => {
  const services = { subtaskReports };
  // There is no summary for the third id, so it gets no tile.
  const stage = stageWidget(testElement("flow"), { answer: listed(["a", "b", "unknown"]), services });
  await render(stage.widget);
  const tiles = page.getByRole("link", { name: "Procedure: Harbour" });
  // Without a title the workflow's name stands in, and without a subject that line is left out.
  expect(tiles.elements().map((tile) => tile.textContent)).toEqual([
    "Crane aProcedure: HarbourSubject: Quay",
    "Check a craneProcedure: Harbour",
  ]);
  await tiles.last().click();
  // Only one link may match here, or the click would fail: the completed sub-task offers no
  // Resume.
  await page.getByRole("link", { name: "Resume" }).click();

  // Cancelled the first time; the list of calls below holds a single deletion, so cancelling
  // deleted nothing.
  await button("Delete Crane a").click();
  await button("Cancel").click();
  await button("Delete Crane a").click();
  await button("Yes, delete").click();
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
  // Only the deleted id is taken out. The unknown one stays in the answer although no tile shows
  // it.
  expect(stage.values()).toEqual([["b", "unknown"]]);
  expect(stage.calls).toEqual([
    ["routeToSubtask", "b"],
    ["routeToSubtask", "a"],
    ["deleteSubtask", "a"],
  ]);
});

test("what could not be deleted can be tried again", async () => {
  const deps = { reportError: () => new Error() };
  // Used up in order: the first attempt fails, the second succeeds.
  const outcomes = [Promise.reject(new Error("No space")), Promise.resolve()];
  const services = { subtaskReports, deleteSubtask: () => outcomes.shift()! };
  await render(stageWidget(testElement("flow"), { deps, services, answer: listed(["a"]) }).widget);
  await button("Delete Crane a").click();
  await button("Yes, delete").click();
  await expect
    .poll(() => DS_getData().snackbarMessages.at(-1))
    .toBe("This could not be deleted. Please try again.");
  // No new click on Delete is needed, as the dialog stays open after the failure.
  await button("Yes, delete").click();
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
});

// One report is listed in each case, so a limit of 1 is reached, while 0 does not limit at all.
// The last column says whether the start button is disabled.
test.each([
  ["the limit is reached", { maxReports: 1 }, {}, true],
  ["a limit of 0 stands for none", { maxReports: 0 }, {}, false],
  ["its workflow is gone", {}, { services: { isWorkflowDeleted: () => true } }, true],
  [
    "a completed report is edited",
    {},
    {
      timelineDetails: { elementAnswers: [], choicesLookup: null, hasBeenEdited: false, userProfiles: [] },
    },
    true,
  ],
])("when %s", async (_, fields, staged, isDisabled) => {
  await render(stageWidget(testElement("flow", fields), { answer: listed(["a"]), ...staged }).widget);
  expect((start.element() as HTMLButtonElement).disabled).toBe(isDisabled);
});
