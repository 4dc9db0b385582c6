/*
 * Reads rows from the main database and passes them on to the running app: all units to
 * `Unit_updateActiveUnits`, and the keys of unread notifications to the data store.
 */
import { notifications, units } from "../../storage/main-db/main-db.ts";
import { Unit_updateActiveUnits } from "../../workflows/active-units.ts";
import { DS_setData } from "../store/data-store.ts";

export async function recordActiveUnits(): Promise<void> {
  Unit_updateActiveUnits(await units().toArray());
}

export async function noteUnreadNotifications(): Promise<void> {
  // A notification without `readAt` counts as unread.
  const unreadNotifications = await notifications()
    .filter(({ readAt }) => !readAt)
    .primaryKeys();
  DS_setData("NotificationsInitialize", () => ({ unreadNotifications }));
}
