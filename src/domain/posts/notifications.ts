/*
 * Keeps the device's notifications in step with the server and the store's list of unread ids in
 * step with both. A sync converts and stores what is received, then adjusts that list. Marking a
 * post as read changes nothing locally: it tells the server and syncs again, so that the new state
 * comes back the usual way.
 */
import { Serv_send } from "../../api/server-methods.ts";
import { httpClient } from "../../api/service.ts";
import type { ServerNotification } from "../../api/wire.ts";
import { err } from "../../base/log/crash-report.ts";
import { DS_setData } from "../../base/store/data-store.ts";
import { E2E_NotificationsSynced } from "../../base/window-events.ts";
import { DB_syncParams } from "../../storage/main-db/lookup.ts";
import { notifications } from "../../storage/main-db/main-db.ts";
import type { NotificationRecord } from "../../storage/rows/notification.ts";
import { Sync_incremental } from "../../sync/incremental.ts";
import { putRows, readRows } from "../../sync/put-rows.ts";
import { Post_fromServer, type ServerPost } from "./server-post.ts";

const wireVersion = 3;

/** Brings down what tells the person of comments and events. Never fails. */
export async function Noti_syncNotifications({
  incremental = Sync_incremental,
  syncNotifications = httpClient.syncNotifications,
  report = err,
} = {}): Promise<void> {
  await incremental({
    params: DB_syncParams("syncParamsNotifications"),
    tables: ["notifications"],
    sync: async ({ lastSyncTime, teams }) => {
      const answer = await syncNotifications(lastSyncTime, wireVersion);
      // Rows are converted one by one: one that throws is reported and left out, and the rest go
      // on.
      const received = readRows(answer.notifications, Noti_toStoredNotification, { report });
      return { received, syncTime: answer.syncTime, teams };
    },
    write: ({ received }) => putRows(notifications(), received, { report }),
    clear: () => notifications().clear(),
    afterwards: ({ received }) => noteUnread(received),
  });
  // Fired even when nothing was synced, so that whoever waits for it is released offline too.
  E2E_NotificationsSynced();
}

/**
 * For a post that is gone. Of others, the comments and events that people have seen are read. What the device lacks may
 * only not have come yet, as when the line was away: the server knows.
 */
export async function Noti_markPostAsRead(
  post: string,
  { send = Serv_send, markAsRead = httpClient.markNotificationsAsRead, sync = Noti_syncNotifications } = {},
): Promise<void> {
  // If this fails, the error goes to the caller and nothing is marked: no answer doesn't prove
  // that the post is gone.
  const { posts } = await send("posts.get", { posts: [post] });
  // A post of a type unknown to this release gives undefined and so counts as gone, since nobody
  // could open it here.
  if (posts.some((found: ServerPost) => Post_fromServer(found))) return;
  const about = await notifications()
    .filter(({ readAt, comment, event }) => !readAt && (comment ?? event)?.post === post)
    .toArray();
  // Those without this kind give an empty list, which `flatMap` drops.
  const idsOf = (kind: "comment" | "event") => about.flatMap((one) => one[kind]?.id ?? []);
  await markAsRead(idsOf("comment"), idsOf("event"));
  await sync();
}

export function Noti_toStoredNotification(notification: ServerNotification): NotificationRecord {
  // `new Date(null)` would be the start of 1970 and pass as a date, so a missing one is turned
  // into NaN.
  const createdAt = new Date(notification.createdAt ?? Number.NaN).getTime();
  if (Number.isNaN(createdAt)) throw new Error("A notification has no readable date");
  return { ...notification, createdAt } as NotificationRecord;
}

function noteUnread(received: readonly NotificationRecord[]): void {
  if (received.length === 0) return;
  DS_setData("NotificationsSynced", ({ unreadNotifications }) => {
    // A set, so an id that is received again is not counted twice.
    const unread = new Set(unreadNotifications);
    for (const { id, readAt } of received) {
      if (readAt) unread.delete(id);
      else unread.add(id);
    }
    return { unreadNotifications: [...unread] };
  });
}
