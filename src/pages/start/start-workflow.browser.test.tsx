/*
 * Runs the ways of starting work in a real browser, with the dialogs drawn by their host. The
 * dialog tests click and type as a person would and look at what the promises give back. The table
 * tests replace the collaborators with ones that write down each step as text, so that both the
 * road taken and its order can be compared. The dialog state and the address are shared by the
 * tests, which is why they are reset before use.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { UI_closeDialog, UI_DialogHost, UI_okDialog } from "../../app-core/ui/dialog.tsx";
import { QuietClientLogger } from "../../base/log/logger.ts";
import { DS_setData } from "../../base/store/data-store.ts";
import { DS_getData } from "../../base/store/get-data.ts";
import { hashHistory } from "../../router/history.ts";
import type { Workflow } from "../../storage/rows/workflow.ts";
import { Rpts_openNoSpaceWarning } from "./no-space-warning.tsx";
import { Rpts_confirmOverrideOpenReport } from "./open-report-warning.tsx";
import type { StartChoices } from "./start-choices.ts";
import { WF_openWorkflowDialog } from "./start-dialog.tsx";
import { WF_startActivityWorkflow, WF_visitLocation } from "./start-own-visit.ts";
import { WF_startAdHocWorkflow } from "./start-workflow.ts";

const logger = new QuietClientLogger();
const button = (name: string) => page.getByRole("button", { name });

// The dialog lives in the shared store, so one left open by an earlier test would otherwise show
// up in the next.
beforeEach(async () => {
  UI_closeDialog();
  await render(<UI_DialogHost />);
});

test("an open visit is only lost when the person says so", async () => {
  // The question shows the location's name through its slug: "Harbour" has to appear as "Marina".
  DS_setData("LanguageInitialized", () => ({ slugs: { Harbour: "Marina" } }));
  const ask = () => Rpts_confirmOverrideOpenReport(logger, { name: "Harbour" });

  let answer = ask();
  await expect.element(page.getByText('another location, "Marina". If you')).toBeVisible();
  await button("Yes, lose current report").click();
  expect(await answer).toBe(true);

  answer = ask();
  await button("No thanks, take me back").click();
  expect(await answer).toBe(false);

  answer = ask();
  await expect.element(button("Yes, lose current report")).toBeVisible();
  // If Enter counted as a yes, the answer would be true. Only Escape may settle it, as a no.
  await userEvent.keyboard("{Enter}{Escape}"); // the first one is a stray
  expect(await answer).toBe(false);

  answer = ask();
  await expect.element(button("Yes, lose current report")).toBeVisible();
  // A question that is pushed aside by another dialog must still settle, or whoever awaits it
  // would hang. It counts as a no, and the new dialog stays.
  UI_okDialog("Signed out", "elsewhere"); // takes its place
  expect(await answer).toBe(false);
  await expect.element(page.getByText("Signed out")).toBeVisible();
});

test("the warning of a full device ends when it is closed", async () => {
  const warn = vi.spyOn(logger, "warn");
  // Not awaited yet, since the promise ends only when the button below is clicked. The log entry
  // has to be there at once.
  const closed = Rpts_openNoSpaceWarning(logger);
  expect(warn).toHaveBeenCalledExactlyOnceWith("not enough space");
  await button("Ok, got it").click();
  await closed;
  await expect.element(button("Ok, got it")).not.toBeInTheDocument();
});

test("the start dialog stays closed once somebody has closed it, and leaves the page its title", async () => {
  const { title } = document;
  // Does nothing until `startChoices` is called and swaps in the resolver. That is why each round
  // waits for the dialog to be visible before it calls `load`.
  let load = (_: StartChoices) => {};
  const startChoices = () =>
    new Promise<StartChoices>((resolve) => {
      load = resolve;
    });
  const open = () => WF_openWorkflowDialog(undefined, { hasSpace: async () => true, startChoices });
  const choices: StartChoices = { openWorkflow: null, procedures: [], recentlyUsedWorkflows: [] };
  const heading = page.getByRole("heading", { name: "START TASK" });

  let opened = open();
  await expect.element(page.getByRole("dialog")).toBeVisible();
  // Closes the dialog while the choices are still loading. When they arrive, it must not open
  // again.
  await userEvent.keyboard("{Escape}");
  load(choices);
  await opened;
  expect(DS_getData().dialog.props.open).toBe(false);

  opened = open();
  await expect.element(page.getByRole("dialog")).toBeVisible();
  load(choices);
  await opened;
  await expect.element(heading).toBeVisible();
  // The heading of the dialog must not end up as the title of the page.
  expect(document.title).toBe(title);
  UI_closeDialog();
});

const subjectType = { type: "SubjectTypeUnit", unitType: 1 } as const;
const flow = { id: "root", type: "section" as const, steps: [] };

// Each row gives what is special about the workflow and the one road expected. Null stands for a
// workflow that is not found. A flow with a subject type leads to the page where the unit is
// chosen, and no report is opened yet.
test.each<[string, Partial<Workflow> | null, string]>([
  ["a flow", { flow }, "new report 7 for 20, after before"],
  ["a flow about a unit", { flow: { ...flow, subjectType } }, "/todo/adhoc/20/7?previousReport=before"],
  ["a visit", { activities: [] }, "visit 7 for 20"],
  ["a deleted workflow", null, "Error: The workflow to start is not on the device"],
])("%s starts in its own way", async (_, own, road) => {
  // Has to come before the start, because the default `goOn` is made from the place where the
  // person is at that moment.
  hashHistory.push("/todo");
  const roads: string[] = [];
  await WF_startAdHocWorkflow(logger, 7, 20, "before", {
    getWorkflow: async (_logger, id) => own && { id, name: "", type: "task", ...own },
    openNewReport: async (_logger, procedure, { id }, options) =>
      void roads.push(`new report ${id} for ${procedure}, after ${options?.previousReport}`),
    // `push` gives the new length, so the comparison turns it into the true that a started visit
    // answers with.
    startVisit: async (_logger, procedure, { id }) => roads.push(`visit ${id} for ${procedure}`) > 0,
  }).catch((error) => roads.push(String(error)));
  // A move to another address counts as a road too, and a second one would make the list too long.
  if (hashHistory.current() !== "/todo") roads.push(hashHistory.current());
  expect(roads).toEqual([road]);
});

// The columns after the name are the open location, whether the person is still on the page,
// whether they give up the open visit, and the steps in order.
test.each([
  ["none is open", null, true, true, ["plan at 3", "start at 3 event"]],
  ["the open one may go", "Harbour", true, true, ["ask Harbour", "cancel", "plan at 3", "start at 3 event"]],
  ["the open one stays", "Harbour", true, false, ["ask Harbour"]],
  ["whoever is elsewhere by then is asked nothing", "Harbour", false, true, []],
])("a visit starts at the first location: %s", async (_, open, isHere, mayGo, expected) => {
  const steps: string[] = [];
  let isOpen = false;
  await WF_startActivityWorkflow(logger, 20, { id: 7 }, undefined, {
    // The open visit becomes known only here, so a check made before `isReady` is awaited would
    // miss it and ask nothing.
    isReady: async () => {
      isOpen = !!open;
    },
    // Of the locations 3 and 5 the first is taken, hence "at 3" in the steps.
    visitLocation: () => WF_visitLocation({ readLocationIds: async () => [3, 5] }),
    visit: {
      hasCurrentActivity: () => isOpen,
      getSelectedStore: () => ({ name: open! }),
    },
    confirmOverride: async (_logger, { name }) => {
      steps.push(`ask ${name}`);
      return mayGo;
    },
    cancelVisit: async () => void steps.push("cancel"),
    addEvent: async (_logger, _date, location) => {
      steps.push(`plan at ${location}`);
      return { id: "event" } as any;
    },
    readLocation: async (id) => ({ id }) as any,
    startVisit: async (_logger, { id }, event) => void steps.push(`start at ${id} ${event}`),
    goOn: () => isHere,
  });
  expect(steps).toEqual(expected);
});

// The dialog and the error go together: the person reads the reason, and the caller is stopped.
test("nobody can visit without a location, and the person reads so", async () => {
  const location = WF_visitLocation({ readLocationIds: async () => [] });
  await expect(location).rejects.toThrow("No locations exist");
  await expect.element(page.getByText("You don't have any locations.")).toBeVisible();
});
