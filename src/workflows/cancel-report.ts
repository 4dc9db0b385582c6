import { notBuilt } from "../base/not-built.ts";

/** Cancels the report with all sub-tasks below it. */
export function Flow_cancelReport(_reportId: string): Promise<void> {
  return notBuilt("Flow_cancelReport", Promise.resolve())();
}
