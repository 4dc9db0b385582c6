import type { ActionType } from "../../storage/rows/workflow.ts";

/** Whether the step reports in one way only, so that a tap on a unit can mean just one thing. */
export function Acti_hasSingleReportMode(options: { reportModes?: readonly unknown[] }): boolean {
  return options.reportModes?.length === 1;
}

/** Whether the step is filled in as a flow. */
export function WF_isFlowType({ type }: Pick<ActionType, "type">): boolean {
  return type === "flow";
}
