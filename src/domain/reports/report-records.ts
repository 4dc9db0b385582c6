import type { FlowAnswer } from "../../engine/answer-model.ts";
import type { SectionSummary } from "../../engine/summary.ts";
import type { FlowReport } from "../../storage/rows/flow-report.ts";
import type { Unit } from "../../storage/rows/unit.ts";
import type { SyncFlowWorkflow } from "../workflows/flow-workflow.ts";

/** A stored report with the workflow version that it runs, in the customer's own words. */
export type LoadedFlowReport = Omit<FlowReport, "workflow"> & {
  workflow: SyncFlowWorkflow;
  /** False for a report without a subject. */
  subjectUnit: Unit | false;
};

/** A report with everything that was answered in it, evaluated. */
export type FullFlowReport = LoadedFlowReport & {
  flowAnswers: FlowAnswer[];
  subtasksReports: LoadedFlowReport[];
  flowSummary: SectionSummary;
};
