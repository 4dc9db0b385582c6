/*
 * Runs syncOngoingReports against a fake server whose handlers each test replaces, and checks what
 * is requested, what is stored and what open pages are told. Handlers often write to the database
 * or change the sign-in themselves, to stand for what happens during a request. The database and
 * the list of updates are shared by the tests and emptied before each, while the workflows and the
 * one subscription last for the whole file. Several tests sync more than once, since the stored
 * rows decide what the next run still has to do.
 */
import { beforeAll, beforeEach, expect, test } from "vitest";
import { acme, ann, ben, openDatabases, setSignIn } from "../../../../test/signed-in-device.ts";
import { statusOf, store } from "../../../../test/uploading-device.ts";
import { HttpError } from "../../../api/http-error.ts";
import { QuietClientLogger } from "../../../base/log/logger.ts";
import { DS_setData } from "../../../base/store/data-store.ts";
import type { FlowAnswer } from "../../../engine/answer-model.ts";
import { answer, section, start, step } from "../../../engine/test-flow.ts";
import { IDB_workflowsWrite } from "../../../storage/legacy-db/repositories.ts";
import { doneReports, filesMeta, flowAnswers, flowReports, posts } from "../../../storage/main-db/main-db.ts";
import type { FlowReport } from "../../../storage/rows/flow-report.ts";
import type { SyncFlowWorkflow } from "../../workflows/flow-workflow.ts";
import { type ReportUpdate, ReportUpdateBus } from "../report-updates.ts";
import { runWithFakeServer } from "./fake-server.ts";
import { syncOngoingReports } from "./ongoing-reports.ts";

/**
 * A report that the server already has, with one accepted collaborator. Tests that need colleagues
 * or something left to upload override these fields.
 */
const report = (own: Partial<FlowReport> = {}) =>
  ({
    id: "report",
    status: "open",
    uploadState: "uploaded",
    collaborators: { invited: [], accepted: [ann.id] },
    startDate: start,
    lastSyncTime: new Date(0),
    title: null,
    workflow: { id: 4, version: 1 },
    procedure: { id: 5, name: "Harbour" },
    subjectUnitId: null,
    parentClientId: null,
    progenitorClientId: null,
    ...own,
  }) as FlowReport;

/**
 * Says nothing of the upload state: spread over the default row, it gives a completed report that
 * is still "uploaded".
 */
const completed = { status: "completed", completedDate: start } as const;
const waits = { uploadState: "pendingUpload" } as const;
/**
 * Gives a handler that throws when it is called, not at once. Status 400 stands for a refusal;
 * tests of a server in trouble pass 500 or 503.
 */
const refuse =
  (message: string, status = 400) =>
  () => {
    throw new HttpError(message, status);
  };
const stored = (id = "report") => flowReports().get(id);
/**
 * Keyed by the answer's id, which is made of element and time: an answer to "a" at time 1 is
 * "a@1".
 */
const storedAnswers = async () =>
  Object.fromEntries((await flowAnswers().toArray()).map(({ id, ...row }) => [id, row]));

const updates: ReportUpdate[] = [];

beforeAll(async () => {
  await openDatabases();
  const elements = [{ id: "name", type: "text-capture" as const, label: "Name" }];
  // The answer to "name" becomes the title of the report, which a later test relies on.
  const flow = section("root", [step("only", elements)], { titleAssigningElement: "name" });
  const subjectType = { type: "SubjectTypeUnit", unitType: 3 } as const;
  await IDB_workflowsWrite(new QuietClientLogger(), [
    { id: 4, name: "Round", numberOfVersions: 1, flow } as SyncFlowWorkflow,
    { id: 6, name: "Repair", numberOfVersions: 1, flow: { ...flow, subjectType } } as SyncFlowWorkflow,
  ]);
  // Subscribed once for all tests. Doing so before each would record every update several times.
  ReportUpdateBus.subscribe((update) => void updates.push(update));
});
beforeEach(async () => {
  setSignIn({ status: "complete" }, { accessToken: "token", customer: acme, user: ann });
  const tables = [flowReports(), flowAnswers(), posts(), doneReports(), filesMeta()];
  await Promise.all(tables.map((table) => table.clear()));
  // Starts as not in progress, so that a report that is opened again shows in its post.
  await posts().put({
    id: "post",
    contentType: "report",
    reportClientId: "report",
    inProgress: false,
  } as any);
  // Emptied in place, because the subscriber keeps pushing to this same array.
  updates.length = 0;
});

test("a finished report is sent whole, then finalised, then not asked about again", async () => {
  await flowReports().put(report(completed));
  // Stored with the later answer first, while the server must get them by time: "a" at 1 before
  // "b" at 2.
  await flowAnswers().bulkPut([answer("b", "number", 2, 2, waits), answer("a", "number", 1, 1, waits)]);
  const sent: unknown[] = [];
  const run = runWithFakeServer({ streamAnswers: (_, answers) => void sent.push(...answers) });
  await syncOngoingReports(run);
  expect(run.requests).toEqual(["streamAnswers", "finalizeReport", "getOngoingReportChanges"]);
  expect(sent).toMatchObject([{ element: "a" }, { element: "b" }]);
  expect(await stored()).toMatchObject({ uploadState: "uploaded", doesNotNeedUpdates: true });
  // The same run goes on counting, so three requests in total means that this second sync made
  // none.
  await syncOngoingReports(run);
  expect(run.requests).toHaveLength(3);
  expect(run.errors).toEqual([]);
});

// The message decides. An answer about the report opens it again, "already complete" counts as
// finalised, and any other error leaves it to be finalised by a later sync.
test.each<[string, Partial<FlowReport>, isReopened: boolean]>([
  ["Report is incomplete", { status: "open", completedDate: null, uploadState: "uploaded" }, true],
  ["Report is already complete", { ...completed, uploadState: "uploaded" }, false],
  ["Out of order", { ...completed, uploadState: "pendingFinalisation" }, false],
])("the server does not finalise a report: %s", async (message, expected, isReopened) => {
  await flowReports().put(report({ ...completed, uploadState: "pendingFinalisation" }));
  await doneReports().put({ clientId: "report" } as any);
  const run = runWithFakeServer({ finalizeReport: refuse(message) });
  await syncOngoingReports(run);
  // The first two cases are handled within finaliseOnServer. The third is thrown on and collected
  // in run.errors.
  expect(run.errors).toEqual(message.startsWith("Report") ? [] : [message]);
  expect(await stored()).toMatchObject(expected);
  // Opening the report again also takes its row out of the finished ones.
  expect(await doneReports().count()).toBe(isReopened ? 0 : 1);
  expect((await posts().get("post"))?.inProgress).toBe(isReopened);
  const openings = updates.filter(({ type }) => type === "OpenStateChangeUpdate");
  expect(openings).toEqual(
    isReopened ? [{ type: "OpenStateChangeUpdate", reportId: "report", openState: "open" }] : [],
  );
});

test("refused answers leave the device and the open page, and a report that waited for them is finalised", async () => {
  await flowReports().put(report(completed));
  await flowAnswers().put(answer("a", "number", 1, 1, waits));
  const run = runWithFakeServer({ streamAnswers: refuse("Report validation failed") });
  await syncOngoingReports(run);
  expect(await flowAnswers().count()).toBe(0);
  // The refused answers are named so that an open page can drop them, too. The second update may
  // be any: the empty object matches whatever comes.
  expect(updates).toMatchObject([
    { type: "AnswersRefused", reportId: "report", answers: [{ id: "a@1" }] },
    {},
  ]);
  // With the refused answer deleted nothing is pending any more, which is what finaliseOnServer
  // waits for.
  expect(run.requests).toContain("finalizeReport");
});

test("answers that could not be sent wait, and their report with them", async () => {
  await flowReports().put(report(completed));
  await flowAnswers().put(answer("a", "number", 1, 1, waits));
  const run = runWithFakeServer({ streamAnswers: refuse("Server is busy", 503) });
  await syncOngoingReports(run);
  // A 503 is no refusal. The answer stays, and for this report the sync asks neither to finalise
  // nor for changes.
  expect(run.requests).toEqual(["streamAnswers"]);
  expect(await storedAnswers()).toMatchObject({ "a@1": waits });
});

test("a report is finalised after all that was started from it", async () => {
  await flowReports().bulkPut([
    report({ ...completed, uploadState: "pendingFinalisation" }),
    report({ ...completed, id: "task", parentClientId: "report", progenitorClientId: "report" }),
  ]);
  // This unsent answer of the sub-task is all that holds back the report above it, which has
  // nothing left to send itself.
  await flowAnswers().put(answer("a", "number", 1, 1, { ...waits, report: "task" }));
  const failing = runWithFakeServer({ streamAnswers: refuse("Server is busy", 503) });
  await syncOngoingReports(failing);
  expect(failing.requests).not.toContain("finalizeReport");
  const finalised: string[] = [];
  await syncOngoingReports(runWithFakeServer({ finalizeReport: (id) => void finalised.push(id) }));
  // The order is the point: once the report is finalised, the server takes no answers for its
  // sub-tasks.
  expect(finalised).toEqual(["task", "report"]);
  expect([(await stored())?.doesNotNeedUpdates, (await stored("task"))?.doesNotNeedUpdates]).toEqual([
    true,
    true,
  ]);
});

// Both sub-tasks are unstarted and without a subject. Workflow 4 needs none, so its task can still
// start and is waited for. Workflow 6 needs one, so lacksSubject leaves its task out and the
// report is finalised.
test.each([
  ["waits for a sub-task that still has to start", 4, "pendingFinalisation"],
  ["does not wait for one that was begun and left without a subject", 6, "uploaded"],
] as const)("the end of a report %s", async (_, workflow, uploadState) => {
  const below = { parentClientId: "report", progenitorClientId: "report" };
  await flowReports().bulkPut([
    report({ ...completed, uploadState: "pendingFinalisation" }),
    report({ ...waits, ...below, id: "task", workflow: { id: workflow, version: 1 } }),
  ]);
  await syncOngoingReports(runWithFakeServer());
  expect((await stored())?.uploadState).toBe(uploadState);
});

// The sub-task was ended at time 2. A colleague's answer at 3 is newer than that and opens it
// again; one at 1 is older and leaves it completed, but it has to be finalised once more. If the
// report above has ended already, nothing is asked.
test.each<[string, answeredAt: number, Partial<FlowReport>, FlowReport["status"], finalised: string[]]>([
  ["is open again after a colleague's answer", 3, {}, "open", []],
  ["is ended again after an earlier answer that came late", 1, {}, "completed", ["task"]],
  [
    "is ended again before its report is",
    1,
    { ...completed, uploadState: "pendingFinalisation" },
    "completed",
    ["task", "report"],
  ],
  ["is left alone once its report has ended", 1, completed, "completed", []],
])("a sub-task that was completed %s", async (_, answeredAt, root, status, finalised) => {
  const below = { id: "task", parentClientId: "report", progenitorClientId: "report" };
  await flowReports().bulkPut([report(root), report({ ...completed, ...below })]);
  await doneReports().put({ clientId: "task" } as any);
  await flowAnswers().put(answer("root", "section", "completed", 2, { report: "task" }));
  const theirs = answer("name", "text-capture", "Pier", answeredAt, { report: "task" });
  // The server calls both reports open, although the device has the sub-task as completed.
  const opened = { syncTime: start, state: "open", userCollaborators: [ann.id] };
  // Only the sub-task gets news. The report above it is told of no answers.
  const getOngoingReportChanges = (id: string) => ({ ...opened, answers: id === "task" ? [theirs] : [] });
  const asked: string[] = [];
  const finalizeReport = (id: string) => void asked.push(id);
  await syncOngoingReports(runWithFakeServer({ getOngoingReportChanges, finalizeReport }));
  expect((await stored("task"))?.status).toBe(status);
  expect(asked).toEqual(finalised);
  expect(await doneReports().count()).toBe(status === "open" ? 0 : 1);
});

test("what was left open below a report ends with it, and the pages hear of it", async () => {
  const below = { parentClientId: "report", progenitorClientId: "report" };
  await flowReports().bulkPut([
    report(),
    report({ ...below, id: "known", serverId: 7 }),
    report({ ...below, id: "new", uploadState: "pendingUpload" }),
  ]);
  // The server still calls the sub-tasks open: their end has to follow from that of the report
  // above.
  const getOngoingReportChanges = (id: string) => ({
    ...{ syncTime: start, userCollaborators: [ann.id] },
    state: id === "report" ? "completed" : "open",
  });
  await syncOngoingReports(runWithFakeServer({ getOngoingReportChanges }));
  const ends = updates.flatMap((update) =>
    update.type === "OpenStateChangeUpdate" ? [[update.reportId, update.openState]] : [],
  );
  expect(ends).toEqual([
    ["report", "completed"],
    ["known", "completed"],
    ["new", "cancelled"],
  ]);
  const rows = await flowReports().toArray();
  // What the pages were told has to agree with what is stored, row by row.
  expect(Object.fromEntries(rows.map(({ id, status }) => [id, status]))).toEqual(Object.fromEntries(ends));
  expect(rows.every(({ doesNotNeedUpdates }) => doesNotNeedUpdates)).toBe(true);
});

test("what the person does during a request stays", async () => {
  await flowReports().put(report({ collaborators: { invited: [7], accepted: [1] } }));
  await flowAnswers().put(answer("a", "number", 1, 1, waits));
  const run = runWithFakeServer({
    // Arrives while "a@1" is being sent. Marking all answers of the report as uploaded afterwards
    // would lose it.
    streamAnswers: () => flowAnswers().put(answer("late", "number", 2, 2, waits)),
    getOngoingReportChanges: () => ({ syncTime: start, state: "completed" }),
    addReportCollaborators: async (_, sent) => {
      // 8 is invited while the request for 7 is under way. The server answers with 1 and 7, so 7
      // moves to the accepted ones and 8 must stay invited.
      await flowReports().update("report", { collaborators: { invited: [7, 8], accepted: [1] } });
      return { collaborators: [1, ...sent] };
    },
  });
  await syncOngoingReports(run);
  expect(await storedAnswers()).toMatchObject({ "a@1": { uploadState: "uploaded" }, "late@2": waits });
  // The report stays open although the server calls it completed: "late@2" is still to be sent.
  expect(await stored()).toMatchObject({ status: "open", collaborators: { invited: [8], accepted: [1, 7] } });
});

test.each(["Report has been cancelled", "Report does not exist"])(
  "a cancelled report needs no second cancel: %s",
  async (message) => {
    await flowReports().put(report({ status: "cancelled", uploadState: "pendingCancel" }));
    await flowAnswers().put(answer("a", "number", 1, 1, waits));
    const run = runWithFakeServer({ cancelReport: refuse(message) });
    await syncOngoingReports(run);
    await syncOngoingReports(run);
    // Either message settles the cancel, so the second sync does not repeat it. The waiting answer
    // is not sent either.
    expect(run.requests.filter((name) => name !== "getOngoingReportChanges")).toEqual(["cancelReport"]);
  },
);

// Files are given up if the report is cancelled or unknown on the server. If it was completed
// there before the cancel arrived, they still belong to it and go on.
test.each([
  ["does not exist", "Report does not exist", false],
  ["has been cancelled", "Report has been cancelled", false],
  ["is already complete", "Report is already complete", true],
])("whether files of a cancelled report are still sent when it %s: %s, %s", async (_, message, isSent) => {
  await flowReports().put(report({ status: "cancelled", uploadState: "pendingCancel" }));
  await store("file", { groupId: "report" });
  await syncOngoingReports(runWithFakeServer({ cancelReport: refuse(message) }));
  expect(await statusOf("file")).toBe(isSent ? "UploadPendingSendFileMeta" : undefined);
});

test("colleagues' answers are stored and told of once, and the device's own keep their value", async () => {
  await flowReports().put(report({ status: "unassigned" }));
  await flowAnswers().put(answer("mine", "number", 1, 1, waits));
  const theirs = answer("theirs", "number", 2, 2);
  // The device's own answer comes back with 9 instead of 1. The stored value wins, and the answer
  // only becomes "uploaded".
  const changes = { syncTime: start, answers: [answer("mine", "number", 9, 1), theirs] };
  await syncOngoingReports(runWithFakeServer({ getOngoingReportChanges: () => changes }));
  const uploaded = { uploadState: "uploaded" };
  expect(await storedAnswers()).toMatchObject({ "mine@1": { value: 1, ...uploaded }, "theirs@2": uploaded });
  // Names just the colleague's answer, since the page has the device's own already.
  expect(updates).toEqual([
    { type: "NewAnswersUpdate", reportId: "report", newAnswers: [{ ...theirs, ...uploaded }] },
    { type: "ReportSynced", reportId: "report", parentClientId: null },
  ]);
  expect((await stored())?.lastSyncTime).toEqual(start);
});

// While the report is open, the colleague's newer list would hide "mine", so an answer with both
// files is added. A completed report takes no more answers, and the colleague's list stands as it
// came.
test.each([
  ["open", ["mine", "theirs"]],
  ["completed", ["theirs"]],
] as const)("both people's files are in a report that the server calls %s: %j", async (state, fileIds) => {
  await flowReports().put(report());
  await flowAnswers().put(answer("plans", "files-select", ["mine"], 1));
  const theirs = answer("plans", "files-select", ["theirs"], 2);
  const changes = { syncTime: start, state, answers: [theirs] };
  await syncOngoingReports(runWithFakeServer({ getOngoingReportChanges: () => changes }));
  const newest = (await flowAnswers().toCollection().sortBy("timestamp")).at(-1)!;
  expect(newest.value).toEqual(fileIds);
  const news = updates.flatMap((update) => (update.type === "NewAnswersUpdate" ? update.newAnswers : []));
  // Pages must hear of the joined answer as well, or they would go on showing the colleague's list
  // alone.
  expect(news.at(-1)).toMatchObject({ id: newest.id, value: fileIds });
  if (state === "completed") return;
  // One millisecond after the answer that it follows, and sent within the same sync.
  const timestamp = new Date(theirs.timestamp.getTime() + 1);
  const sent = { uploadState: "uploaded" };
  expect(newest).toMatchObject({ ...sent, timestamp, oldAnswer: theirs.id, report: "report", user: ann.id });
});

test("a file that was added before the page knew of a colleague's takes the place of none", async () => {
  await flowReports().put(report());
  // Replaces "plans@1", so it was given without knowledge of "plans@2", and its newer time would
  // hide "theirs".
  const mine = answer("plans", "files-select", ["mine", "more"], 3, { ...waits, oldAnswer: "plans@1" });
  await flowAnswers().bulkPut([
    answer("plans", "files-select", ["mine"], 1),
    answer("plans", "files-select", ["theirs"], 2),
    mine,
  ]);
  // The server only repeats the person's own answer. That it is told of this element is enough for
  // the lists to be joined.
  const getOngoingReportChanges = () => ({ syncTime: start, answers: [mine] });
  await syncOngoingReports(runWithFakeServer({ getOngoingReportChanges }));
  const newest = (await flowAnswers().toCollection().sortBy("timestamp")).at(-1)!;
  expect(newest.value).toEqual(["mine", "theirs", "more"]);
});

// In the first case the own answer goes out, then the colleague's arrives and the joined one
// follows. In the second the own answer is uploaded already, so only the joined one is sent.
// Finalising comes last in both, as the server takes no answers after it.
test.each<[string, parent: string | null, Partial<FlowAnswer>, sent: unknown[]]>([
  ["a report", null, waits, [["mine"], ["theirs", "mine"], "finalised"]],
  ["a sub-task that was finalised before", "round", {}, [["theirs", "mine"], "finalised"]],
])("what a colleague has added is in %s when it is finalised", async (_, parent, mine, expected) => {
  // Two accepted people make this a report with colleagues, whose lists may have grown.
  const collaborators = { invited: [], accepted: [ann.id, ben.id] };
  const place = { parentClientId: parent, progenitorClientId: parent };
  await flowReports().bulkPut([
    report({ id: "round", collaborators: null }),
    report({ ...completed, ...place, collaborators }),
  ]);
  await flowAnswers().put(answer("plans", "files-select", ["mine"], 2, mine));
  // Handed out once. Later calls spread undefined, which adds no answers.
  const news = [{ answers: [answer("plans", "files-select", ["theirs"], 1)] }];
  const sent: unknown[] = [];
  const run = runWithFakeServer({
    getOngoingReportChanges: () => ({ syncTime: start, ...news.shift() }),
    streamAnswers: (_, answers) => void sent.push(...answers.map((one: any) => one.value)),
    finalizeReport: () => void sent.push("finalised"),
  });
  await syncOngoingReports(run);
  expect(sent).toEqual(expected);
});

test("a colleague's answers name a report with a subject, and end its sub-task", async () => {
  await flowReports().put(report({ subjectUnitId: 3, parentClientId: "parent" }));
  const done = answer("root", "section", "completed", 2);
  const changes = { syncTime: start, answers: [answer("name", "text-capture", "Pier 3"), done] };
  await syncOngoingReports(runWithFakeServer({ getOngoingReportChanges: () => changes }));
  // The completion date is the time of the answer that ended the sub-task, not that of the sync.
  expect(await stored()).toMatchObject({
    status: "completed",
    completedDate: done.timestamp,
    title: "Pier 3",
  });
  expect(await posts().get("post")).toMatchObject({ reportTitle: "Pier 3", reportActivities: 1 });
});

test("files are asked about until the server knows them, and hold up nothing", async () => {
  await flowReports().put(report({ collaborators: { invited: [7], accepted: [1] } }));
  const plans: FlowAnswer = answer("plans", "files-select", ["plan"]);
  const meta = { fileId: "plan", fileName: "plan.pdf" };
  const news = [{ answers: [plans] }, {}, {}, {}];
  // One for each request: an error, a reply without the file, and one with it. A fourth request
  // would find no handler and fail.
  const answers = [refuse("Out of order", 500), () => ({ fileMeta: [] }), () => ({ fileMeta: [meta] })];
  const run = runWithFakeServer({
    getOngoingReportChanges: () => ({ syncTime: start, ...news.shift() }),
    getFileMetaBulk: () => answers.shift()!(),
    addReportCollaborators: () => ({ collaborators: [1, 7] }),
  });
  await syncOngoingReports(run);
  // The failed question about the file keeps neither the answers from the page nor the
  // collaborators from being stored.
  expect(updates.map(({ type }) => type)).toEqual(["NewAnswersUpdate", "ReportSynced"]);
  expect((await stored())?.collaborators).toEqual({ invited: [], accepted: [1, 7] });
  for (const _ of ["without it", "with it", "no more"]) await syncOngoingReports(run);
  expect(await filesMeta().toArray()).toEqual([meta]);
  // Four syncs but three requests: once the file's details are stored, nobody asks for them again.
  expect(run.requests.filter((name) => name === "getFileMetaBulk")).toHaveLength(3);
});

test("the zone of a date stays on the device until the server knows of zones", async () => {
  const value = { type: "date", date: { day: 1, month: 2, year: 2026 } } as const;
  const zoned = { ...value, timezone: "Europe/Zurich", timezoneOffsetInMs: -3_600_000 };
  const sent: unknown[] = [];
  for (const featureFlags of [[], ["datetime-element-timezones"]]) {
    DS_setData("LoggedInAlready", () => ({ featureFlags }));
    await flowReports().put(report());
    // Put anew in each round under the same id, so that it waits to be sent again.
    await flowAnswers().put(answer("day", "datetime", zoned, 1, waits));
    const streamAnswers = (_: string, [{ value }]: any) => void sent.push(value);
    await syncOngoingReports(runWithFakeServer({ streamAnswers }));
  }
  // Without the flag the two zone fields are left out of what is sent; with it the value goes out
  // whole.
  expect(sent).toEqual([value, zoned]);
  // The zone is taken off for the request only. Storing the shortened value would lose it for
  // good.
  expect(await storedAnswers()).toMatchObject({ "day@1": { value: zoned } });
});

test("nothing more is sent or stored for somebody who has left", async () => {
  await flowReports().bulkPut([report(), report({ id: "other" })]);
  const run = runWithFakeServer({
    getOngoingReportChanges: () => {
      // Another person signs in while the server is answering, so the reply belongs to somebody
      // who is no longer there.
      setSignIn({ status: "complete" }, { accessToken: "another", customer: acme, user: ben });
      return { syncTime: start, answers: [answer("theirs", "number", 2)] };
    },
  });
  // Unlike the failure of a single report, this is not collected in run.errors but ends the whole
  // sync: the second report is never asked about.
  await expect(syncOngoingReports(run)).rejects.toThrow("The person has left");
  expect(run.requests).toHaveLength(1);
  expect(await flowAnswers().count()).toBe(0);
});
