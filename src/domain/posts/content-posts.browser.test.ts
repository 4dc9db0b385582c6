/*
 * Checks how posts and their order are fetched, using the browser's database and a server, online
 * check and short wait that are passed in. Rows on the device say "ours" and those of the server
 * "theirs", so a result shows where it came from. The tables and the `report` mock are emptied
 * before each test, while the `server` mock is cleared by `fetch` itself.
 */
import { beforeEach, expect, test, vi } from "vitest";
import type { PostTarget } from "../../router/post-targets.ts";
import { DB_open, posts, userProfiles } from "../../storage/main-db/main-db.ts";
import type { Post } from "../../storage/rows/post.ts";
import { Post_fetchContentPageOrdering } from "./content-order.ts";
import { Post_fetchPosts } from "./fetch-posts.ts";
import { Post_toServer } from "./server-post.ts";
import { day, testPost } from "./test-post.ts";

const report = vi.fn();

beforeEach(async () => {
  DB_open();
  report.mockClear();
  await Promise.all([posts().clear(), userProfiles().clear()]);
  // The only profile there is: a post by anybody but user 1 has no known author.
  await userProfiles().put({ userId: 1, name: "Ann Lee", profileCircleColor: "blue", isDeleted: false });
});

/**
 * `own` comes last, so a test can replace even the status.
 */
const synced = (id: string, own: Partial<Post> = {}) => testPost({ id, status: "synced", ...own });
const inProgress = { contentType: "report", inProgress: true } as const;

/** Answers with its own version of each post but "nowhere". */
const server = vi.fn(async (_method: string, { posts: ids }: any) => ({
  posts: ids
    .filter((id: string) => id !== "nowhere")
    .map((id: string) => Post_toServer(testPost({ id, text: "theirs" }))),
}));
/**
 * Never settles, so only the longest wait of 50 ms can end the request.
 */
const never = () => new Promise<never>(() => {});

const fetch = async (ids: string[], send: any = server, online = true) => {
  // Cleared here, so that a check of the calls concerns the latest fetch alone.
  server.mockClear();
  const found = await Post_fetchPosts(ids, {}, { send, online: async () => online, report, longestWait: 50 });
  return found.map(({ id, text }) => `${id}: ${text}`);
};

test("what the device lacks comes from the server, in the order asked for", async () => {
  // A post whose sync failed counts as lacking: it is asked for again, and the server's version
  // takes its place.
  await posts().bulkPut([synced("here"), synced("refused", { status: "syncFailed" })]);
  const ids = ["new", "here", "nowhere", "refused"];
  expect(await fetch(ids)).toEqual(["new: theirs", "here: ours", "refused: theirs"]);
  expect(server.mock.calls).toEqual([["posts.get", { posts: ["new", "nowhere", "refused"] }]]);
  // The first fetch has stored both as synced, so this one needs no request.
  expect(await fetch(["refused", "new"])).toEqual(["refused: theirs", "new: theirs"]);
  expect(server).not.toHaveBeenCalled();
});

test.each<[string, send: any, online: boolean]>([
  ["is offline", server, false],
  ["does not answer", never, true],
  ["fails", () => Promise.reject(new Error("Out of order")), true],
])("when the server %s, what the device has is shown", async (_, send, online) => {
  await posts().put(synced("here"));
  expect(await fetch(["new", "here"], send, online)).toEqual(["here: ours"]);
  // With nothing local to fall back on, a failure reaches the caller. Being offline is no failure
  // and gives an empty list.
  if (online) await expect(fetch(["new"], send)).rejects.toThrow();
  else expect(await fetch(["new"], send, online)).toEqual([]);
});

test("the post of a report in progress shows only where it is asked for, and stays as it is", async () => {
  await posts().put(synced("open", inProgress));
  expect(await Post_fetchPosts(["open"], { includeInProgress: true })).toMatchObject([{ id: "open" }]);
  // Without the option the post counts as missing and the server does send a version of it, which
  // must not overwrite the row.
  await fetch(["open"]);
  expect(await posts().get("open")).toMatchObject(inProgress);
});

test("a post of a type that this release does not know keeps none of the others", async () => {
  // Both are on the device, so nothing is fetched; the odd one drops out when the rows become
  // views.
  await posts().bulkPut([synced("odd", { contentType: "poem" as any }), synced("here")]);
  expect(await fetch(["odd", "here"])).toEqual(["here: ours"]);
});

test("a post knows its people and the report that it refers to", async () => {
  // The two rows are linked by the client id "r" alone. The editor, user 9, has no profile and so
  // becomes null.
  await posts().bulkPut([
    synced("report", { contentType: "report", reportClientId: "r", reportWorkflowName: "Round" }),
    synced("reference", { contentType: "reportReference", reportClientId: "r", lastModifiedBy: 9 }),
  ]);
  expect(await Post_fetchPosts(["reference"])).toMatchObject([
    {
      target: { unit: 12 },
      createdBy: { name: "Ann Lee" },
      lastModifiedBy: null,
      reportPost: { id: "report", reportWorkflowName: "Round" },
    },
  ]);
});

const order = (target: PostTarget, send: any, online = true) =>
  Post_fetchContentPageOrdering(target, { send, online: async () => online, report, longestWait: 50 });

test("online, what waits on the device stands before the server's order", async () => {
  // Unit 13 and the report in progress stay out. The post sent with its report is no text, so it
  // shows in the timeline only.
  await posts().bulkPut([
    testPost({ id: "edited", lastModifiedAt: day(2) }),
    testPost({ id: "new", lastModifiedAt: day(3) }),
    testPost({ id: "of another unit", unit: 13 }),
    testPost({ id: "sent with its report", contentType: "report", status: "pendingReportUpload" }),
    testPost({ id: "in progress", ...inProgress, status: "pendingReportUpload" }),
    synced("known"),
  ]);
  const ordering = { timeline: ["a", "edited", "b"], text: ["edited"], photo: ["b"], file: [], video: [] };
  const send = vi.fn(async () => ({ ordering }));
  expect(await order({ unit: 12, location: null }, send)).toEqual({
    ...ordering,
    timeline: ["new", "edited", "sent with its report", "a", "b"],
    text: ["new", "edited"],
  });
  // A location of null is not sent at all.
  expect(send).toHaveBeenCalledWith("posts.getContentPageOrder", { target: { unit: 12 } });
});

const photo = { contentType: "photo" } as const;

// For the unit, "b" and "a" have equal dates, so the greater id leads. Among the photos "older"
// comes first, as it also fits the location and the workflow.
test.each<[string, PostTarget, timeline: string[], photos: string[]]>([
  [
    "a unit: the newest first, of pictures those that fit best",
    { unit: 12, location: 7, workflow: 3 },
    ["newer", "b", "a", "older"],
    ["older", "newer"],
  ],
  ["a location: what is of no unit", { location: 7 }, ["of the location"], []],
  ["a procedure: reports from everywhere", { procedure: 5 }, ["text", "report"], []],
])("without the server the device orders the posts of %s", async (_, target, timeline, photos) => {
  // "older" is at location 7 too, but has a unit, so the location doesn't show it. "of the
  // location" has procedure 5, but is no report, so the procedure leaves it out.
  await posts().bulkPut([
    synced("older", { ...photo, location: 7, workflow: 3 }),
    synced("newer", { ...photo, lastModifiedAt: day(5) }),
    synced("a", { lastModifiedAt: day(4) }),
    synced("b", { lastModifiedAt: day(4) }),
    synced("deleted", { isDeleted: true }),
    synced("refused", { status: "syncFailed" }),
    synced("in progress", inProgress),
    synced("of the location", { unit: -1, location: 7, procedure: 5 }),
    synced("report", { unit: -1, location: 8, procedure: 5, contentType: "report" }),
    synced("text", { unit: -1, procedure: 5 }),
  ]);
  expect(await order(target, server, false)).toMatchObject({ timeline, photo: photos });
  // A server that stays silent must lead to the same timeline as being offline.
  expect(await order(target, never)).toMatchObject({ timeline });
});
