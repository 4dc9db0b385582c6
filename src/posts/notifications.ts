import { notBuilt } from "../base/not-built.ts";

/** Brings down what tells the person of comments and events. Never fails. */
export function Noti_syncNotifications(): Promise<void> {
  return notBuilt("Noti_syncNotifications", Promise.resolve())();
}
