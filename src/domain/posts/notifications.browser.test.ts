/*
 * Runs the sync of notifications through the real incremental sync and the browser's database,
 * with the server's answers given by each test. It checks the stored rows, the time from which the
 * next run starts and the list of unread ids in the data store. The last test decides when
 * notifications about a post may be marked as read.
 */
import { beforeEach, expect, test, vi } from "vitest";
import type { ServerNotification } from "../../api/wire.ts";
import { DS_setData } from "../../base/store/data-store.ts";
import { DS_getData } from "../../base/store/get-data.ts";
import { DB_syncParams } from "../../storage/main-db/lookup.ts";
import { DB_open, notifications } from "../../storage/main-db/main-db.ts";
import type { NotificationRecord } from "../../storage/rows/notification.ts";
import { Sync_incremental } from "../../sync/incremental.ts";
import { Noti_markPostAsRead, Noti_syncNotifications } from "./notifications.ts";
import { Post_toServer } from "./server-post.ts";
import { testPost } from "./test-post.ts";

const at = new Date("2026-05-01T08:00:00Z");
/**
 * Unread unless told otherwise. The date is of type `unknown`, so that tests can pass one that
 * cannot be read.
 */
const row = (id: number, readAt: Date | null = null, createdAt: unknown = at) => ({
  ...{ id, type: "post-comment", reason: "MentionedYou", comment: { post: "post", createdBy: 2 } },
  ...{ createdAt, readAt },
});

beforeEach(async () => {
  DB_open();
  await notifications().clear();
  await DB_syncParams("syncParamsNotifications").reset();
});

async function run(received: object[], online = true) {
  const report = vi.fn();
  const done = vi.fn();
  // Must listen before the run starts, as the event is fired during it. `run` expects it exactly
  // once, offline too.
  addEventListener("E2E_NotificationsSynced", done, { once: true });
  await Noti_syncNotifications({
    incremental: (spec) => Sync_incremental(spec, { online: async () => online, report }),
    syncNotifications: async () => ({ notifications: received as ServerNotification[], syncTime: at }),
    report,
  });
  expect(done).toHaveBeenCalledOnce();
  const { lastSyncTime } = await DB_syncParams("syncParamsNotifications").get();
  return { report, cursor: lastSyncTime, unread: DS_getData().unreadNotifications };
}

test("what comes unread is counted, what was read elsewhere no more", async () => {
  DS_setData("NotificationsInitialize", () => ({ unreadNotifications: [1, 2] }));
  // From 1 and 2, row 3 is added, row 1 goes because it was read, and row 2 is there already: 2
  // and 3 are left.
  expect(await run([row(3), row(1, at), row(2)])).toMatchObject({ cursor: at, unread: [2, 3] });
  expect(await notifications().get(3)).toMatchObject({ createdAt: at.getTime(), readAt: null });
});

test("one that cannot be read is reported and left out; the others are stored, and the next run goes on", async () => {
  DS_setData("NotificationsInitialize", () => ({ unreadNotifications: [] }));
  // "soon" and null are both no dates, hence two reports. The sync time still moves on, so bad
  // rows don't hold up later runs.
  const { report, cursor, unread } = await run([row(1), row(2, null, "soon"), row(3, null, null), row(4)]);
  expect(report).toHaveBeenCalledTimes(2);
  expect({ cursor, unread }).toEqual({ cursor: at, unread: [1, 4] });
  expect(await notifications().toCollection().primaryKeys()).toEqual([1, 4]);
});

test("offline nothing is asked, and nobody waits", async () => {
  const { report, cursor } = await run([row(1)], false);
  expect(report).not.toHaveBeenCalled();
  // The time of the last sync stays at its start, so the next run online misses nothing.
  expect(cursor).toEqual(new Date(0));
});

const post = Post_toServer(testPost({ id: "post" }));
const noAnswer = () => Promise.reject(new Error("No answer"));

test.each<[string, isRead: boolean, send: () => Promise<any>]>([
  ["is gone", true, async () => ({ posts: [] })],
  ["only later releases can show", true, async () => ({ posts: [{ ...post, contentType: "poem" }] })],
  ["has only not come to the device yet", false, async () => ({ posts: [post] })],
  ["nobody can ask for now", false, noAnswer],
])("a notification about a post that %s counts as read: %s", async (_, isRead, send) => {
  const about = (id: number, post: string) => {
    const comment = { id: `c${id}`, post, createdBy: 2 };
    return { ...row(id), createdAt: id, comment } as NotificationRecord;
  };
  // The second one is about another post and must never be marked.
  await notifications().bulkPut([about(1, "post"), about(2, "other")]);
  const markAsRead = vi.fn(async () => {});
  // Without an answer the call rejects; that is swallowed here, since only what was marked counts.
  await Noti_markPostAsRead("post", { send, markAsRead, sync: async () => {} }).catch(() => {});
  // One call, with the comment ids first and the event ids second.
  expect(markAsRead.mock.calls).toEqual(isRead ? [[["c1"], []]] : []);
});
