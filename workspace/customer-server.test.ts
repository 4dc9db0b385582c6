/*
 * Checks the customer's server over HTTP: what a sync brings, how repeated and refused requests
 * end, and how scripted failures behave. The servers are shared by the whole file, and the tests
 * open a workspace of their own on them, so that no data carries over. Besides the answers, the
 * tests look into the workspace's tables and its list of unexpected refusals.
 */
import { afterAll, beforeAll, expect, test } from "vitest";
import { clientOf } from "./client.ts";
import { type Servers, startServers } from "./servers.ts";
import { type Seed, Workspace } from "./workspace.ts";

let servers: Servers;
beforeAll(async () => {
  servers = await startServers();
});
afterAll(() => servers.stop());

/**
 * The servers find a workspace by its slug, so the counter keeps those of different tests apart. A
 * seed given by the test replaces whole fields of the default one.
 */
let opened = 0;
function open(seed: Partial<Seed> = {}) {
  const workspace = Workspace.fromSeed({
    slug: `company-${++opened}`,
    name: "Company",
    teams: [{ id: 7, name: "Pumps" }],
    people: [
      { id: 1, name: "Ann", teams: [{ id: 7, name: "Pumps" }] },
      { id: 2, name: "Ben" },
    ],
    ...seed,
  });
  return servers.add(workspace);
}

const everything = { lastSyncTime: "1970-01-01T00:00:00.000Z", teams: [] };
const textPost = (id: string, text: string) => {
  const now = new Date().toISOString();
  const dates = { createdAt: now, lastModifiedAt: now, createdBy: 1, lastModifiedBy: 1 };
  return { id, unit: 3, contentType: "text", text, lastModifiedType: "created", isDeleted: false, ...dates };
};

test("what one person sends comes with the other's next sync, and only once", async () => {
  const workspace = open();
  const [ann, ben] = [clientOf(servers, workspace, "Ann"), clientOf(servers, workspace, "Ben")];
  const sync = (posts: object[], cursor: object) => ({
    body: { posts, includeNewPostTypes: true, ...cursor },
  });

  const first = await ben("posts.sync", sync([], everything));
  expect(first.posts).toEqual([]);
  const sent = await ann("posts.sync", sync([textPost("p1", "Valve replaced")], everything));
  // The sender gets her own post back in the same answer, and the teams come from her record, not
  // from the empty list she sent.
  expect(sent).toMatchObject({ posts: [{ id: "p1", commentCount: 0 }], failures: [], teams: [7] });

  // Ben goes on from the time of his first answer, before Ann's post. The third sync starts at the
  // second answer's time, and so finds nothing.
  const second = await ben("posts.sync", sync([], { lastSyncTime: first.syncTime, teams: [] }));
  expect(second.posts).toMatchObject([{ id: "p1", text: "Valve replaced" }]);
  const third = await ben("posts.sync", sync([], { lastSyncTime: second.syncTime, teams: [] }));
  expect(third.posts).toEqual([]);
});

test("a person whose teams changed gets everything again", async () => {
  const workspace = open({ workflows: [] });
  const ann = clientOf(servers, workspace, "Ann");
  const { syncTime } = await ann("syncProcedures", { body: everything });
  workspace.tables.procedures.put({ id: 1, name: "Inspection", activityTemplates: [] });
  const changes = { lastSyncTime: syncTime, teams: [7] };
  // Ann is in team 7 and says so, which means that only changes since the last sync are sent; the
  // new procedure is one.
  expect((await ann("syncProcedures", { body: changes })).procedures).toHaveLength(1);
  const later = { lastSyncTime: workspace.syncTime(), teams: [7] };
  expect((await ann("syncProcedures", { body: later })).procedures).toHaveLength(0);
  // The list [7, 8] differs from Ann's one team, so the sync starts from the beginning and brings
  // the procedure again, although it hasn't changed.
  expect((await ann("syncProcedures", { body: { ...later, teams: [7, 8] } })).procedures).toHaveLength(1);
});

test("a report that comes again after a lost answer is kept once", async () => {
  const workspace = open();
  const ann = clientOf(servers, workspace, "Ann");
  const report = {
    clientId: "r1",
    createPost: true,
    event: 1,
    startDate: "2026-03-01T08:00:00.000Z",
    endDate: "2026-03-01T09:00:00.000Z",
    coordinates: { lat: 0, lon: 0 },
    answers: [],
    reportedActionList: { actionList: 5, reportedActions: [] },
  };
  // A lost answer means that the server does the work and the connection then fails, so the app
  // can't know that the report was kept.
  workspace.answerNext("v2.reports.add", { answer: "lost" });
  await expect(ann("v2.reports.add", { body: report })).rejects.toThrow("fetch failed");
  const { id } = await ann("v2.reports.add", { body: report });
  // The second attempt has the same clientId, by which one report and one post must remain.
  expect(workspace.tables.reports.all()).toMatchObject([{ id, clientId: "r1" }]);
  expect(workspace.tables.posts.all()).toHaveLength(1);
  expect((await ann("syncDone", { body: everything })).doneReports).toMatchObject([{ report: id }]);
});

test("requests that the app should never send are refused, and noticed", async () => {
  const workspace = open();
  const ann = clientOf(servers, workspace, "Ann");
  await expect(ann("postComments.add", { body: { id: "c1", text: [] } })).rejects.toThrow(
    '400 The body lacks "post"',
  );
  await expect(ann("user.get", { body: { id: 1 } })).rejects.toThrow(
    '400 The body has an unknown field "id"',
  );
  // The token is now unknown, but the slug in the headers still leads to the workspace, where the
  // refusal can be noted.
  workspace.sessions.clear();
  await expect(ann("user.get", { body: {} })).rejects.toThrow("401 [ERR 000001] User is not logged in");
  const address = `http://127.0.0.1:${servers.ports.customer}/api/websocket/nothing`;
  const headers = { "x-qel-customer-slug": workspace.settings.slug };
  expect((await fetch(address, { method: "POST", headers })).status).toBe(404);
  // The list holds the refusals in the order of the requests, including the one for a route that
  // doesn't exist.
  expect(workspace.unexpectedRefusals().map(({ status }) => status)).toEqual([400, 400, 401, 404]);
});

// The last number of a row tells how many events are kept. Only a lost answer comes after the work
// is done; the other two scripts end the request before it.
test.each([
  [{ status: 409, message: "Server is busy" }, "409 Server is busy", 0],
  [{ answer: "broken" as const }, "fetch failed", 0],
  [{ answer: "lost" as const }, "fetch failed", 1],
])("a scripted answer: %o", async (script, message, kept) => {
  const workspace = open();
  workspace.answerNext("calendar.add", script);
  const ann = clientOf(servers, workspace, "Ann");
  const now = new Date().toISOString();
  const event = { data: {}, startDate: now, endDate: now, recurring: false, template: 1, createdDate: now };
  await expect(ann("calendar.add", { body: event })).rejects.toThrow(message);
  expect(workspace.tables.calendarEvents.all()).toHaveLength(kept);
  // Failures that a test asked for don't count as unexpected.
  expect(workspace.unexpectedRefusals()).toEqual([]);
});
