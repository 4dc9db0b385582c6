/*
 * Runs the writing of comments and text posts against the real device database in a browser, with
 * sending, reporting and syncing replaced by fakes. The comment tests follow an id from the kept
 * draft through the send to the timeline, and check what the post's row says afterwards. The rest
 * check how deleting, creating and editing mark a row for the sync, and when an edit is refused.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { ann, setSignIn } from "../../../../test/signed-in-device.ts";
import { Post_keepDraft, Post_readDraft } from "../../../domain/posts/comment-drafts.ts";
import { deletePost } from "../../../domain/posts/delete-post.ts";
import { testPost } from "../../../domain/posts/test-post.ts";
import { Post_createTextPost, Post_editTextPost } from "../../../domain/posts/text-posts.ts";
import { DB_open, posts } from "../../../storage/main-db/main-db.ts";
import { commentWriter } from "./write-comment.ts";

const report = vi.fn();
/**
 * A row changed in the future shows that a new change must still get a later time than the one
 * stored.
 */
const tomorrow = new Date(Date.now() + 86_400_000);
const words = (text: string) => [{ children: [{ text }] }];

beforeEach(async () => {
  DB_open();
  setSignIn({ status: "complete" }, { user: ann });
  report.mockClear();
  // Posts outlast a test in the database, so leftovers would spoil the counts and lookups below.
  await posts().clear();
});

test("a comment that is sent again unchanged keeps its id, and is counted once", async () => {
  // Changed by someone whose clock runs ahead.
  await posts().put(testPost({ id: "post", status: "synced", lastModifiedAt: tomorrow }));
  const lost = new Error("No answer");
  // The first send rejects and later ones resolve, so the first write keeps its draft and the
  // second one finds it.
  const send = vi.fn(async (_method: string, _body: any): Promise<any> => {}).mockRejectedValueOnce(lost);
  const sync = vi.fn(async () => {});
  const { write } = commentWriter("post", { send, report, sync });
  await expect(write(words("Done"))).rejects.toBe(lost);
  // The row is counted after the send has succeeded, so a lost answer leaves it untouched.
  expect(await posts().get("post")).toMatchObject({ commentCount: 0, status: "synced" });
  expect(sync).not.toHaveBeenCalled();

  const comment = await write(words("Done"));
  expect(sync).toHaveBeenCalledOnce();
  // The success before has cleared the draft, so equal words are now a new comment with a new id.
  await write(words("Done"));
  const ids = send.mock.calls.map(([, { id }]) => id);
  expect(ids).toEqual([comment.id, comment.id, expect.not.stringMatching(comment.id)]);
  // Three sends, but two comments: the count goes from 0 to 2, and the time moves one millisecond
  // past the stored one for each, hence tomorrow + 2.
  expect(await posts().get("post")).toMatchObject({
    commentCount: 2,
    status: "pendingSync",
    lastModifiedType: "commented",
    lastModifiedAt: new Date(tomorrow.getTime() + 2),
  });
});

test("who comes back while a comment is on its way can't send it twice, and keeps what they write meanwhile", async () => {
  let arrive = () => {};
  const answer = new Promise<void>((resolve) => {
    arrive = resolve;
  });
  const send = vi.fn((_method: string, _body: any): Promise<any> => answer);
  const openPage = () => commentWriter("post", { send, report, sync: async () => {} });
  const sending = openPage().write(words("Hello"));
  await expect.poll(() => send.mock.calls.length).toBe(1);
  // A second writer starts while the first still waits, so it reads the draft that holds the id
  // already sent.
  const again = openPage();
  // This replaces the stored draft. When the first send succeeds, it forgets the draft by its own
  // id, and so must leave this text alone.
  await Post_keepDraft("post", { text: words("Bye") });
  arrive();
  const { id } = await sending;
  expect(await Post_readDraft("post")).toEqual({ text: words("Bye") });
  // The second writer still holds the draft it read at its start, so the same words go out under
  // the same id.
  expect(await again.write(words("Hello"))).toMatchObject({ id });
});

test("a comment whose answer is lost counts as sent once the timeline has it", async () => {
  let lose = (_: Error) => {};
  const send = vi.fn(
    (_method: string, _body: any): Promise<any> =>
      new Promise((_, reject) => {
        // Keeps the reject of the latest send, so the test can fail a request after the timeline
        // has been looked at.
        lose = reject;
      }),
  );
  const { write, takeArrived } = commentWriter("post", { send, report, sync: async () => {} });
  const sending = write(words("Hello"));
  await expect.poll(() => send.mock.calls.length).toBe(1);
  const [, { id }] = send.mock.calls[0]!;
  expect(await takeArrived([])).toBeUndefined();
  // The id matches the waiting draft, so its text is handed back and the id is remembered as
  // arrived.
  expect(await takeArrived([{ type: "comment", comment: { id } as any }])).toEqual(words("Hello"));
  lose(new Error("No answer"));
  // The late error is swallowed because that id has arrived, and write gives the comment as if the
  // server had confirmed it.
  expect(await sending).toMatchObject({ id });
  expect(await Post_readDraft("post")).toBeUndefined();

  const next = write(words("Hello"));
  await expect.poll(() => send.mock.calls.length).toBe(2);
  expect(send.mock.calls[1]![1].id).not.toBe(id);
  // The arrived id is that of the comment before, so this error does reach the caller.
  lose(new Error("No answer"));
  await expect(next).rejects.toThrow("No answer");
});

test("a comment leaves a text that waits to be sent a changed text: else the server would not take it", async () => {
  await posts().put(testPost({ id: "post", lastModifiedType: "updated" }));
  await commentWriter("post", { send: async () => ({}) as any, report, sync: async () => {} }).write(
    words("Done"),
  );
  expect(await posts().get("post")).toMatchObject({ commentCount: 1, lastModifiedType: "updated" });
});

test("the device does not know the post: the comment is sent all the same", async () => {
  await commentWriter("elsewhere", { send: async () => ({}) as any, report, sync: async () => {} }).write(
    words("Hello"),
  );
  expect(report).not.toHaveBeenCalled();
  // With no row to count on, countComment stores nothing instead of creating a post.
  expect(await posts().count()).toBe(0);
});

test("a deleted post waits for the sync", async () => {
  await posts().put(testPost({ id: "post", status: "synced" }));
  await deletePost("post", { report });
  expect(await posts().get("post")).toMatchObject({
    isDeleted: true,
    lastModifiedType: "deleted",
    status: "pendingSync",
  });
  // An unknown post is reported rather than thrown; a rejection would fail the test here.
  await deletePost("gone", { report });
  expect(report).toHaveBeenCalledOnce();
});

test("a text is stored for the sync, and changed as long as the server takes it", async () => {
  // Both a procedure and a workflow are given, yet the row keeps the procedure alone, and the
  // fields not used hold -1.
  const post = await Post_createTextPost({ procedure: 5, workflow: 3 }, " ", { report });
  const fields = { unit: -1, location: -1, workflow: -1, procedure: 5, createdBy: ann.id };
  expect(await posts().get(post!.id)).toMatchObject({ ...fields, text: " ", status: "pendingSync" });
  // Puts the row in the state it would have after a sync, with comments and a later time, to see
  // that the edit keeps the count.
  await posts().update(post!.id, { status: "synced", commentCount: 4, lastModifiedAt: tomorrow });
  await Post_editTextPost(post!.id, "New");
  expect(await posts().get(post!.id)).toMatchObject({
    ...{ ...fields, text: "New", commentCount: 4, status: "pendingSync", lastModifiedType: "updated" },
    lastModifiedAt: new Date(tomorrow.getTime() + 1),
  });
});

test.each([
  ["the server refused", { status: "syncFailed" }],
  ["is no text", { contentType: "photo" }],
  ["is gone", null],
] as const)("a post that %s keeps its text", async (_, own) => {
  if (own) await posts().put(testPost({ id: "post", text: "Old", ...own }));
  await expect(Post_editTextPost("post", "New")).rejects.toThrow("Edited post");
  // The optional chaining serves the case without a row, where there must still be none after the
  // refusal.
  expect((await posts().get("post"))?.text).toBe(own ? "Old" : undefined);
});
