import { afterAll, beforeAll, expect, test } from "vitest";
import { clientOf } from "../client.ts";
import { marina } from "../demo/marina/marina.ts";
import { type Servers, startServers } from "../servers.ts";
import { Workspace } from "../workspace.ts";

let servers: Servers;
beforeAll(async () => {
  servers = await startServers();
});
afterAll(() => servers.stop());

let opened = 0;
function open() {
  const { name, people, teams, workflows, reportStatuses, posts, reports = [] } = marina();
  const seed = { name, people, teams, workflows, reportStatuses, posts, reports: reports.slice(0, 1) };
  const workspace = servers.add(Workspace.fromSeed({ ...seed, slug: `marina-${++opened}` }));
  return { workspace, as: (name: string) => clientOf(servers, workspace, name) };
}
const beginning = { lastSyncTime: "1970-01-01T00:00:00.000Z", teams: [] };

test("two people fill in one report, and everybody gets it when it is done", async () => {
  const { as } = open();
  const [ben, carla] = [as("Ben Okafor"), as("Carla Mendes")];
  const clientId = "r-1";
  const answer = (id: string, element: string, type: string, value: unknown, minute: number) => ({
    ...{ id, element, type, value, report: clientId, latitude: null, longitude: null, oldAnswer: null },
    timestamp: `2026-03-01T08:0${minute}:00.000Z`,
  });
  const streamAs = (client: typeof ben, ...answers: object[]) =>
    client("streamAnswers", { body: { clientId, answers } });
  const finalize = () => ben("finalizeReport", { params: { reportClientId: clientId } });

  const post = { id: "post-1", procedure: 3, contentType: "report" };
  const started = { clientId, procedure: 3, workflow: { id: 1, version: 3 }, post, flowUnitIds: {} };
  await ben("startReport", {
    body: { ongoingReport: { ...started, startDate: "2026-03-01T08:00:00.000Z" } },
  });
  await expect(streamAs(carla)).rejects.toThrow("You are not a collaborator on this report");
  await ben("addReportCollaborators", { body: { reportClientId: clientId, collaborators: [3] } });
  expect(await carla("getCollaborativeReports")).toEqual({ ongoingReports: [clientId] });

  await streamAs(carla, answer("a1", "fault-title", "text-capture", "Loose", 1));
  await streamAs(carla, answer("a2", "fault-title", "text-capture", "Loose cleat on C7", 2));
  await streamAs(ben, answer("a3", "fault-soon", "radio", "this-week", 3));
  const changes = await ben("getOngoingReportChanges", {
    params: { reportClientId: clientId },
    query: { lastSyncTime: beginning.lastSyncTime },
  });
  expect(changes).toMatchObject({ state: "open", userCollaborators: [2, 3] });
  expect(changes.answers).toHaveLength(3);

  await expect(finalize()).rejects.toThrow("Report is incomplete");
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
  const { report } = finished.posts.find(isNew);
  expect(await carla("getReportTitle", { params: { id: report } })).toMatchObject({
    title: "Loose cleat on C7",
  });
  const { answers } = await carla("v2.reports.get", { body: { id: report } });
  expect(answers.map(({ label, value }: any) => [label, value.value])).toEqual([
    ["In a few words", "Loose cleat on C7"],
    ["It should be repaired", "This week"],
  ]);
});

test("what a report lacks arrives as null, and an unknown report as an empty answer", async () => {
  const { as } = open();
  const carla = as("Carla Mendes");
  const startDate = "2026-03-01T08:00:00.000Z";
  const ongoingReport = { clientId: "r-1", procedure: 3, workflow: { id: 3, version: 1 }, startDate };
  await carla("startReport", { body: { ongoingReport } });
  expect(await carla("getOngoingReport", { query: { reportClientId: "r-1" } })).toMatchObject({
    report: { parentClientId: null, subjectUnitId: null },
    scheduledInstance: null,
  });

  const { id } = await carla("v2.reports.add", {
    body: {
      ...{ clientId: "r-2", createPost: true, event: 1, startDate, endDate: startDate, title: null },
      coordinates: { lat: 0, lon: 0 },
      answers: [],
      reportedActionList: { actionList: 3, reportedActions: [] },
    },
  });
  expect(await carla("getReportTitle", { params: { id } })).toEqual({ title: null, workflowName: "Repair" });
  const { doneReports } = await carla("syncDone", { body: beginning });
  expect(doneReports.at(-1)).toMatchObject({
    report: id,
    title: null,
    origin: null,
    scheduledInstance: null,
  });
  expect(await carla("v2.reports.get", { body: { id: 999 } })).toBe("");
});

test("a sub-task that is done can be changed until its parent is done", async () => {
  const { workspace, as } = open();
  const ben = as("Ben Okafor");
  const start = (clientId: string, fields = {}) => {
    const fixed = { procedure: 3, workflow: { id: 3, version: 1 }, flowUnitIds: {} };
    const ongoingReport = { ...fixed, clientId, startDate: "2026-03-01T08:00:00.000Z", ...fields };
    return ben("startReport", { body: { ongoingReport } });
  };
  let answered = 0;
  const finish = async (clientId: string) => {
    const id = `s-${++answered}`;
    const timestamp = new Date().toISOString();
    const done = { id, element: "repair", type: "section", value: "completed", report: clientId, timestamp };
    await ben("streamAnswers", { body: { clientId, answers: [done] } });
    await ben("finalizeReport", { params: { reportClientId: clientId } });
  };
  await start("parent");
  await start("child", { parentClientId: "parent" });
  await finish("child");
  await finish("child");
  await finish("parent");
  await expect(finish("child")).rejects.toThrow("Report is already complete");
  expect(workspace.tables.reports.all().map(({ state }) => state)).not.toContain("open");
});

test("whoever cancels a report cancels its sub-tasks, and nothing beside or above it", async () => {
  const { workspace, as } = open();
  const ben = as("Ben Okafor");
  const start = (clientId: string, parentClientId: string | null = null) => {
    const fixed = { procedure: 3, workflow: { id: 3, version: 1 }, startDate: "2026-03-01T08:00:00.000Z" };
    return ben("startReport", { body: { ongoingReport: { ...fixed, clientId, parentClientId } } });
  };
  const cancel = (reportClientId: string) => ben("cancelReport", { params: { reportClientId } });
  await start("root");
  await start("child", "root");
  await start("sibling", "root");
  await start("grandchild", "child");
  await cancel("child");
  await start("late grandchild", "child");
  const states = workspace.tables.reports.all().map(({ clientId, state }) => [clientId, state]);
  expect(Object.fromEntries(states)).toMatchObject({
    ...{ root: "open", sibling: "open" },
    ...{ child: "cancelled", grandchild: "cancelled", "late grandchild": "cancelled" },
  });

  const answers = ben("streamAnswers", { body: { clientId: "child", answers: [] } });
  await expect(answers).rejects.toThrow("Report has been cancelled");
  await expect(cancel("never arrived")).rejects.toThrow("404 Report does not exist");
  expect(workspace.unexpectedRefusals()).toEqual([]);
});

test("an action goes to whoever it is assigned to, and its end back to whoever raised it", async () => {
  const { as } = open();
  const [ben, carla, dan] = [as("Ben Okafor"), as("Carla Mendes"), as("Dan Price")];
  const todoOf = async (client: typeof ben, description: string) => {
    const { scheduledInstances } = await client("syncTodo", {
      body: { ...beginning, sendWorkflowActions: true },
    });
    return scheduledInstances.find((instance: any) => instance.description === description);
  };
  const reasonsOf = async (client: typeof ben) => {
    const body = { notifications: [], lastSyncTime: beginning.lastSyncTime };
    return (await client("syncNotifications", { body })).notifications.map(({ reason }: any) => reason);
  };
  const dueDate = "2025-04-01T22:59:59.999Z";
  const action = { dueDate, description: "Oil the gate", users: [3], teams: [] };
  await ben("addSchedule", {
    body: {
      ...action,
      startDate: dueDate,
      oncePer: "onlyOnce",
      timezone: "UTC",
      showOverdue: true,
      origin: 1,
    },
  });
  const raised = await todoOf(carla, "Oil the gate");
  expect(raised).toMatchObject({ isDeleted: false, origin: { report: 1, author: 4 } });
  expect(await todoOf(dan, "Oil the gate")).toBeUndefined();

  await ben("editAction", { params: { id: String(raised.schedule) }, body: { ...action, users: [4] } });
  expect(await todoOf(carla, "Oil the gate")).toMatchObject({ isDeleted: true });
  const completion = { startDate: dueDate, endDate: dueDate, coordinates: { lat: 0, lon: 0 }, answers: [] };
  await dan("confirmAction", { body: { ...completion, clientId: "c-1", scheduledInstance: raised.id } });
  expect(await todoOf(dan, "Oil the gate")).toBeUndefined(); // done, and past its day

  expect(await reasonsOf(carla)).toContain("AssignedAnActionToYou");
  expect(await reasonsOf(dan)).toContain("UpdatedAnActionAssignedToYou");
  expect(await reasonsOf(ben)).toEqual(["CompletedActionYouCreated"]);
  const { actions } = await ben("v2.reports.get", { body: { id: 1 } });
  expect(actions.at(-1)).toMatchObject({ actionId: raised.id, reports: [{ author: 4, doneAt: dueDate }] });
  const sync = { body: { ...beginning, posts: [], includeNewPostTypes: true } };
  const clientIds = (await ben("posts.sync", sync)).posts.map((post: any) => post.reportClientId);
  expect(clientIds).not.toContain("c-1");
});

test("a change to a post is refused in the words that the app knows", async () => {
  const { as } = open();
  const dan = as("Dan Price");
  const send = async (changes: object) => {
    const post = { id: "p", unit: 6, createdBy: 4, lastModifiedBy: 4, contentType: "text", text: "Hello" };
    const first = { createdAt: "2026-03-01T08:00:00.000Z", lastModifiedAt: "2026-03-01T08:00:00.000Z" };
    const sent = { ...post, ...first, lastModifiedType: "created", isDeleted: false, ...changes };
    const body = { ...beginning, posts: [sent], includeNewPostTypes: true };
    return (await dan("posts.sync", { body })).failures.map(({ reason }: any) => reason);
  };
  const changed = { lastModifiedType: "updated", lastModifiedAt: "2026-03-01T09:00:00.000Z" };
  expect(await send({ unit: undefined })).toEqual([
    'Post must target a "unit", a "location" or a "procedure"',
  ]);
  expect(await send({ isDeleted: true })).toEqual([
    '"lastModificationType" does not match "isDeleted" boolean',
  ]);
  expect(await send(changed)).toEqual([]);
  expect(await send(changed)).toEqual([]);
  expect(await send({ ...changed, lastModifiedAt: "2026-03-01T08:30:00.000Z" })).toEqual([
    "Update was rejected because it's too old or on a deleted post",
  ]);
});

test("the pictures that a report names can be looked up and shown", async () => {
  const { as } = open();
  const carla = as("Carla Mendes");
  const fileName = "p-1.png"; // signatures and photos of visits are named with their extension
  await carla("file.put", { body: { fileName, type: "png", file: "AAEC" } });
  const now = new Date().toISOString();
  const { id } = await carla("v2.reports.add", {
    body: {
      ...{ clientId: "r-2", createPost: true, event: 1, startDate: now, endDate: now },
      coordinates: { lat: 0, lon: 0 },
      answers: [{ label: "Signature", value: { type: "photos", value: [fileName] }, timestamp: now }],
      reportedActionList: { actionList: 3, reportedActions: [] },
    },
  });
  const { photoUrls } = await carla("v2.reports.get", { body: { id } });
  const meta = await carla("getFileMeta", { params: { fileId: "p-1" } });
  expect(meta).toMatchObject({ fileName, status: "complete", fetchUrl: photoUrls[fileName] });
});
