/*
 * Turns one notification record into a button around the element that words it. subjectOf picks
 * the post and the acting user out of the comment or the event, according to the type, and the
 * users map supplies names and colour. A click opens the post with a way back to the
 * notifications.
 */
import type { CommonDeps } from "../../../app-core/common-deps.ts";
import type { UserProfile } from "../../../base/store/session-records.ts";
import { Rout_toNotifications } from "../../../router/routes/notifications.ts";
import { Rout_toPost } from "../../../router/routes/post.ts";
import type { Noti_NotificationReason } from "../../../shared/notification-reasons.ts";
import type { NotificationRecord } from "../../../storage/rows/notification.ts";

/** Who did what. It opens the post where that happened. */
export function renderNotification(
  { language, locale }: Pick<CommonDeps, "language" | "locale">,
  notification: NotificationRecord,
  users: ReadonlyMap<number | undefined, UserProfile>,
) {
  const { id, createdAt, reason, readAt, event } = notification;
  const { post, actor } = subjectOf(notification);
  // The map accepts undefined as a key, so a record without an actor simply finds no user and the
  // name stays empty.
  const user = users.get(actor);
  return (
    <button type="button" className="Noti_NotificationsPage_item" onClick={() => post && openPost(post)}>
      <quelby-notification-item
        id={`Noti_NotificationsPage_item_${id}`}
        created-at={new Date(createdAt).toISOString()}
        user-name={user?.name}
        user-color={user?.profileCircleColor}
        lang={language}
        locale={locale}
        reason={reason as Noti_NotificationReason}
        read={readAt ? "true" : "false"}
        assignee-name={users.get(event?.assignee)?.name}
        old-report-status-name={event?.fromName}
        new-report-status-name={event?.toName}
      />
    </button>
  );
}

function subjectOf({ type, comment, event }: NotificationRecord): { post?: string; actor?: number } {
  // A record that lacks the comment its type promises throws here, and the page's
  // AppCore_tryRender catches that for the single row.
  if (type === "post-comment") return { post: comment!.post, actor: comment!.createdBy };
  if (type === "post-event") return { post: event!.post, actor: event!.user };
  // Other types have neither post nor actor: the row still shows, but a click does nothing.
  return {};
}

function openPost(postId: string): void {
  Rout_toPost(postId, Rout_toNotifications, { markNotficationsAsRead: true }); // the address spells it so
}
