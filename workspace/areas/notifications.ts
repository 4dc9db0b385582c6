/*
 * Stores what people are to be told and hands it out when they sync. A notification holds only the
 * id of its comment or event. The row itself is looked up at each sync, so an edited comment
 * arrives as it is by then.
 */
import type { Notification } from "../records.ts";
import type { Workspace } from "../workspace.ts";
import type { Area } from "./area.ts";
import { momentOf } from "./syncing.ts";

export const notifications = {
  syncNotifications: ({ workspace, person, body }) => {
    const { notifications, comments, postEvents } = workspace.tables;
    // The person and the bare ids stay behind; the type tells the app which of the two rows it
    // gets.
    const toSend = ({ person: _, comment, event, ...notification }: Notification) => ({
      ...notification,
      ...(comment === undefined
        ? { type: "post-event" as const, event: postEvents.get(event) }
        : { type: "post-comment" as const, comment: comments.get(comment) }),
    });
    return {
      notifications: notifications
        .changedSince(momentOf(body.lastSyncTime))
        .items.filter((one) => one.person === person.id)
        .map(toSend),
      syncTime: workspace.syncTime(),
    };
  },

  markNotificationsAsRead: ({ workspace, person, body: { postComments, postEvents } }) => {
    const { notifications } = workspace.tables;
    const isShown = ({ comment, event }: Notification) =>
      postComments.includes(comment) || postEvents.includes(event);
    for (const one of notifications.all()) {
      // One that is already read keeps its first time, and isn't changed again for the next sync.
      if (one.person === person.id && !one.readAt && isShown(one)) {
        notifications.change(one.id, { readAt: new Date().toISOString() });
      }
    }
  },
} satisfies Area;

/** Tells a person of a comment or of an event on a post. */
export function notify(
  workspace: Workspace,
  person: number,
  reason: string,
  about: { comment: string } | { event: number },
): void {
  const { notifications } = workspace.tables;
  const createdAt = new Date().toISOString();
  // `null` stands for unread.
  notifications.put({ id: notifications.nextId(), person, reason, createdAt, readAt: null, ...about });
}
