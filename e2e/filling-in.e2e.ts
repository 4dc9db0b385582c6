/*
 * Checks that a report keeps what was filled in, first while two people work on it and then across
 * ends of the app. The first test moves answers between two devices by syncing them by hand, the
 * sender before the receiver. The second builds a workflow with sections inside sections, closes
 * them from the inside out and starts the app again after each stage. It ends at the server, where
 * one report must hold all the answers although the reply to it was lost.
 */
import type { FlowElement } from "../src/engine/model.ts";
import { routeOnAnswer, statusesOf, step } from "../workspace/demo/building/flows.ts";
import type { Workflow } from "../workspace/records.ts";
import { type Colleague, signInBoth, teamSeed } from "./colleague.ts";
import { inApp, openPath, startAgain, sync } from "./running-app.ts";
import { expect, signIn, test } from "./workspace.ts";

test("two people fill in one report, and neither loses what is being typed", async ({
  page,
  openDevice,
  openWorkspace,
}) => {
  const workspace = openWorkspace(teamSeed);
  const [ann, ben] = await signInBoth(workspace, page, openDevice);
  const report = await ann.startRound();
  await ann.invite(report, 2);
  // The inviting device syncs first, so that the server knows of the report when the other one
  // asks.
  await sync(ann.page);
  await sync(ben.page);

  for (const person of [ann, ben]) await openPath(person.page, `/flow/execute/${report}`);
  const field = (person: Colleague, name: string) => person.page.getByRole("textbox", { name });
  await field(ann, "weather").fill("Fog");
  // Going to another field leaves "weather", and the poll then waits until its answer is in the
  // stored report. A sync before that could leave without it.
  await field(ann, "pier").focus();
  await expect.poll(async () => (await ann.report(report)).answers).toEqual({ weather: "Fog" });
  await sync(ann.page);

  // Typed key by key, since fill would replace the whole value and hide a loss. "Thr" and the
  // later "ee" make "Three" only if the sync in between leaves the text and the caret alone.
  await field(ben, "pier").pressSequentially("Thr");
  await sync(ben.page);
  // Shows that the sync did bring something into the open form. Without it, the checks of "pier"
  // would prove little.
  await expect(field(ben, "weather")).toHaveValue("Fog");
  await expect(field(ben, "pier")).toBeFocused();
  await field(ben, "pier").pressSequentially("ee");
  await expect(field(ben, "pier")).toHaveValue("Three");

  await ann.cancel(report);
  await sync(ann.page);
  await sync(ben.page);
  await expect(ben.page.getByText("This task has been cancelled by another user.")).toBeVisible();
});

const text = (id: string, label: string) => ({ id, type: "text-capture", label, required: true }) as const;
/**
 * A section with a single step, whose id comes from its own: "pontoon" gets "pontoon-only".
 */
const section = (id: string, label: string, elements: Parameters<typeof step>[2]): FlowElement => ({
  ...{ id, type: "section", label, required: true },
  steps: [step(`${id}-only`, label, elements)],
});
/**
 * "Meter" lies two sections deep, in "Power posts" within "Pontoon A", so an inner section can be
 * complete while the outer one is still open. The step "Damage" depends on the answer about the
 * storm: the test says yes and goes on to it.
 */
const round: Workflow = {
  ...{ id: 3, name: "Evening round", type: "task", adHoc: true, numberOfVersions: 1 },
  flow: {
    id: "round",
    type: "section",
    steps: [
      step(
        "first",
        "On the way",
        [
          section("pontoon", "Pontoon A", [
            text("boards", "Boards"),
            section("power", "Power posts", [text("meter", "Meter")]),
          ]),
          { id: "storm", type: "yes-no", label: "Did the storm do any damage?", required: true },
        ],
        [routeOnAnswer("storm", "no")],
      ),
      step("second", "Damage", [section("damage", "Storm damage", [text("what", "What is broken?")])]),
    ],
  },
};

test("whatever was answered is there again after an end of the app", async ({ page, openWorkspace }) => {
  test.setTimeout(180_000);
  const workflows = [round];
  const statuses = { workflows, reportStatuses: statusesOf(workflows) };
  const procedures = [{ id: 5, name: "Harbour", activityTemplates: [round.id] }];
  // What follows teamSeed replaces its fields of the same name. The statuses are made from the
  // same list of workflows, so the two agree.
  const workspace = openWorkspace({ ...teamSeed, ...statuses, procedures, features: [] });
  await signIn(page, workspace, "Ann Lee");
  await page.getByRole("button", { name: "Start a workflow" }).click();
  await page.getByRole("button", { name: "Evening round" }).click();

  const done = page.getByRole("button", { name: "Done" });
  // A part of the name is enough here, so a row is still found when its text also says
  // "Completed".
  const row = (name: string) => page.getByRole("button", { name });
  const fill = (name: string, value: string) => page.getByRole("textbox", { name }).fill(value);
  const question = page.getByRole("group", { name: "Did the storm do any damage?" });
  await row("Pontoon A").click();
  // Taken inside "Pontoon A". reopen cuts off everything from the "?" on and so returns to the
  // report itself, which is why the section has to be opened again afterwards.
  const address = page.url();
  const reopen = async () => {
    await startAgain(page);
    await openPath(page, new URL(address).hash.split("?")[0]!);
  };
  await row("Power posts").click();
  await fill("Meter", "2041");
  await done.click();
  await expect(row("Power posts")).toContainText("Completed");

  // At this point the inner section is done and the outer one isn't: "Boards" has no answer yet.
  await reopen();
  await row("Pontoon A").click();
  await expect(row("Power posts")).toContainText("Completed");
  await fill("Boards", "One is loose");
  await done.click();
  await expect(row("Pontoon A")).toContainText("Completed");

  await reopen();
  // Done is tapped with the required question still open. The report must stay, and the question
  // must come into view with its message.
  await done.click();
  await expect(question).toBeInViewport();
  await expect(question).toContainText("Must provide an answer");
  await question.getByRole("button", { name: "Yes" }).click();
  await row("Storm damage").click();
  await fill("What is broken?", "The gate");
  await done.click();
  await expect(row("Storm damage")).toContainText("Completed");

  await reopen();
  await expect(row("Pontoon A")).toContainText("Completed");
  // The server takes the report but its reply never arrives, so the app can't know that it was
  // sent.
  workspace.answerNext("v2.reports.add", { answer: "lost" });
  await done.click();
  await page.waitForURL(/#\/post\//);
  const allSent = () =>
    inApp(page, async ({ legacy }) => (await legacy.IDB_reportsReadAll()).every(({ uploaded }) => uploaded));
  // Repeats the sync until nothing is waiting. An empty list of reports would pass as well, so
  // what really arrived is checked in the server's table below.
  await expect(async () => {
    await sync(page);
    expect(await allSent()).toBe(true);
  }).toPass();
  const received = workspace.tables.reports.all();
  expect(received).toHaveLength(1);
  // The sections may leave answers of their own, so the list may hold more than these four. The
  // yes to the storm is stored as true.
  expect(received[0]!.answers!.map(({ value }) => value.value)).toEqual(
    expect.arrayContaining(["2041", "One is loose", true, "The gate"]),
  );
});
