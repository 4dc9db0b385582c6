/*
 * Runs the parts of teamwork against real servers: reports, actions, posts, pictures and shared
 * work. The servers start once for the file, and the tests open their own marina on them and act
 * as its people. The people's ids matter throughout: the steps below rely on Ben being 2, Carla 3
 * and Dan 4. Some expectations also depend on the clock, since done work leaves the to-do list
 * only after its due date.
 */
import { afterAll, beforeAll, expect, test } from "vitest";
import { beginning, openMarina } from "../marina-for-tests.ts";
import { type Servers, startServers } from "../servers.ts";

let servers: Servers;
beforeAll(async () => {
  servers = await startServers();
});
afterAll(() => servers.stop());

test("what a report lacks arrives as null, and an unknown report as an empty answer", async () => {
  const { as } = openMarina(servers);
  const carla = as("Carla Mendes");
  const startDate = "2026-03-01T08:00:00.000Z";
  const ongoingReport = { clientId: "r-1", procedure: 3, workflow: { id: 3, version: 1 }, startDate };
  await carla("startReport", { body: { ongoingReport } });
  // The match tells null from an absent field, so this fails if the server merely leaves the
  // fields out.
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
  // A missing result is sent as an empty text and not as a 404, and the client returns that text
  // unparsed.
  expect(await carla("v2.reports.get", { body: { id: 999 } })).toBe("");
});

test("an action goes to whoever it is assigned to, and its end back to whoever raised it", async () => {
  const { as } = openMarina(servers);
  const [ben, carla, dan] = [as("Ben Okafor"), as("Carla Mendes"), as("Dan Price")];
  // Syncing from the beginning makes the answer independent of earlier calls, so the same helper
  // can be used before and after a change.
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
  // The due date lies in the past on purpose: only then can the action vanish from the list once
  // it is done.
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
  // The origin was sent as the bare number 1 and comes back as an object, with the author looked
  // up from that report.
  expect(raised).toMatchObject({ isDeleted: false, origin: { report: 1, author: 4 } });
  expect(await todoOf(dan, "Oil the gate")).toBeUndefined();

  // An action is addressed by its schedule number, while its completion below names the id of the
  // instance.
  await ben("editAction", { params: { id: String(raised.schedule) }, body: { ...action, users: [4] } });
  // Carla is now only among the former users, so she still gets the action, marked as deleted.
  expect(await todoOf(carla, "Oil the gate")).toMatchObject({ isDeleted: true });
  const completion = { startDate: dueDate, endDate: dueDate, coordinates: { lat: 0, lon: 0 }, answers: [] };
  await dan("confirmAction", { body: { ...completion, clientId: "c-1", scheduledInstance: raised.id } });
  expect(await todoOf(dan, "Oil the gate")).toBeUndefined(); // done, and past its day

  expect(await reasonsOf(carla)).toContain("AssignedAnActionToYou");
  expect(await reasonsOf(dan)).toContain("UpdatedAnActionAssignedToYou");
  // The exact list matters: Ben raised and edited the action himself and must not be told of his
  // own steps.
  expect(await reasonsOf(ben)).toEqual(["CompletedActionYouCreated"]);
  const { actions } = await ben("v2.reports.get", { body: { id: 1 } });
  expect(actions.at(-1)).toMatchObject({ actionId: raised.id, reports: [{ author: 4, doneAt: dueDate }] });
  const sync = { body: { ...beginning, posts: [], includeNewPostTypes: true } };
  // The report that completes an action is kept, but no post for it may show up among the posts.
  const clientIds = (await ben("posts.sync", sync)).posts.map((post: any) => post.reportClientId);
  expect(clientIds).not.toContain("c-1");
});

test("a change to a post is refused in the words that the app knows", async () => {
  const { as } = openMarina(servers);
  const dan = as("Dan Price");
  // The changes are spread last, so a test can override a field of an otherwise valid post, or
  // blank it with undefined.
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
  // Sending the same change twice is no failure, as its time equals the one already held. The next
  // one, at 08:30, is older than the accepted 09:00 and is refused.
  expect(await send(changed)).toEqual([]);
  expect(await send(changed)).toEqual([]);
  expect(await send({ ...changed, lastModifiedAt: "2026-03-01T08:30:00.000Z" })).toEqual([
    "Update was rejected because it's too old or on a deleted post",
  ]);
});

test("the pictures that a report names can be looked up and shown", async () => {
  const { as } = openMarina(servers);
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
  // The file is asked for without its extension, yet has to be found under its full name, with the
  // same address that the report gives.
  const meta = await carla("getFileMeta", { params: { fileId: "p-1" } });
  expect(meta).toMatchObject({ fileName, status: "complete", fetchUrl: photoUrls[fileName] });
});

test("what everybody has to do for themselves stays to do when a colleague has done it", async () => {
  const { workspace, as } = openMarina(servers);
  const [ben, dan] = [as("Ben Okafor"), as("Dan Price")];
  const [startDate, dueDate] = ["2026-03-01T08:00:00.000Z", "2026-03-02T08:00:00.000Z"];
  // Putting the work straight into the table gives it a known id, where addSchedule would draw a
  // random one. It is assigned to Ben and Dan, and each has to do it.
  workspace.tables.scheduledInstances.put({
    ...{ id: "training", schedule: 1, workflow: 3, startDate, dueDate, showOverdue: true, description: "" },
    ...{ createdBy: 1, oncePer: "oncePerUser", teams: [], users: [2, 4] },
  });
  await ben("v2.reports.add", {
    body: {
      ...{ clientId: "r-1", createPost: true, event: 1, startDate, endDate: startDate, answers: [] },
      ...{ coordinates: { lat: 0, lon: 0 }, scheduledInstance: "training" },
      reportedActionList: { actionList: 3, reportedActions: [] },
    },
  });
  const see = async (client: typeof ben) => {
    const todo = await client("syncTodo", { body: { ...beginning, sendWorkflowActions: true } });
    const { doneReports } = await client("syncDone", { body: beginning });
    return [todo.scheduledInstances.length, doneReports.at(-1).scheduledInstance];
  };
  // Ben's own report ends the work for him and names it. Dan sees the same report without the
  // schedule, and keeps his one task.
  expect([await see(ben), await see(dan)]).toEqual([
    [0, "training"],
    [1, null],
  ]);
});
