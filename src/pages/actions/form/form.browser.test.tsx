/*
 * Runs the real form in a browser and takes one overdue action through its whole life on the page.
 * It goes through the dates first, then a save that fails, then the workflow picker, and ends with
 * a save that succeeds. The steps build on each other: the values entered before the failed save
 * are used after it, so their order matters.
 */
import { beforeAll, expect, test } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { acme, ann, openDatabases, setSignIn } from "../../../../test/signed-in-device.ts";
import { Base_commonDeps } from "../../../app-core/common-deps.ts";
import type { ProcedureWorkflowPair } from "../../../domain/workflows/procedure-workflows.ts";
import { closeTopLayer } from "../../../shared/layers.ts";
import { Shared_registerElements } from "../../../shared/register.ts";
import { teams } from "../../../storage/main-db/main-db.ts";
import { AppCore__action__ActionFormPage } from "./page.tsx";
import { type ActionFormValues, dayOf } from "./values.ts";

/**
 * Has just the fields that the picker needs, hence the cast. The flow object makes the workflow
 * one that can be asked for.
 */
const pair = (id: number, workflow: string, procedure: string) =>
  ({
    workflow: { id, name: workflow, flow: {} },
    procedure: { id, name: procedure },
  }) as ProcedureWorkflowPair;
const visit = pair(3, "Visit", "Harbour");
/**
 * The third pair loses its flow, so the picker's filter drops it and two of the three are offered.
 */
const pairs = [
  pair(1, "Repair", "Faults"),
  pair(2, "Round", "Harbour"),
  { ...visit, workflow: { ...visit.workflow, flow: undefined } },
];

beforeAll(async () => {
  Shared_registerElements();
  // The databases have to be open before teams are stored in them.
  await openDatabases();
  setSignIn({ status: "complete" }, { customer: acme, user: ann });
  await teams().bulkPut([
    { id: 1, name: "Dock", isDeleted: false },
    { id: 2, name: "Night shift", isDeleted: true },
  ]);
});

test("an overdue action keeps its date until that is changed, and then takes none in the past", async () => {
  const saved: ActionFormValues[] = [];
  // Overdue, as month 0 is January, and assigned to a deleted team, whose name must still be
  // shown.
  const action = {
    assignedTo: { id: 2, name: "Night shift", isDeleted: true },
    date: new Date(2020, 0, 1),
    description: "Oil",
  };
  await render(
    <AppCore__action__ActionFormPage
      deps={Base_commonDeps()}
      fetchAction={async () => action}
      fetchWorkflowProcedurePairs={async () => pairs}
      onDone={async (values) => {
        // Noted before the error is thrown, so the failed attempt counts too: the first call
        // rejects and the second one goes through.
        saved.push(values);
        if (saved.length === 1) throw new Error("Out of order");
      }}
      doneLabel="Edit"
      onBack={() => {}}
    />,
  );
  const edit = page.getByRole("button", { name: "Edit" });
  const date = page.getByLabelText("Due date");
  await expect.element(page.getByText("Night shift")).toBeVisible();
  await expect.element(edit).toBeEnabled();
  await date.fill("2020-01-02");
  await expect.element(page.getByText("Actions cannot be created for a date in the past")).toBeVisible();
  await expect.element(edit).toBeDisabled();
  await date.fill("");
  await expect.element(edit).toBeDisabled();
  date.element().focus();
  // Typed as month 12, day 31 and year 49. The button works before the field is left, because the
  // year is widened for the values at once; the field's own text follows on blur.
  await userEvent.keyboard("123149");
  await expect.element(edit).toBeEnabled();
  date.element().blur();
  await expect.element(date).toHaveValue("2049-12-31");
  // Today is still allowed, since the date counts until the end of the day.
  await date.fill(dayOf(new Date()));
  await expect.element(edit).toBeEnabled();

  await page.getByRole("switch").click();
  await edit.click();
  await expect.element(page.getByText("The action could not be saved")).toBeVisible();
  await page.getByRole("button", { name: "Select a workflow" }).click(); // still asked for
  const options = page.getByRole("listitem");
  await expect.poll(() => options.elements().length).toBe(2); // a visit cannot be asked for
  const search = page.getByRole("textbox", { name: "Search" });
  // Matches the procedure "Harbour" and not a workflow name, which leaves the pair with id 2.
  await search.fill("harb");
  await expect.poll(() => options.elements().length).toBe(1);
  await search.click(); // for another search
  await expect.poll(() => options.elements().length).toBe(2);
  await page.getByText("Add workflow", { exact: true }).click();
  await expect.element(search).not.toBeInTheDocument();
  await page.getByRole("button", { name: "Select a workflow" }).click();
  closeTopLayer(); // as the device's Back does
  await expect.element(search).not.toBeInTheDocument();
  await page.getByRole("button", { name: "Select a workflow" }).click();
  await search.fill("harbour "); // as phones end a suggested word
  await options.getByRole("button").click();
  await edit.click();
  // The empty object matches whatever the failed attempt held, but the array must have exactly two
  // entries.
  await expect.poll(() => saved).toMatchObject([{}, { workflow: { id: 2 }, procedure: { id: 2 } }]);
});
