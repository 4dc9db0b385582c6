import type { Logger } from "../base/log/logger.ts";
import { notBuilt } from "../base/not-built.ts";

/** Starts a workflow outside a schedule. `previousReport` is what the new report comes back to. */
export const WF_startAdHocWorkflow: (
  logger: Logger,
  workflowId: number,
  procedureId: number,
  previousReport: string | null,
) => Promise<void> = notBuilt("WF_startAdHocWorkflow", Promise.resolve());
