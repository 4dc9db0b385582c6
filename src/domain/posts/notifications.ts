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
      const received = readRows(answer.notifications, Noti_toStoredNotification, { report });
      return { received, syncTime: answer.syncTime, teams };
    },
    write: ({ received }) => putRows(notifications(), received, { report }),
    clear: () => notifications().clear(),
    afterwards: ({ received }) => noteUnread(received),
  });
  E2E_NotificationsSynced();
}

/** For a post that is gone. Of others, the comments and events that people have seen are read. */
export async function Noti_markPostAsRead(post: string): Promise<void> {
  const about = await notifications()
    .filter(({ readAt, comment, event }) => !readAt && (comment ?? event)?.post === post)
    .toArray();
  const idsOf = (kind: "comment" | "event") => about.flatMap((one) => one[kind]?.id ?? []);
  await httpClient.markNotificationsAsRead(idsOf("comment"), idsOf("event"));
  await Noti_syncNotifications();
}

export function Noti_toStoredNotification(notification: ServerNotification): NotificationRecord {
  const createdAt = new Date(notification.createdAt ?? Number.NaN).getTime();
  if (Number.isNaN(createdAt)) throw new Error("A notification has no readable date");
  return { ...notification, createdAt } as NotificationRecord;
}

function noteUnread(received: readonly NotificationRecord[]): void {
  if (received.length === 0) return;
  DS_setData("NotificationsSynced", ({ unreadNotifications }) => {
    const unread = new Set(unreadNotifications);
    for (const { id, readAt } of received) {
      if (readAt) unread.delete(id);
      else unread.add(id);
    }
    return { unreadNotifications: [...unread] };
  });
}
