/*
 * Checks a flow step of a visit from its page down to the stored report: how its answers are
 * copied, when the step is finished or opened again, and where the user ends up. Every test begins
 * with a new visit of two flow steps and a form, though some replace it with their own. Answers
 * are first stored on their own and reach the open report only through a copy, so tests that read
 * the report first cause one.
 */
import { beforeAll, beforeEach, expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { cleanup, render } from "vitest-browser-react";
import { settled } from "../../../test/settled.ts";
import { QuietClientLogger } from "../../base/log/logger.ts";
import { giveAnswer, holdRows } from "../../domain/reports/test-reports.ts";
import { Acti_copyFlowAnswersToOpenReport } from "../../domain/visits/copy-flow-answers.ts";
import { fetchStepReport } from "../../domain/visits/flow-step/step-report.ts";
import { Acti_reopenLeftSteps } from "../../domain/visits/left-steps.ts";
import { Acti_finishTask } from "../../domain/visits/steps.ts";
import { openDeviceWithShop, startVisit } from "../../domain/visits/test-visit.ts";
import { ActivityStore, endShownVisit } from "../../domain/visits/visit-store.ts";
import { section, step } from "../../engine/test-flow.ts";
import { hashHistory } from "../../router/history.ts";
import { Rout_toFlowActivity } from "../../router/routes/activity.ts";
import { Shared_registerElements } from "../../shared/register.ts";
import { flowAnswers } from "../../storage/main-db/main-db.ts";
import { Rpts_openReportChange, Rpts_openReportRead } from "../../storage/main-db/open-report.ts";
import { Acti_FlowExecutionPage } from "./flow-execution-page.tsx";

const [handOver, check, form] = [101, 102, 103];

/**
 * The id serves as element id and label, so the answers of two steps can be told apart by key, as
 * "watch" and "tide".
 */
const flowWith = (id: string) =>
  section(
    `root of ${id}`,
    [
      step("only", [
        { id, type: "text-capture", label: id },
        { id: `${id} repair`, type: "flow", label: "Repair", procedure: 5, workflow: 4 },
      ]),
    ],
    { label: undefined },
  );

beforeAll(async () => {
  Shared_registerElements();
  await openDeviceWithShop();
});
beforeEach(async () => {
  await cleanup();
  await startVisit([
    { id: handOver, type: "flow", flow: flowWith("watch") },
    { id: check, type: "flow", flow: flowWith("tide") },
    { id: form, type: "form" },
  ]);
});

const visitId = () => ActivityStore.get().visitId!;
/**
 * Expects an open report that already has answers; before a first copy there may be none to read.
 */
const answers = async () => (await Rpts_openReportRead())!.exhaustiveAnswers!;

async function showStep(stepId: number, reportId = visitId()): Promise<void> {
  Rout_toFlowActivity(reportId, stepId);
  // The page is rendered without the router, so it gets its parameters here, with the step id as
  // text, as an address would carry it.
  const params = { reportId, actionTypeId: String(stepId) };
  await render(<Acti_FlowExecutionPage params={params} location={{ pathname: "", query: {} }} />);
}

test("the answers of a flow step are the visit's, and finish the step also after a restart", async () => {
  await showStep(handOver);
  await expect.element(page.getByRole("heading", { level: 1, name: `STEP ${handOver}` })).toBeVisible();
  await expect.element(page.getByRole("button", { name: "Repair" })).toBeDisabled();
  await page.getByRole("textbox", { name: "watch" }).fill("Ben");
  await page.getByRole("button", { name: "Done" }).click();
  // Polled, because the page copies the answers and finishes the step before it moves on.
  await expect.poll(() => location.hash).toBe("#/activity/12/selectAction");
  expect(await answers()).toMatchObject({
    watch: { label: "watch", value: { value: "Ben" }, activityIds: { activity: handOver } },
  });
  // Finishing the first step also selects the second.
  expect((await Rpts_openReportRead())!.workflow.activities).toMatchObject([
    { completed: true },
    { selected: true },
    {},
  ]);
});

test("a step whose answers lead in a circle leaves the way back, and holds up no other step's answers", async () => {
  // The last argument names the step that follows, here the step itself, which closes the circle.
  const circle = step("only", [{ id: "watch", type: "text-capture", label: "watch" }], "only");
  await startVisit([
    { id: handOver, type: "flow", flow: section("root", [circle]) },
    { id: check, type: "flow", flow: flowWith("tide") },
  ]);
  // Belongs to the other step, whose page is never opened; the copy made by Back has to bring it
  // over all the same.
  await giveAnswer(visitId(), "tide", "text-capture", "High");
  await showStep(handOver);
  await expect.element(page.getByRole("alert")).toBeVisible();
  await page.getByRole("button", { name: "Back" }).click();
  await expect.poll(() => location.hash).toBe("#/activity/12/selectAction");
  expect(Object.keys(await answers())).toEqual(["tide"]);
});

test("whoever goes elsewhere while the answers of a flow step are being copied stays there", async () => {
  await showStep(handOver);
  const back = page.getByRole("button", { name: "Back" });
  await expect.element(back).toBeVisible();
  // Keeps the page's copy waiting, so that the user can be gone before it ends.
  const release = holdRows("openReports");
  await back.click();
  await cleanup();
  hashHistory.replace("/search");
  await release();
  await Acti_copyFlowAnswersToOpenReport(new QuietClientLogger(), visitId()); // comes after the page's own copy
  // Gives a late change of page the time to happen, since the check below would otherwise pass too
  // early.
  await settled();
  expect(hashHistory.current()).toBe("/search");
});

test("the phone's Back comes to no step of a visit that is over, but to the open one", async () => {
  const reported = vi.spyOn(console, "error");
  // An id that is not the open visit's, so the page has to lead to the visit that is open.
  await showStep(handOver, "sent before");
  await expect.poll(() => location.hash).toBe("#/activity/12/selectAction");
  // Coming to a visit that is over is an ordinary case and must not be reported as an error.
  expect(reported).not.toHaveBeenCalled();
});

test("a step of the visit that another tab has begun stays on show", async () => {
  const begun = visitId();
  // Takes the visit out of what this tab shows, while it stays open in storage. The page must find
  // it again by itself.
  endShownVisit();
  await showStep(handOver, begun);
  await expect.poll(visitId).toBe(begun);
  expect(location.hash).toContain(begun);
});

test("a finished step whose required answer is taken back is open again", async () => {
  const asked = step("only", [{ id: "watch", type: "text-capture", label: "watch", required: true }]);
  await startVisit([{ id: handOver, type: "flow", flow: section("root", [asked]) }]);
  // Finished before anything is answered, so the first check below also shows that a step with its
  // answer is not opened again.
  await Acti_finishTask(handOver);
  const isDoneWith = async (answer: string) => {
    await giveAnswer(visitId(), "watch", "text-capture", answer);
    await Acti_reopenLeftSteps(); // as the list of steps does
    return (await Rpts_openReportRead())!.workflow.activities[0]!.completed;
  };
  expect(await isDoneWith("Ben")).toBe(true);
  expect(await isDoneWith("")).toBe(false);
});

test("a copy replaces what the flow steps have said before, and nothing else", async () => {
  const logger = new QuietClientLogger();
  // One answer belongs to the form step and the other names no step at all; a copy must leave both
  // as they are.
  await Rpts_openReportChange(visitId(), (visit) => ({
    ...visit,
    exhaustiveAnswers: { ofForm: { activityIds: { activity: form } }, ofNobody: {} },
  }));
  await giveAnswer(visitId(), "watch", "text-capture", "Ben");
  await giveAnswer(visitId(), "tide", "text-capture", "High");
  await Acti_copyFlowAnswersToOpenReport(logger);
  expect(Object.keys(await answers())).toEqual(["ofForm", "ofNobody", "watch", "tide"]);
  // With its stored answer gone, "watch" must also leave the report at the next copy: the answers
  // of flow steps are replaced, not merged.
  await flowAnswers()
    .filter(({ element }) => element === "watch")
    .delete();
  await Acti_copyFlowAnswersToOpenReport(logger);
  expect(Object.keys(await answers())).toEqual(["ofForm", "ofNobody", "tide"]);
});

// Each row spoils one thing: the visit's id, the step's id, or the kind of step. Where the visit
// is undefined, the open one is used.
test.each<[string, visit: string | undefined, step: number | null]>([
  ["Requested report not open", "another", handOver],
  ["Cannot find requested actionType", undefined, null],
  ["ActionType is not a flow activity", undefined, form],
])("the page of a step does not open: %s", async (message, visit, step) => {
  await expect(fetchStepReport(visit ?? visitId(), step)).rejects.toThrow(message);
});
