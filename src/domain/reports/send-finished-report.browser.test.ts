/*
 * Sends finished trees of reports to a fake server and checks what it was told, and in which
 * order. The cases are an undisturbed run, a broken connection followed by a second try, refusals,
 * and a list to which colleagues have added. The save callback does nothing, so between two tries
 * nothing is written to a database.
 */
import { expect, test } from "vitest";
import { HttpError } from "../../api/http-error.ts";
import { testPost } from "../posts/test-post.ts";
import { type FinishedTree, Flow_sendFinishedReport } from "./send-finished-report.ts";
import { runWithFakeServer } from "./sync/fake-server.ts";

/**
 * A finished report that is still to be sent, with one participant; own fields come last and
 * replace these.
 */
const report = (id: string, own = {}) => ({
  id,
  status: "completed",
  uploadState: "pendingUpload",
  collaborators: { invited: [], accepted: [1] },
  workflow: { id: 4, version: 1 },
  procedure: { id: 5 },
  coordinates: {},
  subjectUnitId: null,
  parentClientId: null,
  ...own,
});
const below = { parentClientId: "round" };

/** A round, a repair that was done in it, and one that was left before anything could be answered. */
const finishedRound = () =>
  ({
    reports: [
      report("repair", { ...below, subjectUnitId: 12 }),
      report("left", { ...below, status: "open" }),
      report("round"),
    ],
    answers: ["round", "repair"].map((id) => ({
      id: `answer of ${id}`,
      report: id,
      type: "section",
      timestamp: new Date(1),
      uploadState: "pendingUpload",
    })),
    posts: ["round", "repair"].map((id) =>
      testPost({
        id: `post of ${id}`,
        reportClientId: id,
        contentType: "report",
        status: "pendingReportUpload",
      }),
    ),
  }) as unknown as FinishedTree;

/** The server's part: what it was told, in order. Each failure comes once. */
function server(failures: Record<string, Error> = {}) {
  // A call that fails is not noted, so this list holds only what the server accepted. The failure
  // is removed before it is thrown, which lets a second try succeed.
  const told: string[] = [];
  const note = (what: string) => {
    const failure = failures[what];
    delete failures[what];
    if (failure) throw failure;
    told.push(what);
  };
  const { api } = runWithFakeServer({
    getWorkflow: () => ({ workflow: { flow: { subjectType: { type: "SubjectTypeUnit", unitType: 3 } } } }),
    startReport: ({ clientId }) => {
      note(`start ${clientId}`);
      return { ongoingReportId: 70 };
    },
    streamAnswers: (id) => note(`answer ${id}`),
    finalizeReport: (id) => note(`finalise ${id}`),
  });
  return { told, way: { api, userId: 1, features: [], save: async () => {} } };
}

/**
 * The round starts before its repair, but the repair is finalised before the round's answers go
 * out. "left", which is still open and has no answers, does not appear at all.
 */
const everything = [
  "start round",
  "start repair",
  "answer repair",
  "finalise repair",
  "answer round",
  "finalise round",
];

test.each<[string, Error | undefined]>([
  ["at once", undefined],
  ["after a broken connection", new HttpError("No answer")],
])("a finished report is sent whole, and once, %s", async (_when, failure) => {
  // Both tries get the same tree. The first ends at "answer round" after four accepted steps, and
  // the second may add just the last two: a repeated start or finalise would show up as an extra
  // entry.
  const tree = finishedRound();
  const { told, way } = server(failure && { "answer round": failure });
  if (failure) await expect(Flow_sendFinishedReport(tree, way)).rejects.toBe(failure);
  await Flow_sendFinishedReport(tree, way);
  expect(told).toEqual(everything);
});

// Both reports refuse their answers. The repair's refusal does not stop the round, whose own
// refusal then rejects the whole. Neither is finalised, so only the two starts remain.
test("a refusal ends a sub-task, or the whole", async () => {
  const refusal = new HttpError("Report has been cancelled", 400);
  const { told, way } = server({ "answer repair": refusal, "answer round": refusal });
  await expect(Flow_sendFinishedReport(finishedRound(), way)).rejects.toBe(refusal);
  expect(told).toEqual(["start round", "start repair"]);
});

// The tree has no answers of its own here; both lists come from the server's changes.
test("what colleagues have added to a list is in the report when it is finalised", async () => {
  const sent: unknown[] = [];
  const list = (id: string, second: number) => ({
    id,
    report: "round",
    element: "plans",
    type: "files-select",
    value: [id],
    timestamp: new Date(second * 1000),
    user: 2,
    oldAnswer: null,
  });
  const { api } = runWithFakeServer({
    getOngoingReportChanges: () => ({ answers: [list("theirs", 1), list("mine", 2)] }),
    streamAnswers: (_, answers) => void sent.push(...answers),
    finalizeReport: () => void sent.push("finalised"),
  });
  const shared = { uploadState: "pendingFinalisation", collaborators: { invited: [], accepted: [1, 2] } };
  const tree = { reports: [report("round", shared)], answers: [], posts: [] } as unknown as FinishedTree;
  await Flow_sendFinishedReport(tree, { api, userId: 1, features: [], save: async () => {} });
  // The two values are joined with the older first. The joined answer follows the newest one,
  // "mine", and belongs to the sender, user 1, though both lists came from user 2. It must arrive
  // before the report is finalised.
  expect(sent).toMatchObject([{ value: ["theirs", "mine"], oldAnswer: "mine", user: 1 }, "finalised"]);
});
