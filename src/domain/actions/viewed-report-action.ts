import type { Logger } from "../../base/log/logger.ts";
import { User_get } from "../../session/user.ts";
import type { Workflow } from "../../storage/rows/workflow.ts";
import { Post_findReportPost } from "../posts/report-post.ts";
import { Rpts_fetchWorkflowSubjectUnits, type SubjectCandidates } from "../reports/report-subjects.ts";
import type { ReportAction, ServerReport } from "../reports/server-report.ts";
import { type ScheduledInstanceView, Todo_loadScheduledInstance } from "../todo/scheduled-instances.ts";
import { WF_getWorkflow } from "../workflows/workflow-store.ts";
import type { ActionOrigin } from "./completion.ts";
import { doneAt, isDone } from "./done-here.ts";
import { findReportAction } from "./find-report-action.ts";
import { type Completion, completionOf } from "./read-completion.ts";

/** An action as the server knows it, with what this device knows of it. */
export type ViewedReportAction = {
  action: ReportAction;
  workflow: Workflow | null;
  /** Null when it is not in this person's to-do. */
  scheduledInstance: ScheduledInstanceView | null;
  completion: Completion | null;
  isComplete: boolean;
  /** The device knows it before the server does. */
  completedAt?: Date;
  /** Whether this person may change or delete it. */
  canBeChanged: boolean;
  subjectCandidates: SubjectCandidates | null;
  origin: ActionOrigin | null;
};

/** Null when the report no longer has the action. */
export async function fetchReportAction(
  logger: Logger,
  address: Parameters<typeof findReportAction>[1],
  deps: Parameters<typeof findReportAction>[2] = {},
): Promise<ViewedReportAction | null> {
  const found = await findReportAction(logger, address, deps);
  if (!found) return null;
  const { action, report } = found;
  const [scheduledInstance, completion, workflow, origin] = await Promise.all([
    orNull(logger, () => Todo_loadScheduledInstance(logger, address.scheduledInstanceId!)),
    completionOf(action, deps),
    action.workflow == null ? null : WF_getWorkflow(logger, action.workflow),
    orNull(logger, () => originOf(logger, report)),
  ]);
  const isComplete =
    action.reports.length > 0 || (await isDone(address.scheduledInstanceId!, scheduledInstance));
  const completedAt = completion?.at ?? (isComplete ? await doneAt(address.scheduledInstanceId!) : undefined);
  const isBegun = !!scheduledInstance && scheduledInstance.remainingOccurences <= 0;
  const canBeChanged = !isComplete && action.createdBy === User_get()?.id;
  return {
    ...{ action, workflow, scheduledInstance, completion, isComplete, completedAt, canBeChanged, origin },
    subjectCandidates: isComplete || isBegun ? null : await Rpts_fetchWorkflowSubjectUnits(workflow),
  };
}

async function originOf(logger: Logger, { id, clientId }: ServerReport): Promise<ActionOrigin | null> {
  const post = await Post_findReportPost(logger, clientId);
  return (
    post && {
      report: id,
      post: post.id,
      workflowName: post.reportWorkflowName,
      commentCount: post.commentCount,
    }
  );
}

/** A part that cannot be had does not take the whole away. */
async function orNull<Value>(logger: Logger, load: () => Promise<Value | null>): Promise<Value | null> {
  try {
    return await load();
  } catch (error) {
    logger.error(error);
    return null;
  }
}
