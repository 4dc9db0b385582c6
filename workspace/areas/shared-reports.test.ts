/*
 * Takes shared reports through their life as clients see it: start, stream answers, finalize or
 * cancel, then look at what the syncs return. The servers start once and stop after the last test,
 * while each test opens its own marina on them, which lets ids such as "r-1" and "root" be used
 * again. Ben starts the reports, and Carla joins where a second person is needed.
 */
import { afterAll, beforeAll, expect, test } from "vitest";
import type { clientOf } from "../client.ts";
import { beginning, openMarina } from "../marina-for-tests.ts";
import { type Servers, startServers } from "../servers.ts";

let servers: Servers;
beforeAll(async () => {
  servers = await startServers();
});
afterAll(() => servers.stop());

type Client = ReturnType<typeof clientOf>;

/** Starts a repair that others can join. */
const start = (client: Client, clientId: string, fields: object = {}) => {
  // The extra fields are spread last in the request, so a test can add a parent or a post and can
  // also replace one of these fixed values.
  const fixed = { procedure: 3, workflow: { id: 3, version: 1 }, startDate: "2026-03-01T08:00:00.000Z" };
  return client("startReport", { body: { ongoingReport: { ...fixed, clientId, ...fields } } });
};

/**
 * Counts over all tests, which keeps answer ids unique. The server skips an answer whose id it
 * knows, so a reused id would silently lose the answer.
 */
let answered = 0;
async function finish(client: Client, clientId: string, whatWasDone = "") {
  // The counter is also added to the clock in milliseconds: answers 5 and 6 made in the same
  // millisecond still get different times, so it stays clear which one is newest.
  const answer = (element: string, type: string, value: string) => ({
    ...{ id: `answer-${++answered}`, element, type, value, report: clientId },
    timestamp: new Date(Date.now() + answered).toISOString(),
  });
  const answers = [
    answer("repair-done", "text-capture", whatWasDone),
    answer("repair", "section", "completed"),
  ];
  // Answers go first: finalizing needs the one for the section, and new answers reopen a sub-task
  // that was already completed, so this helper can finish the same sub-task twice.
  await client("streamAnswers", { body: { clientId, answers } });
  await client("finalizeReport", { params: { reportClientId: clientId } });
}

test("two people fill in one report, and everybody gets it when it is done", async () => {
  const { as } = openMarina(servers);
  const [ben, carla] = [as("Ben Okafor"), as("Carla Mendes")];
  const clientId = "r-1";
  // The minute must be a single digit, as the template puts a 0 before it: 4 becomes 08:04.
  const answer = (id: string, element: string, type: string, value: unknown, minute: number) => ({
    ...{ id, element, type, value, report: clientId, latitude: null, longitude: null, oldAnswer: null },
    timestamp: `2026-03-01T08:0${minute}:00.000Z`,
  });
  const streamAs = (client: typeof ben, ...answers: object[]) =>
    client("streamAnswers", { body: { clientId, answers } });
  const finalize = () => ben("finalizeReport", { params: { reportClientId: clientId } });

  // The title and the count are sent with values that finishing has to replace; the checks on the
  // finished post below expect other ones.
  const content = { contentType: "report", reportActivities: 0, reportTitle: "Lose" };
  const post = { id: "post-1", procedure: 3, ...content };
  const started = { clientId, procedure: 3, workflow: { id: 1, version: 3 }, post, flowUnitIds: {} };
  await ben("startReport", {
    body: { ongoingReport: { ...started, startDate: "2026-03-01T08:00:00.000Z" } },
  });
  // Ben, person 2, is the sole collaborator after the start. Carla, person 3, is refused until he
  // adds her.
  await expect(streamAs(carla)).rejects.toThrow("You are not a collaborator on this report");
  await ben("addReportCollaborators", { body: { reportClientId: clientId, collaborators: [3] } });
  expect(await carla("getCollaborativeReports")).toEqual({ ongoingReports: [clientId] });

  // Two answers to the same element: both are kept, which makes three with Ben's, but the newer
  // one provides the title.
  await streamAs(carla, answer("a1", "fault-title", "text-capture", "Loose", 1));
  await streamAs(carla, answer("a2", "fault-title", "text-capture", "Loose cleat on C7", 2));
  await streamAs(ben, answer("a3", "fault-soon", "radio", "this-week", 3));
  const changes = await ben("getOngoingReportChanges", {
    params: { reportClientId: clientId },
    query: { lastSyncTime: beginning.lastSyncTime },
  });
  expect(changes).toMatchObject({ state: "open", userCollaborators: [2, 3] });
  expect(changes.answers).toHaveLength(3);

  // The section itself has no answer yet, so the report cannot be finalized although two of its
  // steps are answered. Answer a4 below changes that.
  await expect(finalize()).rejects.toThrow("Report is incomplete");
  // Fetched before the end to show that the post stays hidden until the report is done. The same
  // request after finalizing must contain it.
  const unfinished = await carla("posts.sync", {
    body: { ...beginning, posts: [], includeNewPostTypes: true },
  });
  await streamAs(ben, answer("a4", "fault", "section", "completed", 4));
  await finalize();
  await expect(finalize()).rejects.toThrow("Report is already complete");

  const finished = await carla("posts.sync", {
    body: { ...beginning, posts: [], includeNewPostTypes: true },
  });
  const isNew = ({ id }: { id: string }) => id === "post-1";
  expect([unfinished.posts.some(isNew), finished.posts.some(isNew)]).toEqual([false, true]);
  const { report, reportActivities, reportTitle } = finished.posts.find(isNew);
  // Four answers were sent, but the two for "fault-title" count as one step and the section does
  // not count, which leaves 2.
  expect(reportActivities).toBe(2); // as many steps were answered
  expect(reportTitle).toBe("Loose cleat on C7");
  expect(await carla("getReportTitle", { params: { id: report } })).toMatchObject({
    title: "Loose cleat on C7",
  });
  const { answers } = await carla("v2.reports.get", { body: { id: report } });
  // The finished report holds one labelled answer per step: the earlier "Loose" and the section
  // are gone, and the stored choice "this-week" reads "This week".
  expect(answers.map(({ label, value }: any) => [label, value.value])).toEqual([
    ["In a few words", "Loose cleat on C7"],
    ["It should be repaired", "This week"],
  ]);
});

test("sub-tasks that are done can be changed, and reach who joins later, until the report above is done", async () => {
  const { as } = openMarina(servers);
  const [ben, carla] = [as("Ben Okafor"), as("Carla Mendes")];
  await start(ben, "root");
  await start(ben, "child", { parentClientId: "root" });
  await start(ben, "grandchild", { parentClientId: "child" });
  // The grandchild is finished twice. That works because the root is still open: the second round
  // of answers reopens the grandchild, and finalizing completes it with the new title.
  await finish(ben, "grandchild", "Oiled the gate");
  await finish(ben, "child");
  await finish(ben, "grandchild", "Replaced the gate");

  // Sets Carla's sync time after the sub-tasks were finished but before she joins. Without the
  // mark that joining puts on them, her next sync would not bring them.
  const { syncTime, teams } = await carla("syncDone", { body: beginning });
  await ben("addReportCollaborators", { body: { reportClientId: "root", collaborators: [3] } });
  const { ongoingReports } = await carla("getCollaborativeReports");
  // Being added to the root is enough, since collaborators are inherited downwards. Completed
  // sub-tasks are listed too, as they can change until the root is done.
  expect(ongoingReports.sort()).toEqual(["child", "grandchild", "root"]);
  const { doneReports } = await carla("syncDone", { body: { lastSyncTime: syncTime, teams } });
  // The root is absent because it is still open. The child has no title because it was finished
  // with an empty text.
  expect(doneReports).toMatchObject([
    { clientId: "child", title: null },
    { clientId: "grandchild", title: "Replaced the gate" },
  ]);

  // A completed child can still get a new sub-task. This one stays open while the root is
  // finished, to show that the root decides and not the state of the sub-task itself.
  await start(ben, "left open", { parentClientId: "child" });
  await finish(ben, "root");
  for (const late of ["grandchild", "left open"]) {
    await expect(finish(ben, late)).rejects.toThrow("Report is already complete");
  }
  expect(await carla("getCollaborativeReports")).toEqual({ ongoingReports: [] });
});

test("whoever cancels a report cancels its sub-tasks, and nothing beside or above it", async () => {
  const { workspace, as } = openMarina(servers);
  const ben = as("Ben Okafor");
  const cancel = (reportClientId: string) => ben("cancelReport", { params: { reportClientId } });
  // A parent that is null means the same as no parent at all.
  await start(ben, "root", { parentClientId: null });
  await start(ben, "child", { parentClientId: "root" });
  await start(ben, "sibling", { parentClientId: "root" });
  await start(ben, "grandchild", { parentClientId: "child" });
  await cancel("child");
  // Started after its parent was cancelled, so no later cancellation reaches it: it has to take
  // over the state as it starts.
  await start(ben, "late grandchild", { parentClientId: "child" });
  const states = workspace.tables.reports.all().map(({ clientId, state }) => [clientId, state]);
  expect(Object.fromEntries(states)).toMatchObject({
    ...{ root: "open", sibling: "open" },
    ...{ child: "cancelled", grandchild: "cancelled", "late grandchild": "cancelled" },
  });

  // Even an empty list is refused, because the report is checked before its answers are looked at.
  const answers = ben("streamAnswers", { body: { clientId: "child", answers: [] } });
  await expect(answers).rejects.toThrow("Report has been cancelled");
  await expect(cancel("never arrived")).rejects.toThrow("404 Report does not exist");
  // Neither the refusal for the cancelled report nor the 404 turns up among the unexpected
  // refusals.
  expect(workspace.unexpectedRefusals()).toEqual([]);
});

test("people can talk about a report while they work on it, and its post comes when it is done", async () => {
  const { as } = openMarina(servers);
  const ben = as("Ben Okafor");
  const startDate = "2026-03-01T08:00:00.000Z";
  const dates = { createdAt: startDate, createdBy: 2, lastModifiedBy: 2, isDeleted: false };
  const post = { ...dates, id: "post-1", procedure: 3, contentType: "report" };
  // The same post as after a comment: its modification time is later than its creation, as the
  // type "commented" allows.
  const sent = { ...post, lastModifiedAt: new Date().toISOString(), lastModifiedType: "commented" };
  const sync = async () => {
    const body = { ...beginning, posts: [sent], includeNewPostTypes: true };
    const { posts, failures } = await ben("posts.sync", { body });
    // Holds for both calls: while the report is open the sent post is skipped without a failure,
    // so the client sees no error for a post that is not kept.
    expect(failures).toEqual([]);
    return posts.find(({ id }: any) => id === "post-1");
  };
  await start(ben, "r-1", { post: { ...post, lastModifiedAt: startDate, lastModifiedType: "created" } });
  // The comment refers to the post by id before that post is stored, and is counted once the post
  // appears.
  await ben("postComments.add", { body: { id: "c-1", post: "post-1", text: [] } });
  expect(await sync()).toBeUndefined();
  await finish(ben, "r-1");
  expect(await sync()).toMatchObject({ commentCount: 1, lastModifiedType: "commented" });

  // Taken before the comment is removed, so the second sync shows that the removal alone makes the
  // finished report come again, with a count of 0.
  const { syncTime, teams } = await ben("syncDone", { body: beginning });
  await ben("removeComment", { params: { id: "c-1" } });
  const { doneReports } = await ben("syncDone", { body: { lastSyncTime: syncTime, teams } });
  expect(doneReports).toMatchObject([{ clientId: "r-1", commentCount: 0 }]);
});

test("an action that asks for a workflow is done when that is done, not when it is started", async () => {
  const { workspace, as } = openMarina(servers);
  const ben = as("Ben Okafor");
  const dueDate = "2030-03-01T08:00:00.000Z";
  const action = { dueDate, startDate: dueDate, description: "", users: [2], teams: [], workflow: 3 };
  // The origin is report 1 of the test marina, whose counters are read below.
  await ben("addSchedule", {
    body: { ...action, procedure: 3, origin: 1, oncePer: "onlyOnce", timezone: "UTC", showOverdue: true },
  });
  const [instance] = workspace.tables.scheduledInstances.all();
  // Syncs from the beginning each time, so report 1 is in the answer whether or not it changed
  // since the last call.
  const counts = async () => {
    const { doneReports } = await ben("syncDone", { body: beginning });
    const { actionsCreated, actionsCompleted } = doneReports.find(({ report }: any) => report === 1);
    return [actionsCreated, actionsCompleted];
  };
  await start(ben, "r-1", { scheduledInstance: instance?.id });
  // The started report is open and does not complete the action: one created, none completed.
  // Finishing it turns [1, 0] into [1, 1].
  expect(await counts()).toEqual([1, 0]);
  await finish(ben, "r-1");
  expect(await counts()).toEqual([1, 1]);
});
