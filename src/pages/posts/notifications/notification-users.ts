/*
 * Turns a list of notifications into the profiles of the users they refer to, gathering the ids
 * first so that one lookup serves them all.
 */
import type { UserProfile } from "../../../base/store/session-records.ts";
import { Util_compact, Util_unique } from "../../../base/util/collections.ts";
import { User_getProfilesByIds } from "../../../session/user.ts";
import type { NotificationRecord } from "../../../storage/rows/notification.ts";

/** Everybody whom the notifications name, as far as the device knows them. */
export async function Noti_fetchNotificationUsers(
  notifications: readonly NotificationRecord[],
): Promise<UserProfile[]> {
  // A notification without a comment or an event yields undefined here, which Util_compact has to
  // drop before the lookup.
  const ids = notifications.flatMap(({ comment, event }) => [
    comment?.createdBy,
    event?.user,
    event?.assignee,
  ]);
  return [...(await User_getProfilesByIds(Util_unique(Util_compact(ids)))).values()];
}
