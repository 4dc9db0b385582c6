/*
 * Runs the execution page in a real browser against the device's database, from opening a report
 * to its post or its way out. A small router draws the page for the present address, and
 * startReport stores a workflow with the flow under test, creates a report and opens it. The tests
 * then tap, type and move through the history, and compare the screen, the address and the stored
 * rows. The device is opened once and shared by all tests, so rows and messages of earlier tests
 * may still be there.
 */
import { useSyncExternalStore } from "react";
import { beforeAll, beforeEach, expect, onTestFinished, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { cleanup, render } from "vitest-browser-react";
import { settled } from "../../../test/settled.ts";
import { takesTaps } from "../../../test/takes-taps.ts";
import { tapAgain } from "../../../test/tap-again.ts";
import { RootContext } from "../../app-core/base-component.tsx";
import { UI_catchSecondTaps } from "../../app-core/ui/second-tap.ts";
import { QuietClientLogger } from "../../base/log/logger.ts";
import { dataSubscribe, dataUnsubscribe } from "../../base/store/data-store.ts";
import { DS_getData } from "../../base/store/get-data.ts";
import { testBus } from "../../base/test-bus.ts";
import { Flow_createAndOpenReport } from "../../domain/reports/create-report.ts";
import { Flow_getReportAnswers } from "../../domain/reports/report-answers.ts";
import { Flow_publishOpenStateChange } from "../../domain/reports/report-updates.ts";
import {
  giveAnswer,
  holdRows,
  openDeviceWithRound,
  refuseRows,
  round,
} from "../../domain/reports/test-reports.ts";
import type { FlowElement, FlowSection } from "../../engine/model.ts";
import { section, step } from "../../engine/test-flow.ts";
import { Rout_readAddress } from "../../router/find-route.ts";
import { hashHistory } from "../../router/history.ts";
import { todoReturn } from "../../router/tab-returns.ts";
import { Shared_registerElements } from "../../shared/register.ts";
import { IDB_reportsReadAll, IDB_workflowsWrite } from "../../storage/legacy-db/repositories.ts";
import {
  doneReports,
  flowActionReports,
  flowAnswers,
  flowReports,
  scheduledInstances,
  units,
} from "../../storage/main-db/main-db.ts";
import { Flow_ActionExecutionPage } from "./action-execution-page.tsx";
import { pendingWritesOf } from "./execution/pending-writes.ts";
import { Flow_ExecutionPage } from "./execution-page.tsx";

const logger = new QuietClientLogger();
const bus = testBus();
// A sync that does nothing, so that whatever asks for one on this bus gets an answer without a
// server.
bus.registerHandler("sync", async () => {});

beforeAll(async () => {
  Shared_registerElements();
  await openDeviceWithRound();
  // Type 7 is the one that subjectType below asks for, which makes this crane the unit to pick in
  // the tests with a subject.
  const crane = { kind: "KnownUnit" as const, id: 4, type: 7, name: "Crane 4", data: {} };
  await units().put({ ...crane, parents: [], children: [], isDeleted: false });
});
// Leaves the address of the former test's report, so that a new page does not open on it.
beforeEach(() => hashHistory.push("/"));

/** The page at the present address, as the router shows it. */
function Routed() {
  // Every change of the history draws the page anew, including those that a test makes by push or
  // replace.
  const address = useSyncExternalStore(hashHistory.listen, hashHistory.current);
  const location = Rout_readAddress(address);
  // "/flow/execute/abc" splits into an empty text, "flow", "execute" and "abc": the second part is
  // the area and the fourth the report. At "/search" the area is another one, and the execution
  // page is unmounted.
  const [, area, , reportId = ""] = location.pathname.split("/");
  const context = { data: DS_getData(), dataSubscribe, dataUnsubscribe };
  return (
    <RootContext value={{ ...context, operations: { getBus: () => bus } as any }}>
      <div className="App_Root">
        {area === "flow" && <Flow_ExecutionPage params={{ reportId }} location={location} />}
      </div>
    </RootContext>
  );
}

/** Starts a report of that flow, and gives its id. */
async function startReport(flow: FlowSection, name = "Morning round"): Promise<string> {
  // A test may start two reports. Without this the page of the first would stay and follow the
  // address to the second.
  await cleanup();
  const workflow = { ...round, name, flow };
  await IDB_workflowsWrite(logger, [workflow]);
  // Creating the report also moves the address to it, so it has to come before the rendering and
  // before the id is read from the path.
  await Flow_createAndOpenReport(logger, 5, workflow);
  await render(<Routed />);
  return Rout_readAddress(hashHistory.current()).pathname.split("/")[3]!;
}

const heading = (name: string) => page.getByRole("heading", { level: 1, name });
/**
 * Locators look for their element when they are used, so these serve every page that a test comes
 * through.
 */
const done = page.getByRole("button", { name: "Done" });
const back = page.getByRole("button", { name: "Back" });
const remarks = { id: "remarks", type: "text-capture", label: "Remarks" } as const;

test("a report is completed, and the person is taken to its post, and by the phone's Back to the list", async () => {
  // Without a label on the root section, the heading shows the name of the workflow.
  const id = await startReport(section("root", [step("only", [remarks])], { label: undefined }));
  await expect.element(heading("MORNING ROUND")).toBeVisible();
  await expect.element(page.getByRole("group", { name: "Remarks" })).toBeVisible();
  await done.click();
  await expect.poll(() => location.hash).toMatch(/^#\/post\//);
  expect(await flowReports().get(id)).toMatchObject({ status: "completed" });
  history.back();
  await expect.poll(() => location.hash).toBe("#/todo");
});

test("who comes back to a report that a colleague has finished reads so", async () => {
  const id = await startReport(section("root", [step("only", [remarks])]));
  await done.click();
  await expect.poll(() => location.hash).toMatch(/^#\/post\//);
  // The end of a report is itself stored as an answer. Giving the answers to user 2 therefore
  // makes it look as if a colleague had finished it.
  await flowAnswers().where({ report: id }).modify({ user: 2 });
  history.back();
  await expect.element(page.getByText("has been marked as complete by another user")).toBeVisible();
});

/**
 * The answers of a report as pairs of element and value, put in the order in which they were
 * given, since the tests compare that order.
 */
const typed = async (reportId: string) =>
  (await Flow_getReportAnswers(reportId))
    .sort((a, b) => a.timestamp.getTime() - b.timestamp.getTime())
    .map(({ element, value }) => [element, value]);

test("a text counts that is typed last, with Done or Back right behind it", async () => {
  const flow = section("root", [step("only", [remarks])]);
  const finished = await startReport(flow);
  // The field still has the focus when Done is tapped, so nothing but the tap itself can bring the
  // text into the database. The blanks are gone from what is stored.
  await page.getByRole("textbox", { name: "Remarks" }).fill(" ok ");
  await done.click();
  await expect.poll(() => location.hash).toMatch(/^#\/post\//);
  // The order matters: a text stored after the completion would count as a change to a finished
  // report.
  expect(await typed(finished)).toEqual([
    ["remarks", "ok"],
    ["root", "completed"],
  ]);
  expect(await flowReports().get(finished)).toMatchObject({ status: "completed" });

  const left = await startReport(flow);
  await page.getByRole("textbox", { name: "Remarks" }).fill(" ok ");
  await back.click();
  // Polls because the page may be left before the text has been written.
  await expect.poll(() => typed(left)).toEqual([["remarks", "ok"]]);
});

test("a report that could not be finished stays open, and the next Done finishes it, once", async () => {
  const id = await startReport(section("root", [step("only", [remarks])]));
  // Storing the finished report fails until allowRows is called, which lets the second Done
  // succeed.
  const allowRows = refuseRows("doneReports");
  await done.click();
  // Counts from an empty list, so no test before this one may leave a message behind.
  await expect.poll(() => DS_getData().snackbarMessages).toHaveLength(1);
  expect(await flowReports().get(id)).toMatchObject({ status: "open" });
  allowRows();
  await done.click();
  await expect.poll(() => location.hash).toMatch(/^#\/post\//);
  // Two taps on Done must not leave two reports to send.
  const sent = (await IDB_reportsReadAll()).filter(({ clientId }) => clientId === id);
  expect(sent).toHaveLength(1);
});

/** Lets Done wait for a film until the given function is called. */
function storeFilm(reportId: string): () => Promise<void> {
  // Done waits for the pending writes of its report, so a promise tracked here holds it back just
  // as a real film would.
  const writes = pendingWritesOf(reportId);
  // The function given to a Promise runs at once, so end already has its real value when it is
  // returned for use below.
  let end = () => {};
  const film = new Promise<void>((resolve) => {
    end = resolve;
  });
  void writes.track(film);
  return () => {
    end();
    // Waits for all tracked writes, so that a test goes on only after Done could have noticed the
    // end of the film.
    return writes.settled();
  };
}

test.each([
  ["another page", () => "/search"],
  ["a section of the report", (id: string) => `/flow/execute/${id}?sectionId=deck`],
])("whoever opens %s while Done waits for a film reads at once that it stopped", async (_, address) => {
  const deck = section("deck", [step("deck-only", [remarks])], { label: "Lower deck" });
  const id = await startReport(section("root", [step("only", [deck])]));
  // Messages of earlier tests may still be in the list, so the test looks for one more than these.
  const { snackbarMessages: earlier } = DS_getData();
  const endFilm = storeFilm(id);
  await done.click();
  hashHistory.push(address(id));
  const message = "This could not be completed. Please try again.";
  // Checked before the film ends: the message must come on leaving, not when the wait is over.
  await expect.poll(() => DS_getData().snackbarMessages).toEqual([...earlier, message]);
  // The end of the film must no longer finish the report or move the person away from the address
  // just opened.
  await endFilm();
  expect(await flowReports().get(id)).toMatchObject({ status: "open" });
  expect(hashHistory.current()).toBe(address(id));
});

test("Done goes on when the first section only gets the address that names it, as after a sub-task", async () => {
  const id = await startReport(section("root", [step("only", [remarks])]));
  // Brings the page to the address without a section, which shows the root section as well.
  hashHistory.replace(`/flow/execute/${id}`);
  await settled();
  const { snackbarMessages: earlier } = DS_getData();
  const endFilm = storeFilm(id);
  await done.click();
  // The address changes while Done waits, but it names the section that is already shown, so this
  // is not leaving.
  hashHistory.replace(`/flow/execute/${id}?sectionId=root`);
  await settled();
  await endFilm();
  await expect.poll(() => location.hash).toMatch(/^#\/post\//);
  expect(DS_getData().snackbarMessages).toEqual(earlier);
});

test("a file dialog that was dismissed, and never says so, does not keep a report from being finished", async () => {
  const papers = { id: "papers", type: "files-select", label: "Papers" } as const;
  await startReport(section("root", [step("only", [papers])]));
  // The browser's dialog is kept from opening, and the input gets neither a change nor a cancel
  // event. Done must not wait for either.
  const open = vi.spyOn(HTMLInputElement.prototype, "click").mockImplementation(() => {});
  await page.getByRole("button", { name: "Upload file" }).click();
  expect(open).toHaveBeenCalledTimes(1);
  await done.click();
  await expect.poll(() => location.hash).toMatch(/^#\/post\//);
  // The prototype is shared by all inputs in the page, so the spy has to go before the next test.
  open.mockRestore();
});

test("with the keyboard, Done leads to what is missing and says what that is", async () => {
  const required = { ...remarks, required: true };
  // The optional question comes first, to show that Done passes over it and stops at the required
  // one.
  await startReport(section("root", [step("only", [{ ...remarks, id: "other", label: "Other" }, required])]));
  await expect.element(done).toBeEnabled();
  // Focus and Enter take the place of a click, since the focus has to move on from where the
  // keyboard left it.
  (done.element() as HTMLElement).focus();
  await userEvent.keyboard("{Enter}");
  const element = page.getByRole("group", { name: "Remarks" });
  await expect.element(element).toHaveFocus();
  await expect.element(element).toHaveAccessibleDescription("Must provide an answer");
  await expect.element(page.getByRole("group", { name: "Other" })).not.toHaveAccessibleDescription();
});

test("nobody has to pick a unit where there is none", async () => {
  // No unit in these tests has type 77, so the required question could not be answered at all.
  const crane: FlowElement = {
    id: "crane",
    type: "unit-select",
    label: "Crane",
    unitTypes: [77],
    required: true,
  };
  const id = await startReport(section("root", [step("only", [crane])]));
  await expect.element(page.getByText("This answer is no longer required")).toBeVisible();
  await done.click();
  await expect.poll(() => location.hash).toMatch(/^#\/post\//);
  expect(await flowReports().get(id)).toMatchObject({ status: "completed" });
});

test("a tap right after typing reaches its target, though a message above goes away with it", async () => {
  const lamp = { id: "lamp", type: "yes-no", label: "Lamp" } as const;
  const id = await startReport(section("root", [step("only", [{ ...remarks, required: true }, lamp])]));
  await done.click();
  await expect.element(page.getByText("Must provide an answer")).toBeVisible();
  // Answering the required question removes its message, and what stands below moves up just
  // before the next tap.
  await page.getByRole("textbox", { name: "Remarks" }).fill("ok");
  await page.getByRole("button", { name: "Yes" }).click();
  await expect.element(page.getByText("Must provide an answer")).not.toBeInTheDocument();
  // Both answers must be stored, and in the order in which they were given.
  await expect
    .poll(() => typed(id))
    .toEqual([
      ["remarks", "ok"],
      ["lamp", "yes"],
    ]);
});

test("quick taps all count, though the phone is too slow to draw in between", async () => {
  const choices = ["Bow", "Deck", "Stern"].map((label) => ({ id: label, label }));
  const id = await startReport(
    section("root", [step("only", [{ id: "checked", type: "checkbox", label: "Checked", choices }])]),
  );
  await expect.element(page.getByRole("checkbox", { name: "Bow" })).toBeVisible();
  for (const { label } of choices) {
    const box = page.getByRole("checkbox", { name: label }).element() as HTMLElement;
    // The events are sent from within the page. A click through the test's page object would wait
    // between the taps and give React time to draw.
    box.dispatchEvent(new PointerEvent("pointerdown", { bubbles: true }));
    box.click();
    // Lets promise callbacks run but no frame be drawn. Each tap has to build on the choices so
    // far, not on what the screen shows.
    await Promise.resolve();
  }
  // A tap that started from an outdated list would drop the choices before it; the last answer
  // must hold all three.
  await expect.poll(async () => (await typed(id)).at(-1)).toEqual(["checked", ["Bow", "Deck", "Stern"]]);
});

const subjectType = { type: "SubjectTypeUnit", unitType: 7 } as const;
/**
 * Exact, since a name is otherwise also found as a part of a longer one.
 */
const start = page.getByRole("button", { name: "Start", exact: true });
const subject = page.getByRole("button", { name: "Crane 4" });

async function startOnCrane(): Promise<void> {
  await page.getByText("Select an option").click();
  await page.getByText("Crane 4").click();
  await start.click();
}

test("a report begins with its subject, if its flow asks for one", async () => {
  const id = await startReport(section("root", [step("only", [remarks])], { subjectType }));
  await expect.element(heading("Morning round")).toBeVisible();
  // Tapping Start without a unit leads nowhere: the button is still there, and a unit has to be
  // picked first.
  await start.click();
  await expect.element(start).toBeVisible();
  await startOnCrane();
  await expect.element(page.getByRole("group", { name: "Remarks" })).toBeVisible();
  await expect.element(subject).toBeVisible();
  expect(await flowReports().get(id)).toMatchObject({ subjectUnitId: 4 });
});

test("a sub-task is about its parent's unit, and leads back to where it was started", async () => {
  // Sixty questions push the sub-task far below the first screen. That it is in view later shows
  // that the place was restored.
  const above = Array.from({ length: 60 }, (_, at) => ({ ...remarks, id: `above-${at}` }));
  // The sub-task belongs to procedure 5, as does the report that startReport creates, and its tile
  // bears the name that startReport gives to the workflow.
  const repairs = { id: "repairs", type: "flow", label: "Repairs", procedure: 5, workflow: 4 } as const;
  const parent = await startReport(section("root", [step("only", [...above, repairs])], { subjectType }));
  await startOnCrane();
  await page.getByRole("button", { name: "Repairs" }).click();
  await expect.element(page.getByText("Parent report")).toBeVisible();
  await expect.element(subject).toBeVisible();

  // Once the sub-task exists, the button that started it gives way to a link with the name of its
  // workflow.
  const tile = page.getByRole("link", { name: /^Morning round/ });
  history.back();
  await expect.element(tile).toBeInViewport();
  await tile.click();
  await expect.element(page.getByText("Parent report")).toBeVisible();
  await back.click();
  await expect.element(tile).toBeInViewport();
  // The phone's Back leads to the sub-task again, since the page's own Back has added an entry to
  // the history instead of going one back.
  history.back();
  await expect.element(page.getByText("Parent report")).toBeVisible();
  history.forward();
  await expect.element(tile).toBeInViewport();
  // The sub-task is still open, so the parent refuses to finish and stays.
  await done.click();
  await expect.element(page.getByText("All subtasks must be completed")).toBeVisible();
  await tile.click();
  await expect.element(page.getByText("Parent report")).toBeVisible();
  await done.click();
  await expect.element(tile).toBeInViewport();
  await done.click();
  await expect.poll(() => location.hash).toMatch(/^#\/post\//);
  // Exactly one sub-task: opening it again through the tile must not have created another.
  const statuses = (await flowReports().where({ progenitorClientId: parent }).toArray()).map(
    ({ status }) => status,
  );
  expect(statuses).toEqual(["completed"]);
});

test.each([
  ["stays", async () => {}, "Parent report"],
  [
    "has left and come back",
    async (id: string) => {
      // The page has to be gone before the address returns. Otherwise the same page would stay,
      // and the case would be no different from the first.
      hashHistory.push("/search");
      await expect.element(done).not.toBeInTheDocument();
      hashHistory.push(`/flow/execute/${id}`);
    },
    "All subtasks must be completed",
  ],
])("Done waits for a sub-task that is just being created, for whoever %s", async (_, move, shown) => {
  const repairs = { id: "repairs", type: "flow", label: "Repairs", procedure: 5, workflow: 4 } as const;
  const id = await startReport(section("root", [step("only", [repairs])]));
  const start = page.getByRole("button", { name: "Repairs" });
  await expect.element(start).toBeVisible();
  const { snackbarMessages: earlier } = DS_getData();
  // Creating the sub-task has to wait for the procedures, which gives the test time to tap Done in
  // between.
  const release = holdRows("procedures");
  await start.click();
  await move(id);
  // Done is tapped while the sub-task does not exist yet. It must wait for it, and must not finish
  // the parent without it.
  await done.click();
  await release();
  // Who has stayed is led into the new sub-task. Who has left and come back remains in the parent
  // and reads why it cannot be finished.
  await expect.element(page.getByText(shown)).toBeVisible();
  expect(await flowReports().get(id)).toMatchObject({ status: "open" });
  expect(DS_getData().snackbarMessages).toEqual(earlier); // it would seem to speak of the new sub-task
});

test("whoever has gone to another section by then finds the sub-task where it was started", async () => {
  const repairs = { id: "repairs", type: "flow", label: "Repairs", procedure: 5, workflow: 4 } as const;
  const deck = section("deck", [step("deck-only", [remarks])], { label: "Lower deck" });
  const id = await startReport(section("root", [step("only", [repairs, deck])]));
  const start = page.getByRole("button", { name: "Repairs" });
  await expect.element(start).toBeVisible();
  const release = holdRows("procedures");
  await start.click();
  // Leaves the section of the sub-task while its creation is held, but stays in the same report.
  hashHistory.push(`/flow/execute/${id}?sectionId=deck`);
  await release();
  // The one answer is the link from the question to its new sub-task. It is stored although the
  // section is no longer shown.
  await expect.poll(() => typed(id)).toHaveLength(1);
  // The new sub-task does not pull the person out of the section opened meanwhile.
  await expect.element(heading("LOWER DECK")).toBeVisible();
  await back.click();
  await expect.element(page.getByRole("link", { name: /^Morning round/ })).toBeVisible();
});

test("answers that lead in a circle leave the way back", async () => {
  // The third argument names the step that follows, here the step itself, so the way through the
  // flow has no end.
  const circle = step("only", [remarks], "only");
  const id = await startReport(section("root", [circle]));
  await expect.element(page.getByRole("alert")).toHaveTextContent("something went wrong");
  // Back has to work even though the body of the page could not be drawn.
  await back.click();
  expect(location.hash).toBe(`#/todo/open-flow/${id}`);
});

test("a report that a colleague cancelled says so, and leads home", async () => {
  const id = await startReport(section("root", [step("only", [remarks])]));
  await expect.element(page.getByRole("group", { name: "Remarks" })).toBeVisible();
  // Sent straight to the open page, as news of a change elsewhere would be; the stored report is
  // not touched.
  Flow_publishOpenStateChange(id, "cancelled");
  await expect.element(page.getByText("This task has been cancelled by another user.")).toBeVisible();
  await page.getByText("Ok, go back").click();
  await expect.poll(() => location.hash).not.toContain("/flow/");
  const toTodo = vi.fn();
  // consume calls the given function when no return is remembered. That it is called shows that
  // To-do no longer leads to the cancelled report.
  todoReturn.consume(toTodo);
  expect(toTodo).toHaveBeenCalled();
});

test("who fills in a sub-task when its report is finished elsewhere reads so", async () => {
  const repairs = { id: "repairs", type: "flow", label: "Repairs", procedure: 5, workflow: 4 } as const;
  const id = await startReport(section("root", [step("only", [repairs])]));
  await page.getByRole("button", { name: "Repairs" }).click();
  await expect.element(page.getByText("Parent report")).toBeVisible();
  const [subTask] = await flowReports().where({ progenitorClientId: id }).primaryKeys();
  // The parent's end is announced before that of the sub-task, while the sub-task is the one on
  // the screen.
  for (const ended of [id, subTask!]) Flow_publishOpenStateChange(ended, "completed");
  await expect.element(page.getByText("has already been completed")).toBeVisible();
});

test("whoever leaves a nested section finds its row again", async () => {
  const many = Array.from({ length: 30 }, (_, at) => ({
    ...remarks,
    id: `remarks-${at}`,
    label: `Remark ${at}`,
  }));
  const deck = section("deck", [step("deck-only", [remarks])], { label: "Lower deck" });
  // The row of the section stands between two groups of thirty questions, so neither the top nor
  // the bottom of the page shows it. The second group gets a "b" after each id, since ids must not
  // repeat within a report.
  const id = await startReport(
    section("root", [step("only", [...many, deck, ...many.map((one) => ({ ...one, id: `${one.id}b` }))])]),
  );
  await expect
    .element(page.getByRole("group", { name: "Remark 1", exact: true }).first())
    .toBeInTheDocument();
  // Kept to compare later: the element must be the very same one after the section has changed.
  const body = document.querySelector(".AppCore__flow__ExecutionPageBody");
  hashHistory.push(`/flow/execute/${id}?sectionId=deck`);
  await expect.element(heading("LOWER DECK")).toBeVisible();
  expect(document.contains(body)).toBe(true); // a new one would read every photo of the report again
  await back.click();
  // The row has to be in view again without scrolling, although the person came back by the page's
  // own Back.
  await expect.element(page.getByRole("group", { name: "Lower deck" })).toBeInViewport();
});

test("the second of two taps neither answers, finishes nor leaves what the first has led to", async () => {
  // With only the timeouts under its control, the test decides when the pause after a change of
  // page is over.
  vi.useFakeTimers({ toFake: ["setTimeout", "clearTimeout"] });
  onTestFinished(() => void vi.useRealTimers());
  const deck = section("deck", [step("deck-only", [remarks])], { label: "Lower deck" });
  const id = await startReport(section("root", [step("only", [deck])], { label: "Round" }));
  const row = page.getByRole("button", { name: "Lower deck" });
  await expect.element(row).toBeVisible();
  // Gets past the pause that follows the opening of the report, so that the first tap counts.
  vi.advanceTimersByTime(350);
  await row.click();
  const field = page.getByRole("textbox", { name: "Remarks" });
  await expect.element(field).toBeVisible();
  // The section has just come up, and a second tap in the same place could hit any of these three.
  expect([field, done, back].map(takesTaps)).toEqual([false, false, false]);
  vi.advanceTimersByTime(350);
  await expect.poll(() => [field, done, back].map(takesTaps)).toEqual([true, true, true]);
  await done.click();
  await expect.element(row).toBeVisible();
  // Done has led from the section to the report, and the Done of the report must not take the
  // second tap and finish it.
  expect([row, done, back].map(takesTaps)).toEqual([false, false, false]);
  expect(await flowReports().get(id)).toMatchObject({ status: "open" });
});

/** Until the test ends, what has just come up takes no taps before the given function is called. */
function holdSettling(): () => void {
  // The page takes the length of its pause from this property. An hour is longer than any test, so
  // the pause ends when the test wants it to.
  const { style } = document.documentElement;
  style.setProperty("--settling", "3600s");
  onTestFinished(() => void style.removeProperty("--settling"));
  return () => {
    // 3600 seconds are 3,600,000 milliseconds: each running animation is set to its end, so the
    // pause is over at once.
    for (const animation of document.getAnimations()) animation.currentTime = 3_600_000;
  };
}

test("after the camera the page takes no taps for a moment; after a photo only Done, beneath its cross, takes none", async () => {
  const settle = holdSettling();
  const tap = async (name: string) => {
    const button = page.getByRole("button", { name, exact: true });
    await expect.element(button).toBeVisible();
    // Ends the pause on every try, since the button may have come up, and its animation begun,
    // after the last one.
    const isSettled = () => {
      settle();
      return takesTaps(button);
    };
    await expect.poll(isSettled).toBe(true);
    await button.click();
  };
  const photo = { id: "photo", type: "photo", label: "Wall", kind: "photo" } as const;
  // The question with the text field gives the test something besides Done and Back that a stray
  // tap could hit.
  await startReport(section("root", [step("only", [photo, remarks])]));
  const field = page.getByRole("textbox", { name: "Remarks" });
  const whatTakesTaps = () => [field, done, back].map(takesTaps);

  await tap("Photo");
  await tap("Take a Photo");
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
  // The camera has closed by itself, so a second tap could fall anywhere on the page.
  expect(whatTakesTaps()).toEqual([false, false, false]);
  await tap("Open photo 1");
  await tap("Close");
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
  // The cross of the photo lay above Done alone, so the rest of the page can be used at once.
  expect(whatTakesTaps()).toEqual([true, false, true]);
  settle(); // a slow double tap
  // Ending the animations does not free Done here, unlike in the tests of a page that has just
  // come up: it waits for something other than time.
  expect(whatTakesTaps()).toEqual([true, false, true]);
  await field.click();
  // A tap elsewhere shows that the double tap is over, and Done is free again.
  expect(takesTaps(done)).toBe(true);
});

test("in a report that has just opened, Done takes taps as soon as the rest of the page", async () => {
  const settle = holdSettling();
  await startReport(section("root", [step("only", [remarks])]));
  const isReady = () => {
    // Ending the pause is enough here. Done must not also wait for a tap elsewhere, as it does
    // after a photo.
    settle();
    return takesTaps(done);
  };
  await expect.poll(isReady).toBe(true);
});

test("the second of two taps answers nothing on the way to the next question", async () => {
  // Has to be switched on in the test, which renders the page alone.
  UI_catchSecondTaps();
  const choices = ["Red", "Blue"].map((label) => ({ id: label, label }));
  // Twenty questions are more than one screen holds, so the page can scroll on after an answer.
  const colours = Array.from({ length: 20 }, (_, at): FlowElement => {
    return { id: `colour-${at}`, type: "radio", label: `Colour ${at}`, choices };
  });
  await startReport(section("root", [step("only", colours)]));
  const choice = page.getByText("Blue").first();
  await expect.element(choice).toBeVisible();
  // Without a fixed height the page would grow with its content and not scroll within itself.
  document.querySelector<HTMLElement>(".AppCore__page__Page")!.style.height = "100vh"; // as in the app
  await choice.click();
  await expect.element(page.getByRole("group", { name: "Colour 0" })).not.toBeInViewport();
  // The second tap falls where the first did, but another question has moved there. It must reach
  // nothing that belongs to a question.
  expect(tapAgain().closest("[role=group]")).toBeNull();
});

test("a sub-task whose workflow is missing does not keep its parent from opening", async () => {
  const flow = section("root", [
    step("only", [{ id: "repairs", type: "flow", label: "Repairs", procedure: 5, workflow: 4 }]),
  ]);
  const id = await startReport(flow);
  const parent = (await flowReports().get(id))!;
  // A copy of the parent's row serves as the sub-task. Its workflow 99 has not been stored, so the
  // page cannot read its flow.
  await flowReports().put({ ...parent, id: "repair", parentClientId: id, workflow: { id: 99, version: 1 } });
  // The answer is what ties the sub-task to its question; the row alone would not show up there.
  await giveAnswer(id, "repairs", "reports", ["repair"]);
  // The page has read the report before the sub-task was added. Leaving and opening it again makes
  // it read anew.
  hashHistory.replace("/");
  await expect.element(done).not.toBeInTheDocument();
  hashHistory.replace(`/flow/execute/${id}`);
  await expect.element(done).toBeEnabled();
  await done.click();
  // A sub-task that cannot be read still counts as unfinished.
  await expect.element(page.getByText("All subtasks must be completed")).toBeVisible();
});

// Each case names the report that gets a late answer and the status of the lowest one. In the
// first, "part" is still open; in the second, both are completed but "repair" was changed
// afterwards.
test.each([
  ["something is open below its sub-task", "part", "open"],
  ["its sub-task was changed after its end", "repair", "completed"],
] as const)("a report is not finished while %s", async (_, changed, status) => {
  const repairs = { id: "repairs", type: "flow", label: "Repairs", procedure: 5, workflow: 4 } as const;
  const id = await startReport(section("root", [step("only", [repairs, remarks])]));
  // Makes a chain of three reports: the parent, "repair" below it and "part" below that. Both
  // lower ones name the parent as their progenitor.
  const below = { ...(await flowReports().get(id))!, progenitorClientId: id };
  await flowReports().bulkPut([
    { ...below, id: "repair", parentClientId: id },
    { ...below, id: "part", parentClientId: "repair" },
  ]);
  await giveAnswer(id, "repairs", "reports", ["repair"]);
  await giveAnswer("repair", "repairs", "reports", ["part"]);
  // Both get the answer that marks the end of their root section, so that what follows is what
  // makes the difference.
  for (const done of ["part", "repair"]) await giveAnswer(done, "root", "section", "completed");
  // Given after the completion, so it is the later of the two answers in the changed report.
  await giveAnswer(changed, "remarks", "text-capture", "Late");
  // "repair" is completed in both cases. Its status alone therefore must not be enough to let the
  // parent finish.
  await flowReports().update("repair", { status: "completed" });
  await flowReports().update("part", { status });
  hashHistory.replace("/");
  await expect.element(done).not.toBeInTheDocument();
  hashHistory.replace(`/flow/execute/${id}`);
  await expect.element(done).toBeEnabled();
  await done.click();
  await expect.element(page.getByText("All subtasks must be completed")).toBeVisible();
  // Both cases use the same two ids. Answers left over from the first would count in the second.
  await flowAnswers().where("report").anyOf("repair", "part").delete();
});

test("an action that a colleague has done is not filled in once more, and what was typed stays", async () => {
  await cleanup();
  // The person's own action is open and belongs to the scheduled work "oil", which a colleague has
  // finished.
  const begun = { id: "mine", status: "open", scheduledInstanceId: "oil", flow: section("root", []) };
  await flowActionReports().put({ ...begun, startDate: new Date(), scheduledInstance: {} } as any);
  // The work is to be done once by anybody, so a colleague's report settles it for this person
  // too.
  await scheduledInstances().put({ id: "oil", workflow: -1, oncePer: "onlyOnce", startDate: 0 } as any);
  await doneReports().put({ clientId: "colleague's", scheduledInstance: "oil", author: 2 } as any);
  const params = { reportId: "mine", scheduleInstanceId: "oil" };
  await render(<Flow_ActionExecutionPage params={params} location={{ pathname: "", query: {} }} />);
  await expect.poll(hashHistory.current).toBe("/action/oil");
  // The begun action is still stored, though the page has led away from it.
  expect(await flowActionReports().count()).toBe(1);
});

test("whoever leaves an action before it is found to be finished stays where they are", async () => {
  await cleanup();
  // Holds back the first read of the page, so that it can be left before the result is known.
  const release = holdRows("flowActionReports");
  const params = { reportId: "finished", scheduleInstanceId: "oil" };
  const shown = await render(
    <Flow_ActionExecutionPage params={params} location={{ pathname: "", query: {} }} />,
  );
  // Takes the page away before the address changes, as leaving does in the app.
  await shown.unmount();
  hashHistory.push("/search");
  await release();
  await flowActionReports().count(); // comes after what the page reads
  await settled();
  // The report is not found, which would lead to the action. That step must not be taken for
  // someone who is no longer on the page.
  expect(hashHistory.current()).toBe("/search");
});

test("a report that nobody knows is not found, and To-do does not lead there again", async () => {
  // Sets up the router with a known report first; the unknown one is then opened by its address.
  await startReport(section("root", []));
  hashHistory.push("/flow/execute/unknown");
  await expect.poll(hashHistory.current).toBe("/not-found");
  const openTodo = vi.fn();
  // The page sets itself as the place where To-do leads. That the fallback is called shows that
  // this has been taken back.
  todoReturn.consume(openTodo);
  expect(openTodo).toHaveBeenCalled();
});
