import type { FlowSection } from "../../engine/model.ts";
import type { Workflow } from "../../storage/rows/workflow.ts";

/** A workflow of sections and steps. Without a flow it is one of a location visit. */
export type SyncFlowWorkflow = Workflow & { flow: FlowSection };
