/*
 * Renders WF_ChooseWorkflow in a browser and checks the search, the empty message, starting with
 * its retries, and going on with the open visit. The tests read the sections as lines of text and
 * tap rows by section and name, while two mocks record which callback was called. A start stays
 * pending until the test rejects it, so each test decides what happens during a start and after
 * it.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { settled } from "../../../test/settled.ts";
import { WF_ChooseWorkflow } from "./choose-workflow.tsx";
import type { StartChoices } from "./start-choices.ts";

const workflow = (id: number, name: string, adHoc = true) => ({ id, name, type: "task" as const, adHoc });

/**
 * Workflow 1 belongs to both procedures, so the tests can tell its two rows apart by procedure.
 * Workflow 2 is not ad hoc and must not appear in any expected list.
 */
const choices: StartChoices = {
  openWorkflow: { procedureName: "Harbour", workflowName: "Morning round", workflowType: "task" },
  procedures: [
    { id: 1, name: "Harbour", workflows: [workflow(1, "Check the lights"), workflow(2, "Hidden", false)] },
    { id: 2, name: "Workshop", workflows: [workflow(3, "Use the crane"), workflow(1, "Check the lights")] },
  ],
  recentlyUsedWorkflows: [
    {
      procedureId: 2,
      procedureName: "Workshop",
      workflowId: 3,
      workflowName: "Use the crane",
      workflowType: "training",
      adHoc: true,
    },
  ],
};
const nothing: StartChoices = { openWorkflow: null, procedures: [], recentlyUsedWorkflows: [] };

/**
 * Holds the reject function of the latest start. Each new start replaces it, so a test has to fail
 * one start before the next one begins.
 */
let fail = (_reason: Error) => {};
const onWorkflowSelect = vi.fn(
  (_workflow: number, _procedure: number) =>
    new Promise<void>((_, reject) => {
      fail = reject;
    }),
);
const onInProgressSelect = vi.fn();

beforeEach(() => {
  // The mocks are shared by the tests, so their recorded calls are cleared for the counts to begin
  // at zero. The pending promise implementation stays in place.
  vi.clearAllMocks();
  vi.spyOn(console, "error").mockImplementation(() => {});
});

const open = (own: StartChoices = choices) =>
  render(<WF_ChooseWorkflow {...own} {...{ onWorkflowSelect, onInProgressSelect }} onClose={() => {}} />);

/** Each heading with its rows. */
async function shown(): Promise<string[]> {
  await settled();
  return [...document.querySelectorAll(".WF_ChooseWorkflowSection")].map((section) =>
    [section.querySelector("h2")!, ...section.querySelectorAll(".Todo_ItemTitle")]
      .map(({ textContent }) => textContent)
      .join(": "),
  );
}

/**
 * The same workflow name can stand in several sections, so the region is found by its heading
 * first and the button within it.
 */
const row = (section: string, name: string) =>
  page.getByRole("region", { name: section }).getByRole("button", { name });

test("the search narrows everything down, and gives it back", async () => {
  await open();
  const all = [
    "You are currently working on: Morning round",
    "Recently used: Use the crane",
    "Harbour: Check the lights",
    "Workshop: Use the crane: Check the lights",
  ];
  await expect.poll(shown).toEqual(all);

  const search = page.getByRole("textbox", { name: "Search" });
  // The name of the procedure matches, so Harbour comes whole. Workshop drops out although it has
  // the same workflow, and the open visit stays because its procedure is Harbour.
  await search.fill("harbour");
  await expect
    .poll(shown)
    .toEqual(["You are currently working on: Morning round", "Harbour: Check the lights"]);
  // Workshop does not match by its own name, so it keeps only the workflow that does.
  await search.fill("crane");
  await expect.poll(shown).toEqual(["Recently used: Use the crane", "Workshop: Use the crane"]);
  await search.fill("xyz");
  await expect.element(page.getByText("no workflows that match this search")).toBeVisible();
  await search.fill("");
  await expect.poll(shown).toEqual(all);
});

test("without anything to start it says so", async () => {
  await open(nothing);
  await expect.element(page.getByText("no workflows available, please create some")).toBeVisible();
});

test("a tap starts once; one made meanwhile waits, and a failure can be tried again", async () => {
  await open();
  await row("Workshop", "Check the lights").click();
  // This tap comes while the first start is pending: it changes the selection but calls nothing
  // until that start has ended. The calls are pairs of workflow and procedure, so [1, 2] is the
  // row under Workshop.
  await row("Harbour", "Check the lights").click();
  expect(onWorkflowSelect.mock.calls).toEqual([[1, 2]]);
  fail(new Error("No connection"));
  await expect
    .poll(() => onWorkflowSelect.mock.calls)
    .toEqual([
      [1, 2],
      [1, 1],
    ]);

  // This time the failed row is still the selected one, so the selection is cleared and the next
  // tap on it counts as a new start, the third.
  fail(new Error("No connection"));
  await expect.element(page.getByRole("alert")).toBeVisible();
  await row("Harbour", "Check the lights").click();
  expect(onWorkflowSelect).toHaveBeenCalledTimes(3);

  // The third start is still pending. Its row is deselected, so after the failure nothing is left
  // to start and the count stays at three.
  await row("Harbour", "Check the lights").click(); // taken back
  fail(new Error("No connection"));
  await expect.element(page.getByRole("alert")).toBeVisible();
  expect(onWorkflowSelect).toHaveBeenCalledTimes(3);
  expect(document.querySelector(".WF_WorkflowItem-selected")).toBeNull();
});

test("the open visit goes on, and nothing starts", async () => {
  await open();
  await row("You are currently working on", "Morning round").click();
  expect(onInProgressSelect).toHaveBeenCalledOnce();
  expect(onWorkflowSelect).not.toHaveBeenCalled();
});
