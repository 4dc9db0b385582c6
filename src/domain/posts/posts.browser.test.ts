/*
 * Checks the two-way sync of posts: what is sent, what is stored, and what becomes of posts that
 * the server refuses or that change on the way. Most tests put rows in the browser's database,
 * call `run` once with a prescribed answer, and look at the requests and at the rows left behind.
 * The incremental sync in between is the real one. The last tests call the conversions to the
 * server's form and back directly.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { ErrorMessages } from "../../api/error-messages.ts";
import { DS_setData } from "../../base/store/data-store.ts";
import { DB_syncParams } from "../../storage/main-db/lookup.ts";
import { DB_open, posts } from "../../storage/main-db/main-db.ts";
import type { Post } from "../../storage/rows/post.ts";
import { Sync_incremental } from "../../sync/incremental.ts";
import { Post_fromServer, Post_reportPostToServer, Post_toServer, type ServerPost } from "./server-post.ts";
import { Post_sync } from "./sync.ts";
import { day, testPost } from "./test-post.ts";

/**
 * The text "theirs" tells the server's version from the device's "ours"; `own` comes last and can
 * replace any of it.
 */
const fromServer = (own: Partial<Post> & { id: string }): ServerPost =>
  Post_toServer(testPost({ text: "theirs", serverSyncTime: day(9), ...own }));

DS_setData("LoggedInAlready", () => ({ accessToken: "token" }));

beforeEach(async () => {
  DB_open();
  await posts().clear();
  // Without this a run would start from the time and teams that the test before had stored.
  await DB_syncParams("syncParamsPosts").reset();
});

/** One run against a server that answers as told; what happens meanwhile on the device is `during`. */
async function run(
  answer: { posts?: ServerPost[]; failures?: object[]; teams?: number[] },
  during = async () => {},
  getPosts = () => [fromServer({ id: "late", text: "from posts.get" })],
) {
  const report = vi.fn();
  const requests: [string, any][] = [];
  const send = async (method: string, parameters: any): Promise<any> => {
    // Noted before anything is answered, so requests that fail are listed too.
    requests.push([method, parameters]);
    if (method === "posts.get") return { posts: getPosts() };
    // The request is already on its way here and its answer not yet back, which is the moment when
    // an edit can get lost.
    await during();
    // `answer` comes last, so a test names only what differs from an empty answer with a sync time
    // of day 10.
    return { posts: [], failures: [], teams: [], syncTime: day(10), ...answer };
  };
  const online = async () => true;
  await Post_sync({ incremental: (spec) => Sync_incremental(spec, { online, report }), send, report });
  return {
    requests,
    report,
    stored: Object.fromEntries((await posts().toArray()).map((one) => [one.id, one])),
  };
}

test("sends what waits, and takes what the server has", async () => {
  await posts().bulkPut([
    testPost({ id: "new" }),
    testPost({ id: "with report", status: "pendingReportUpload" }),
  ]);
  const { requests, stored } = await run({ posts: [fromServer({ id: "new" }), fromServer({ id: "other" })] });
  const [[, request]] = requests as [[string, any]];
  expect(request.lastSyncTime).toBe("1970-01-01T00:00:00.000Z");
  // A post that waits for its report's upload is not sent this way, and its row stays as it was.
  expect(request.posts.map(({ id }: ServerPost) => id)).toEqual(["new"]);
  // The number of comments and the status are not part of what the device tells the server.
  expect(request.posts[0]).not.toHaveProperty("commentCount");
  expect(request.posts[0]).not.toHaveProperty("status");
  expect(stored).toMatchObject({
    new: { status: "synced", text: "theirs" },
    other: { status: "synced" },
    "with report": { status: "pendingReportUpload" },
  });
  expect(await DB_syncParams("syncParamsPosts").get()).toEqual({ lastSyncTime: day(10), teams: [] });
});

test("an edit made while the posts are sent stays, and goes with the next run", async () => {
  await posts().bulkPut([testPost({ id: "edited" }), testPost({ id: "refused" })]);
  const editBoth = async () => {
    await posts()
      .toCollection()
      .modify({ text: "edited", lastModifiedAt: day(2) });
  };
  const refusal = { id: "refused", reason: "Insufficient rights" };
  // Both the accepted version and the refusal concern the text as it was sent. The newer text must
  // survive either, and still wait.
  const { stored } = await run({ posts: [fromServer({ id: "edited" })], failures: [refusal] }, editBoth);
  const waits = { status: "pendingSync", text: "edited" };
  expect(stored).toMatchObject({ edited: waits, refused: waits });
});

// A plain refusal marks the post as failed. One for being too old makes the sync ask for the
// server's version, which replaces the device's.
test.each([
  ['Post must target a "unit", a "location" or a "procedure"', { status: "syncFailed" }],
  [
    "Update was rejected because it's too old or on a deleted post",
    { status: "synced", text: "from posts.get" },
  ],
])("a post refused with: %s", async (reason, expected) => {
  // The id has to be "late", the one post that `posts.get` returns by default.
  await posts().put(testPost({ id: "late" }));
  expect((await run({ failures: [{ id: "late", reason }] })).stored.late).toMatchObject(expected);
});

// Each row has the dates of creation and change, before and after. The sync time is day 10: day 20
// is cut back to it, while day 9 and day 1 lie before it and stay.
test.each([
  ["written", [day(20), day(20)], [day(10), day(10)]],
  ["written a moment too early", [day(9), day(9)], [day(9), day(9)]],
  ["changed", [day(1), day(20)], [day(1), day(10)]],
])(
  "a post that was %s while the clock ran ahead goes with dates that the server takes",
  async (_, own, taken) => {
    const dates = ([createdAt, lastModifiedAt]: Date[]) => ({ createdAt, lastModifiedAt });
    await posts().put(testPost({ id: "early", ...dates(own) }));
    const failures = [{ id: "early", reason: ErrorMessages.post.dateValidity }];
    const { early } = (await run({ failures })).stored;
    // The refusal changes only dates: the text stays and the post still waits for the next run.
    expect(early).toMatchObject({ status: "pendingSync", text: "ours", ...dates(taken) });
  },
);

// Own fields, the server's fields, and the outcome. The device's change wins only if it is a new
// text or a deletion and the server's version merely has a new comment; otherwise the server's
// version is taken.
test.each<[string, Partial<Post>, Partial<Post>, Partial<Post>]>([
  [
    "its new text",
    { text: "new" },
    { lastModifiedType: "commented" },
    { text: "new", status: "pendingSync" },
  ],
  [
    "its deletion",
    { isDeleted: true, lastModifiedType: "deleted" },
    { lastModifiedType: "commented" },
    { isDeleted: true, status: "pendingSync" },
  ],
  ["no change of its text", {}, { lastModifiedType: "updated" }, { text: "theirs", status: "synced" }],
  [
    "no comment",
    { lastModifiedType: "commented" },
    { lastModifiedType: "commented" },
    { text: "theirs", status: "synced" },
  ],
])("a post that a colleague changed meanwhile keeps %s", async (_, own, theirs, expected) => {
  await posts().put(testPost({ id: "late", lastModifiedType: "updated", lastModifiedAt: day(2), ...own }));
  // The newer version comes in the same answer as the refusal, with a comment and a date one day
  // after the device's.
  const newer = fromServer({ id: "late", commentCount: 1, lastModifiedAt: day(3), ...theirs });
  const failures = [{ id: "late", reason: ErrorMessages.post.outdated }];
  const { late } = (await run({ posts: [newer], failures })).stored;
  // The server's number of comments is taken in every case, even where the own change is kept.
  expect(late).toMatchObject({ ...expected, commentCount: 1 });
  const isSentAgain = expected.status === "pendingSync";
  // A change that is sent again is dated one millisecond after the server's version, day 3, as
  // otherwise it would be too old once more. A version taken over keeps its date.
  expect(late!.lastModifiedAt.getTime()).toBe(day(3).getTime() + (isSentAgain ? 1 : 0));
});

test("the newer version of a post cannot be fetched: the others are stored all the same", async () => {
  await posts().put(testPost({ id: "late" }));
  const answer = {
    posts: [fromServer({ id: "other" })],
    failures: [{ id: "late", reason: "Update was rejected because it's too old or on a deleted post" }],
  };
  // Thrown inside an async function, so the sync sees it as a rejected request.
  const getPosts = () => {
    throw new Error("Out of order");
  };
  const { stored } = await run(answer, undefined, getPosts);
  // The refused post goes on waiting, so its change is not lost and can be settled later.
  expect(stored).toMatchObject({ late: { status: "pendingSync" }, other: { status: "synced" } });
});

test("a change of teams empties the posts, but not what waits", async () => {
  // Earlier teams must be stored, or the 2 in the answer would be no change from team 1.
  await DB_syncParams("syncParamsPosts").set({ lastSyncTime: day(1), teams: [1] });
  await posts().bulkPut([
    testPost({ id: "old", status: "synced" }),
    testPost({ id: "failed", status: "syncFailed" }),
    testPost({ id: "waits" }),
    testPost({ id: "with report", status: "pendingReportUpload" }),
    testPost({ id: "report in progress", status: "synced", inProgress: true }),
  ]);
  // The synced post and the failed one go. The report in progress stays although its status is
  // synced. The names are in order of id, as the table is read by its key.
  const kept = ["report in progress", "waits", "with report"];
  expect(Object.keys((await run({ teams: [2] })).stored)).toEqual(kept);
});

test("one post that cannot be converted keeps none of the others", async () => {
  // Here one post fails on the way out and, below, one on the way in.
  await posts().bulkPut([testPost({ id: "odd", contentType: "poem" as any }), testPost({ id: "waits" })]);
  const received = [fromServer({ id: "a" }), { ...fromServer({ id: "b" }), createdAt: "soon" as never }];
  vi.spyOn(console, "error").mockImplementation(() => {});
  const { requests, report, stored } = await run({ posts: received });
  // Only "waits" is sent; the odd one stays on the device, as the stored rows show.
  expect(requests[0]![1].posts).toHaveLength(1);
  expect(report).toHaveBeenCalledOnce();
  expect(Object.keys(stored)).toEqual(["a", "odd", "waits"]);
});

// A field of -1 is left out. A location of 0 is a real one and is sent, and so is null for a
// report that has neither unit nor location.
test.each<[string, Partial<Post>, object]>([
  ["a unit", { unit: 12, location: -1 }, { unit: 12 }],
  ["a location", { unit: -1, location: 0, procedure: 3 }, { location: 0, procedure: 3 }],
  [
    "a report without unit and location",
    { unit: -1, location: null, workflow: 4 },
    { location: null, workflow: 4 },
  ],
  ["a procedure, whose workflow is dropped", { unit: -1, workflow: 4, procedure: 3 }, { procedure: 3 }],
])("a post of %s names its target only", (_, fields, target) => {
  const report = testPost({
    id: "1",
    contentType: "report",
    status: "pendingReportUpload",
    report: 7,
    ...fields,
  });
  const { unit, location, workflow, procedure, report: serverId } = Post_reportPostToServer(report);
  // The round trip through JSON drops undefined fields, as sending would. The report's id 7 must
  // be missing too, since the report still waits for its upload.
  expect(JSON.parse(JSON.stringify({ unit, location, workflow, procedure, serverId }))).toEqual(target);
});

test("posts of an unknown type, and posts that do not wait, are not converted", () => {
  // An unknown type from the server is no error and gives undefined. Sending a post in the wrong
  // state is a mistake in the program and throws.
  expect(Post_fromServer({ ...fromServer({ id: "1" }), contentType: "poem" as never })).toBeUndefined();
  expect(() => Post_toServer(testPost({ id: "1", status: "synced" }))).toThrow(
    "Post is not ready to be synced",
  );
  expect(() => Post_reportPostToServer(testPost({ id: "1" }))).toThrow("Post is not a report post");
});
