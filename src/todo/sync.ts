import { notBuilt } from "../base/not-built.ts";

/** Brings down what is to be done and what is done. Never fails. */
export const Todo_sync: () => Promise<void> = notBuilt("Todo_sync", Promise.resolve());

export function Todo_queueSync(..._args: unknown[]): Promise<void> {
  return notBuilt("Todo_queueSync", Promise.resolve())();
}
