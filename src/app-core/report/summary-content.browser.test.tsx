/*
 * Renders the summary in a real browser and checks what people see and can press: title and date
 * line, dividers between sections, the primary action and the invitation of collaborators. The
 * tests go through show, which supplies a task named "Round" and lets each test add or override
 * props. They share one deps object, so its reportError mock gathers calls from the whole file.
 */
import { beforeAll, expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import type { UserProfile } from "../../base/store/session-records.ts";
import { Shared_registerElements } from "../../shared/register.ts";
import { Base_commonDeps } from "../common-deps.ts";
import { AppCore__report__SummaryContent, type SummaryContentProps } from "./summary-content.tsx";

// The summary uses custom elements such as quelby-button, which have to be registered before their
// behaviour can be tested.
beforeAll(() => Shared_registerElements());

/**
 * Not reset between the tests here. The check for exactly one report further down therefore also
 * needs the tests before it to report nothing.
 */
const deps = { ...Base_commonDeps(), reportError: vi.fn() };
const show = (props: Partial<SummaryContentProps>) =>
  render(<AppCore__report__SummaryContent deps={deps} workflowType="task" workflowName="Round" {...props} />);

/**
 * One minute ago and one hour ahead, far enough from now that the time a test takes does not
 * change which side of the due date it is on.
 */
const past = new Date(Date.now() - 60_000);
const future = new Date(Date.now() + 3_600_000);

// Each row gives the props and what should appear. A missing heading means that no h1 is expected:
// the empty title still replaces "Round", and an empty title is not drawn. The last row has a due
// date in the past too, but the completed date wins, so it is not overdue.
test.each<[string, Partial<SummaryContentProps>, { heading?: string; date?: RegExp; overdue?: boolean }]>([
  ["the title of a begun report", { reportTitle: "Night round" }, { heading: "Night round" }],
  ["an empty title", { reportTitle: "" }, {}],
  ["work to come", { dueDate: future }, { heading: "Round", date: /^Due/ }],
  ["overdue work", { dueDate: past }, { heading: "Round", date: /^Due/, overdue: true }],
  ["done work", { dueDate: past, completedDate: past }, { heading: "Round", date: /^Completed/ }],
])("%s", async (_, props, { heading, date, overdue = false }) => {
  const { container } = await show(props);
  expect(container.querySelector("h1")?.textContent).toBe(heading);
  // Without dates there is no such line, so the check for overdue falls back to false.
  const line = container.querySelector(".AppCore__report__SummaryContent__date");
  if (date) expect(line!.textContent).toMatch(date);
  expect(line?.classList.contains("overdue") ?? false).toBe(overdue);
});

test("lines stand between the sections that are there", async () => {
  const procedure = { name: "Harbour", onClick: vi.fn() };
  const { container, unmount } = await show({ procedure, assignees: { teams: [] } });
  // An empty list of teams counts as no section, so the procedure's heading stands alone without a
  // divider.
  expect(container.querySelectorAll("h2, hr")).toHaveLength(1);
  await page.getByRole("button", { name: "Harbour" }).click();
  expect(procedure.onClick).toHaveBeenCalled();
  await unmount();
  const all = await show({
    procedure,
    assignees: { teams: ["Night shift"] },
    reportSubjectSection: "Crane 4",
  });
  // A divider has no text and shows up as an empty string. Three sections thus give five entries,
  // with a divider between neighbours and none at either end.
  const lines = [...all.container.querySelectorAll("h2, hr")].map((line) => line.textContent);
  expect(lines).toEqual(["Report Subject:", "", "Assigned to:", "", "Procedure:"]);
});

test("the action runs once at a time, and can be tried again after a failure", async () => {
  // Keeps a way to end each started run, so the test decides when the action fails or succeeds.
  const ends: ((error?: Error) => void)[] = [];
  const onClick = vi.fn(
    () => new Promise<void>((resolve, reject) => ends.push((error) => (error ? reject(error) : resolve()))),
  );
  await show({ primaryAction: { label: "Start", onClick } });
  const start = page.getByRole("button", { name: "Start" });
  await start.click();
  // While the action runs the pulse stands in place of the button, so it cannot be pressed a
  // second time.
  await expect.element(start).not.toBeInTheDocument();
  const failure = new Error("No space");
  ends[0]!(failure);
  // The click waits for the button to come back after the failure. The second run is never ended,
  // so just the first one is reported.
  await start.click();
  expect(deps.reportError).toHaveBeenCalledExactlyOnceWith(failure);
  expect(onClick).toHaveBeenCalledTimes(2);
});

test("people found under different searches are invited together", async () => {
  const profile = (userId: number, name: string): UserProfile => ({
    userId,
    name,
    profileCircleColor: "blue",
    isDeleted: false,
  });
  // Matches the search for "Ann" but is deleted, so it must not be offered.
  const gone = { ...profile(5, "Anne"), isDeleted: true };
  const userProfiles = [
    profile(1, "Ann"),
    profile(2, "Anna"),
    profile(3, "Zoe"),
    profile(4, "Annette"),
    gone,
  ];
  const invite = vi.fn();
  // User 9 has accepted but has no profile on the device, which must not disturb the list.
  await show({ collaborators: { invited: [1], accepted: [9], userProfiles, invite } });
  await page.getByRole("button", { name: "Add People" }).click();
  const search = page.getByRole("textbox", { name: "Search and add" });
  await search.fill("Zoe");
  await page.getByRole("checkbox", { name: "Zoe" }).click();
  await search.fill("Ann");
  await expect.element(page.getByRole("checkbox", { name: "Anna" })).toBeVisible();
  // Of the four names that begin with "Ann", Ann is already invited and Anne is deleted, which
  // leaves Anna and Annette.
  expect(page.getByRole("checkbox").elements()).toHaveLength(2);
  await page.getByText("Anna", { exact: true }).click();
  await page.getByText("Invite 2 people").click();
  // One call with one array, in the order of ticking: Zoe is 3 and Anna is 2, although Zoe was no
  // longer listed when the button was pressed.
  expect(invite.mock.calls).toEqual([[[3, 2]]]);
});
