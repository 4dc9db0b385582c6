/*
 * Checks what a report page does from entering to leaving: loading, following updates, and finding
 * the way back from a sub-task. The fake `followReport` and `followUploads` hand their callback to
 * the test as `publish`, which then plays the part of the sync. Updates that need a fetch show up
 * later, so those expectations poll with `vi.waitFor`, while plain merges are checked at once.
 * Some fakes return a variable that the test changes between updates, which proves that the page
 * has really fetched again.
 */
import { expect, test, vi } from "vitest";
import type { ReportUpdate } from "../../../domain/reports/report-updates.ts";
import { answer } from "../../../engine/test-flow.ts";
import type { UploadRecord } from "../../../storage/rows/upload.ts";
import { answerElement } from "./answering.ts";
import { newExecution } from "./execution.ts";
import { enterReport } from "./loading.ts";
import { element, fakeServices, flowOf, nested, openReport, reportOf } from "./test-execution.ts";

const subTasks = element("cranes", "flow");
const flow = flowOf(nested("deck", subTasks));
/**
 * The element "cranes" lists the sub-task "crane-4"; this answer is the only link from the
 * sub-task back to the section "deck".
 */
const answers = [answer("cranes", "reports", ["crane-4"])];

test("a page that was left loads nothing more, and follows nothing", async () => {
  // Keeps the report pending until the test lets it arrive, so that leaving falls in the middle of
  // the load.
  let arrive = (_: ReturnType<typeof reportOf>) => {};
  const fetchReport = () =>
    new Promise<ReturnType<typeof reportOf>>((resolve) => {
      arrive = resolve;
    });
  const fetchUserProfiles = vi.fn(async () => []);
  const unfollow = vi.fn();
  const { services } = fakeServices(null, [], {
    fetchReport,
    fetchUserProfiles,
    followReport: () => unfollow,
    followUploads: () => unfollow,
  });
  const execution = newExecution(services, {});
  // `enterReport` returns the function that leaves the page, and it is called right away.
  enterReport(execution)();
  arrive(reportOf(flow));
  // Lets the promise callbacks that are due run first; otherwise the check below would pass merely
  // by being too early.
  await new Promise(setImmediate);
  expect(fetchUserProfiles).not.toHaveBeenCalled();
  // Once for the report and once for the uploads, which share this mock.
  expect(unfollow).toHaveBeenCalledTimes(2);
});

test("whoever comes from a sub-task is taken to the section that lists it, then to its element", async () => {
  const comingFromSubTask = "crane-4";
  // No section is given, so the place found, "deck", differs from the shown one and the page
  // routes. It passes `comingFromSubTask` on, since the page it leads to needs it to find the
  // element.
  const elsewhere = await openReport(reportOf(flow), { answers, place: { comingFromSubTask } });
  const deck = { sectionId: "deck", comingFromSubTask };
  expect(elsewhere.calls).toEqual([["routeToExecutionPage", "report", deck]]);
  const there = await openReport(reportOf(flow), { answers, place: deck });
  expect(there.calls).toEqual([]);
  expect(there.execution.store.getState().target).toEqual({ elementId: "cranes" });
});

test("the page follows its report, its root and its sub-tasks", async () => {
  let publish = (_: ReportUpdate) => {};
  // Read anew at each fetch, so assigning another object changes what the next fetch brings.
  let crane: any = { id: "crane-4", status: "completed" };
  const { execution, answers: current } = await openReport(
    reportOf(flow, { parentClientId: "parent", progenitorClientId: "harbour" }),
    {
      answers: [...answers, answer("rope", "text-capture", "old")],
      followReport: (onUpdate) => {
        publish = onUpdate;
        return () => {};
      },
      fetchSubtask: async () => crane,
    },
  );
  const report = () => execution.store.loads.report.mustGet()!;
  // "harbour" is the root report: only `progenitorOpenState` may change, and the report's own
  // state stays "open".
  publish({ type: "OpenStateChangeUpdate", reportId: "harbour", openState: "completed" });
  publish({ type: "OpenStateChangeUpdate", reportId: "other", openState: "cancelled" });
  expect(report()).toMatchObject({ openState: "open", progenitorOpenState: "completed" });
  publish({ type: "OpenStateChangeUpdate", reportId: "report", openState: "cancelled" });
  expect(report().openState).toBe("cancelled");

  const changed = { ...answer("rope", "text-capture", "new"), id: "rope@1" };
  // The same element but another report: its value "else" must not get into the answers.
  publish({
    type: "NewAnswersUpdate",
    reportId: "other",
    newAnswers: [answer("rope", "text-capture", "else")],
  });
  publish({ type: "NewAnswersUpdate", reportId: "report", newAnswers: [changed] });
  expect(current().map(({ value }) => value)).toEqual([["crane-4"], "new"]);

  publish({ type: "ReportSynced", reportId: "crane-4", parentClientId: "report" });
  // Compares by identity, so the summary must be the very object that was fetched.
  await vi.waitFor(() => expect(report().subtaskReports.get("crane-4")).toBe(crane));
  crane = { id: "crane-4", status: "open" };
  // This type of update refetches only sub-tasks that the page knows, so it depends on the sync
  // above having brought in "crane-4".
  publish({ type: "OpenStateChangeUpdate", reportId: "crane-4", openState: "open" });
  await vi.waitFor(() => expect(report().subtaskReports.get("crane-4")).toBe(crane));
});

test("a sub-task that was started in another tab holds up its report here, too", async () => {
  let publish = (_: ReportUpdate) => {};
  const { execution } = await openReport(reportOf(flow), {
    followReport: (onUpdate) => {
      publish = onUpdate;
      return () => {};
    },
    // Answers with an open sub-task for whatever id is asked, so the entry below can only come
    // from the id in the new answer.
    fetchSubtask: async (_, id) => ({ id, status: "open" }) as any,
  });
  publish({ type: "NewAnswersUpdate", reportId: "report", newAnswers: answers });
  const known = () => execution.store.loads.report.mustGet()!.subtaskReports;
  await vi.waitFor(() => expect(known().get("crane-4")?.status).toBe("open"));
});

test("an answer that the server refused gives way to the one before it, and not to one on its way", async () => {
  let publish = (_: ReportUpdate) => {};
  const {
    execution,
    stored,
    answers: current,
  } = await openReport(reportOf(flow), {
    followReport: (onUpdate) => {
      publish = onUpdate;
      return () => {};
    },
  });
  const give = (id: string, value: string) =>
    answerElement(execution, { id }, (base) => ({ ...base, type: "text-capture", value }));
  await give("rope", "sent");
  await give("rope", "refused");
  expect(current().map(({ value }) => value)).toEqual(["refused"]);
  // Takes the refused answer out of the storage before the update is published, so that reading
  // anew finds "sent" as the last answer for the rope.
  const refused = stored.pop()!;
  let end = () => {};
  // Writes hang from here on: the answer for the sail is on the page but not in the storage. If
  // the page simply took over what it reads, that answer would vanish.
  execution.services.writeAnswer = () =>
    new Promise((resolve) => {
      end = resolve;
    });
  const sail = give("sail", "on its way");
  publish({ type: "AnswersRefused", reportId: "report", answers: [refused] });
  await vi.waitFor(() => expect(current().map(({ value }) => value)).toEqual(["sent", "on its way"]));
  // Ends the hanging write, so that nothing is left pending when the test is over.
  end();
  await sail;
});

test("what changes while the page loads is not missed, and file metadata may follow its answer", async () => {
  const update = { reportId: "report", newAnswers: [answer("plan", "files-select", ["file"])] };
  let publish = (_: ReportUpdate) => {};
  const meta = new Map<string, any>();
  const { execution, answers: current } = await openReport(reportOf(flow), {
    followReport: (onUpdate) => {
      publish = onUpdate;
      // Publishes while the page is still subscribing, before the load starts. The update has to
      // be held back and applied after the load, or the loaded answers would replace it.
      onUpdate({ type: "NewAnswersUpdate", ...update });
      return () => {};
    },
    // Gives a copy each time. Adding to `meta` later thus reaches the page only through another
    // fetch.
    fetchFilesMetaData: async () => new Map(meta),
  });
  expect(current()).toEqual(update.newAnswers);
  meta.set("file", { fileName: "plan.pdf" });
  // Carries no answers itself. The page fetches the metadata again because one of its own answers
  // is of type "files-select".
  publish({ type: "ReportSynced", reportId: "report", parentClientId: null });
  await vi.waitFor(() => expect(execution.store.loads.filesMetaData.mustGet()).toEqual(meta));
});

test("changes of uploads join those that were loaded", async () => {
  const upload = (fileId: string, status: string) => ({ status, fileUploadData: { fileId } }) as UploadRecord;
  let publish = (_: UploadRecord[]) => {};
  const { execution } = await openReport(reportOf(flow), {
    fetchUploads: async () => [upload("a", "Uploaded"), upload("b", "UploadUploadingFile")],
    followUploads: (onChange) => {
      publish = onChange;
      return () => {};
    },
  });
  // "b" is known and changes its status, "c" is new, and "a" is not mentioned and must stay.
  publish([upload("b", "Uploaded"), upload("c", "UploadInvalid")]);
  const shown = execution.store.loads.uploads
    .mustGet()
    .map(({ status, fileUploadData }) => [fileUploadData.fileId, status]);
  // Three entries, not four: the changed "b" takes the place of the old one instead of joining it.
  expect(shown).toEqual([
    ["a", "Uploaded"],
    ["b", "Uploaded"],
    ["c", "UploadInvalid"],
  ]);
});
