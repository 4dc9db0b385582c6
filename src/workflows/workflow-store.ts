import type { Logger } from "../base/log/logger.ts";
import { notBuilt } from "../base/not-built.ts";
import type { WorkflowReference } from "../storage/rows/flow-report.ts";
import type { Workflow } from "../storage/rows/workflow.ts";

/** Tells a workflow of sections and steps from one of a location visit. */
export function WF_isFlowWorkflow(workflow: Workflow): boolean {
  return !!workflow.flow;
}

export function WF_clearWorkflows(
  _logger: Logger,
  _test: (workflow: Workflow) => boolean,
): () => Promise<void> {
  return async () => notBuilt("WF_clearWorkflows")();
}

/** The stored workflow, its texts in the person's language. Null when it is missing, or deleted. */
export const WF_getWorkflow: (
  logger: Logger,
  workflowId: number,
  options?: { includeDeleted?: boolean },
) => Promise<Workflow | null> = notBuilt("WF_getWorkflow", Promise.resolve(null));

/** Makes sure that the version that a report runs is on the device. Never fails. */
export const WF_fetchWorkflowVersion: (logger: Logger, workflow: WorkflowReference) => Promise<void> =
  notBuilt("WF_fetchWorkflowVersion", Promise.resolve());
