import type { SubTaskSummary } from "../../app-core/flow/widget-contract.ts";
import type { FlowSection, SubjectUnitData } from "../../engine/model.ts";
import type { FlowReportStatus } from "../../storage/rows/flow-report.ts";

/** A report as the execution page holds it. Text actions and the flow steps of a visit come in this form, too. */
export type ExecutionPageReport = {
  id: string;
  openState: FlowReportStatus;
  flow: FlowSection;
  flowTitle: string | null;
  /** The title that its answers gave it last. Absent where none is stored. */
  storedTitle?: string | null;
  workflowName?: string;
  /** "guide", "task", "training" or "action" */
  type: string;
  startDate: Date;
  /** The candidates of each unit-select element. */
  flowUnitIds: Record<string, number[]>;
  subjectUnitId?: number | null;
  subjectUnitData: SubjectUnitData | null;
  subjectUnitVersion?: number | null;
  subtaskReports: ReadonlyMap<string, SubTaskSummary>;
  dueDate?: Date;
  assignee?: { teams?: string[] };
  procedure?: { id: number; name: string };

  // Of a sub-task only.
  parentClientId?: string | null;
  parentReportTitle?: string;
  parentSubjectUnitId?: number | null;
  /** The report at the root of all its parents. */
  progenitorClientId?: string | null;
  progenitorOpenState?: FlowReportStatus;

  /** Given, a completed report is being edited. */
  completionDate?: Date;
};

/** Nobody can work on it any more. A completed sub-task can be changed for as long as its root is open. */
export function isClosed({ openState, parentClientId, progenitorOpenState }: ExecutionPageReport): boolean {
  if (openState === "open") return false;
  return !(parentClientId && openState === "completed" && progenitorOpenState === "open");
}
