import type { Logger } from "../../base/log/logger.ts";
import type { UserProfile } from "../../base/store/session-records.ts";
import { doneReports, userProfiles } from "../../storage/main-db/main-db.ts";
import type { DoneReport } from "../../storage/rows/done-report.ts";
import { Rpts_fetchWorkflowSubjectUnits, type SubjectCandidates } from "../reports/report-subjects.ts";
import { type ScheduledInstanceView, Todo_loadScheduledInstance } from "../todo/scheduled-instances.ts";

/** An action as this person's to-do has it. */
export type ViewedAction = {
  scheduledInstance: ScheduledInstanceView;
  doneReport?: DoneReport;
  /** Who completed it. */
  author?: UserProfile;
  subjectCandidates: SubjectCandidates | null;
};

/** The device forgets overdue work that is done. The report from which the action was raised still has it. */
type ForgottenAction = { originatingReport: number };

/** Null when it was taken back, or is begun: the to-do has the report to go on with. */
export async function loadAction(
  logger: Logger,
  scheduledInstanceId: string,
): Promise<ViewedAction | ForgottenAction | null> {
  const [doneReport, scheduledInstance] = await Promise.all([
    doneReports().where({ scheduledInstance: scheduledInstanceId }).first(),
    Todo_loadScheduledInstance(logger, scheduledInstanceId),
  ]);
  if (!scheduledInstance) {
    return doneReport?.origin == null ? null : { originatingReport: doneReport.origin };
  }
  if (!doneReport && scheduledInstance.remainingOccurences <= 0) return null;
  return {
    scheduledInstance,
    doneReport,
    author: doneReport && (await userProfiles().get(doneReport.author)),
    subjectCandidates: await Rpts_fetchWorkflowSubjectUnits(scheduledInstance.workflow),
  };
}
