/*
 * Builds its page on import from `notBuilt` with "notifications".
 */
import { notBuilt } from "../base/not-built.ts";
import { missingPage } from "../frame/missing-page.tsx";

export const Noti_NotificationsPage = missingPage(notBuilt("Noti_NotificationsPage", "notifications"));
