/*
 * Checks how a person gets out of a section or a report: what Back and Done write, which service
 * they call next, and when Done stops instead. The tests open a report on fake services, run
 * `completeSection` or `goBack`, and read the outcome from the recorded `calls`, the store, or
 * both. `calls` is mostly compared whole and in order, so an extra write or route fails a test as
 * surely as a lacking one. Where timing matters, a promise that the test ends by hand keeps a
 * write open, and what happens between starting Done and ending that promise is the case under
 * test.
 */
import { expect, test, vi } from "vitest";
import type { FlowAnswer } from "../../../engine/answer-model.ts";
import { answer } from "../../../engine/test-flow.ts";
import { answerElement } from "./answering.ts";
import type { Execution, ExecutionServices } from "./execution.ts";
import { completeSection, goBack } from "./leaving.ts";
import { element, flowOf, nested, openReport, reportOf } from "./test-execution.ts";

/**
 * The only required element: `named` is all that the root section needs to pass validation, while
 * the rope in the deck may stay empty.
 */
const name = element("name", "text-capture", { required: true });
const deck = nested("deck", element("rope", "text-capture"));
const flow = flowOf(name, deck);
const named = [answer("name", "text-capture", "Pier")];
/**
 * Spread into the report. A `parentClientId` is what makes Back and Done of the root section lead
 * to the parent report instead of out.
 */
const subTask = { parentClientId: "parent" };
const done = ["writeAnswer", "root", "completed"];
const told = ["tellNotCompleted"];

/** Leaves the shown section as the page does. */
function goTo(execution: Execution, sectionId: string | undefined): void {
  execution.place = { sectionId };
  // Set only while a Done can still be stopped by leaving. At other times it is null and going
  // elsewhere just changes the place.
  execution.giveUpDone?.();
}

test.each([
  ["a nested section", {}, "deck", ["routeToExecutionPage", "report", { sectionId: "root" }]],
  [
    "a nested section of a sub-task",
    subTask,
    "deck",
    ["routeToExecutionPage", "report", { sectionId: "root" }],
  ],
  ["a sub-task", subTask, "root", ["routeToExecutionPage", "parent", { comingFromSubTask: "report" }]],
  ["a report", {}, undefined, ["routeBack"]],
])("Back leads out of %s, and writes nothing", async (_, own, sectionId, call) => {
  const { execution, calls } = await openReport(reportOf(flow, own), { place: { sectionId } });
  await goBack(execution);
  // The whole list is compared, so a "writeAnswer" before the routing would fail here.
  expect(calls).toEqual([call]);
});

test("Done stops at what is missing, says so, and writes nothing", async () => {
  const { execution, calls } = await openReport(reportOf(flow));
  await completeSection(execution);
  expect(calls).toEqual([]);
  expect(execution.store.getState()).toMatchObject({
    showValidation: true,
    target: { elementId: "name", takeFocus: true },
  });
});

test("Done asks what only people can tell once nothing is missing, and Back asks nothing", async () => {
  const { execution, calls } = await openReport(reportOf(flow));
  // True means that the question is still open, which holds up Done; false lets it pass.
  const ask = vi.fn(() => true);
  execution.openQuestions.set("pad", ask);
  await completeSection(execution);
  await goBack(execution);
  // The first Done returned at the missing name, before it came to the open questions, and
  // `goBack` does not look at them.
  expect(ask).not.toHaveBeenCalled();

  // Puts the answer straight into the load, past the storage, so that `calls` gets no
  // "writeAnswer" for it.
  execution.store.loads.answers.update(() => named);
  await completeSection(execution);
  expect(execution.store.getState().target).toMatchObject({ elementId: "pad", takeFocus: true });
  // The one entry stems from the Back above; the Done that asked has added nothing.
  expect(calls).toEqual([["routeBack"]]);
  ask.mockReturnValue(false);
  await completeSection(execution);
  expect(calls).toEqual([["routeBack"], done, ["onDone"]]);
});

test("Done of a nested section completes it and leads to the section around it", async () => {
  // The required name in the root section is unanswered here, yet the deck can be completed: only
  // failures of the shown section count.
  const { execution, calls } = await openReport(reportOf(flow), { place: { sectionId: "deck" } });
  await completeSection(execution);
  expect(calls).toEqual([
    ["writeAnswer", "deck", "completed"],
    ["routeToExecutionPage", "report", { sectionId: "root" }],
  ]);
});

test("Done of a sub-task hands over when it was completed, and leads to its parent", async () => {
  const { execution, calls, stored } = await openReport(reportOf(flow, subTask), { answers: [...named] });
  await completeSection(execution);
  // The last stored answer is the "completed" one of the root section. Its timestamp reaches the
  // summary only because Done summarises again after writing it.
  const completedDate = stored.at(-1)!.timestamp;
  expect(calls).toEqual([
    done,
    ["markReportAsCompleted", "report", expect.objectContaining({ completedDate })],
    ["routeToExecutionPage", "parent", { comingFromSubTask: "report" }],
  ]);
});

test("a report whose finishing failed is finished by the next Done", async () => {
  const onDone = vi.fn().mockRejectedValueOnce(new Error("Disk full")).mockResolvedValue(undefined);
  const { execution } = await openReport(reportOf(flow), { answers: [...named], onDone });
  await completeSection(execution);
  expect(execution.store.getState().done.status).toBe("rejected");
  // Two taps at once: the second returns because `done` is in progress. With the failed attempt
  // that makes two calls of `onDone`; without that guard it would be three.
  await Promise.all([completeSection(execution), completeSection(execution)]);
  expect(execution.store.getState().done.status).toBe("resolved");
  expect(onDone).toHaveBeenCalledTimes(2);
});

test("Done of a report whose photos find no room on the device lets the person choose", async () => {
  // Shared by both pages below, so the indexes run on: 0 and 1 belong to the first page, 2 to the
  // second.
  const asked: Parameters<ExecutionServices["tellOfFullDevice"]>[0][] = [];
  const full = { keepsAllFiles: async () => false, tellOfFullDevice: (choices: any) => asked.push(choices) };
  const { execution, calls } = await openReport(reportOf(flow), { answers: [...named], ...full });
  await completeSection(execution);
  expect(calls).toEqual([]);
  asked[0]!.onTryAgain();
  await expect.poll(() => asked.length).toBe(2);
  expect(calls).toEqual([]);
  // The question is put before its Done is over, and a Done started during another returns without
  // effect. Choosing earlier could therefore be lost.
  await expect.poll(() => execution.store.getState().done.status).toBe("resolved");
  // Passes `acceptsFullDevice`, which skips the check of the files; `keepsAllFiles` would still
  // say false.
  asked[1]!.onFinish();
  await expect.poll(() => calls).toEqual([done, ["onDone"]]);

  const left = await openReport(reportOf(flow), { answers: [...named], ...full });
  await completeSection(left.execution);
  left.leave();
  asked[2]!.onFinish(); // the question outlasts the page
  await expect.poll(() => left.calls).toEqual([told]);
});

test("Done waits for what is being written, also for an answer that follows a file", async () => {
  const { execution, calls } = await openReport(reportOf(flow));
  const give = (value: string) => (base: object) => ({ ...base, type: "text-capture", value }) as FlowAnswer;
  let end = () => {};
  const file = new Promise<void>((resolve) => {
    end = resolve;
  });
  // The answer starts only after the file has ended, when Done is already waiting. Had Done waited
  // for the file alone, the name would be missing and validation would stop it.
  void execution.writes.track(file).then(() => answerElement(execution, name, give("ok")));
  const completed = completeSection(execution);
  end();
  await completed;
  expect(calls).toEqual([["writeAnswer", "name", "ok"], done, ["onDone"]]);
});

test("Done and Back first write what the storage refused, and stay for as long as it does", async () => {
  let isFull = true;
  const written: unknown[] = [];
  // Replaces the fake that records into `calls`, hence the separate list `written`.
  const writeAnswer = async ({ value }: FlowAnswer) => {
    if (isFull) throw new Error("Disk full");
    written.push(value);
  };
  // With `named` the section passes validation from the start, so the refused write is all that
  // can hold up Done.
  const { execution, calls } = await openReport(reportOf(flow), { answers: [...named], writeAnswer });
  const text = (base: object) => ({ ...base, type: "text-capture", value: "Pier 4" }) as FlowAnswer;
  await expect(answerElement(execution, name, text)).rejects.toThrow("Disk full");
  await completeSection(execution);
  await goBack(execution);
  expect([written, calls]).toEqual([[], []]);
  isFull = false;
  await completeSection(execution);
  await goBack(execution);
  // The held answer goes before the completion, and the later Back finds nothing left to write.
  expect(written).toEqual(["Pier 4", "completed"]);
  expect(calls.map(([call]) => call)).toEqual(["onDone", "routeBack"]);
});

test("Done stops when an answer cannot be written, and when the person has gone on meanwhile", async () => {
  const failing = await openReport(reportOf(flow), { answers: [...named] });
  const lost = failing.execution.writes.track(Promise.reject(new Error("Disk full")));
  // Handles the rejection on this promise, which would otherwise surface as unhandled and fail the
  // run.
  lost.catch(() => {});
  await completeSection(failing.execution);
  expect(failing.execution.store.getState().done.status).toBe("rejected");

  const left = await openReport(reportOf(flow), { answers: [...named] });
  const completed = completeSection(left.execution);
  goTo(left.execution, "deck");
  await completed;
  expect([failing.calls, left.calls]).toEqual([[told], [told]]);
});

test.each([
  ["is stored", [done, ["onDone"]]],
  ["cannot be stored", [told]],
])(
  "whoever goes on while Done waits for a film that %s is told at once, and can tap Done again",
  async (outcome, next) => {
    const { execution, calls } = await openReport(reportOf(flow), { answers: [...named] });
    let end = () => {};
    const film = new Promise<void>((resolve, reject) => {
      end = outcome === "is stored" ? resolve : () => reject(new Error("Disk full"));
    });
    execution.writes.track(film).catch(() => {});
    const completed = completeSection(execution);
    goTo(execution, "deck");
    // Resolves although the film is still pending, because leaving wins the race inside Done.
    await completed;
    expect(calls).toEqual([told]);
    goTo(execution, undefined);
    // The first Done still hangs on the same film. Once that ends, it must see that it was given
    // up, or the completion would be written twice.
    const completedNext = completeSection(execution);
    end();
    await completedNext;
    expect(calls).toEqual([told, ...next]);
  },
);

// The flag follows from when Done clears `giveUpDone`: before the last step of a report or
// sub-task, and before the write of a nested section. Leaving after that stops no completion, so
// nothing is told.
test.each<[string, isTold: boolean, own: object, sectionId: string | undefined, keyof ExecutionServices]>([
  ["a report's files are looked at", true, {}, undefined, "keepsAllFiles"],
  ["the end of a report is written", true, {}, undefined, "writeAnswer"],
  ["a report is being finished", false, {}, undefined, "onDone"],
  ["a sub-task is being completed", false, subTask, undefined, "markReportAsCompleted"],
  ["the end of a nested section is written", false, {}, "deck", "writeAnswer"],
])("whoever leaves while %s stays there, and reads that Done stopped: %s", async (...given) => {
  const [, isTold, own, sectionId, service] = given;
  const leave = async () => {
    // `opened` is assigned further down; this runs only once Done calls the service, when it is
    // set.
    goTo(opened.execution, "elsewhere");
    return true;
  };
  const opening = { answers: [...named], place: { sectionId }, [service]: leave };
  const opened = await openReport(reportOf(flow, own), opening);
  await completeSection(opened.execution);
  // Any route would show up here, so an empty list also proves that nobody is pulled away from
  // where they went.
  expect(opened.calls.filter(([call]) => call !== "writeAnswer")).toEqual(isTold ? [told] : []);
});

test("whoever leaves while a report is being finished is told if that fails", async () => {
  const onDone = async () => {
    // Leaving alone tells nothing at this stage; the message comes from the error that follows.
    opened.leave();
    throw new Error("Disk full");
  };
  const opened = await openReport(reportOf(flow), { answers: [...named], onDone });
  await completeSection(opened.execution);
  expect(opened.calls).toEqual([done, told]);
});

test("Done waits for a file also when the person has left and come back meanwhile", async () => {
  const first = await openReport(reportOf(flow), { answers: [...named] });
  let end = () => {};
  void first.execution.writes.track(
    new Promise<void>((resolve) => {
      end = resolve;
    }),
  );
  first.leave();
  // A second page on the same report, with an execution of its own. It has to wait for a file that
  // was tracked through the first one.
  const { execution, calls } = await openReport(reportOf(flow), { answers: [...named] });
  const completed = completeSection(execution);
  // Gives a Done that does not wait the time to show itself in `calls`.
  await new Promise((resolve) => setTimeout(resolve, 20));
  expect(calls).toEqual([]);
  end();
  await completed;
  expect(calls).toEqual([done, ["onDone"]]);
});
