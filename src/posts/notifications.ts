import { notBuilt } from "../shell/not-built.ts";

/** Brings down what tells the person of comments and events. Never fails. */
export const Noti_syncNotifications: () => Promise<void> = notBuilt(
  "Noti_syncNotifications",
  Promise.resolve(),
);
