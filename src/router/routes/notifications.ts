/*
 * Registers the notifications page under its fixed address and opens it from there with a new
 * history entry.
 */
import { Rout_push } from "../navigate.ts";
import type { PageTable } from "../page-names.ts";
import { Rout_route } from "../route.ts";

const notifications = "/notifications";

export function notificationsRoutes(pages: PageTable) {
  return [Rout_route(notifications, pages.Noti_NotificationsPage)];
}

export function Rout_toNotifications(): void {
  Rout_push(notifications);
}
