/*
 * Maps demo names to functions that render parts of the start flow with sample data. The chooser
 * is drawn in place, with callbacks that only write to the console. The two warnings are opened by
 * a function call instead of being rendered, so their demos are buttons that make that call.
 */
import type { Demos } from "../../app-core/demo.tsx";
import { QuietClientLogger } from "../../base/log/logger.ts";
import type { Workflow } from "../../storage/rows/workflow.ts";
import { WF_ChooseWorkflow } from "./choose-workflow.tsx";
import { Rpts_openNoSpaceWarning } from "./no-space-warning.tsx";
import { Rpts_confirmOverrideOpenReport } from "./open-report-warning.tsx";

/**
 * Only these four fields are filled in, hence the cast through unknown. The adHoc flag must be
 * true, because the chooser leaves out the workflows without it.
 */
const workflow = (id: number, name: string, type: Workflow["type"]) =>
  ({ id, name, type, adHoc: true }) as unknown as Workflow;

export const workflowDemos: Demos = {
  "choose-workflow": () => (
    <div className="UI_Playground_column">
      <WF_ChooseWorkflow
        openWorkflow={{ procedureName: "Harbour", workflowName: "Morning round", workflowType: "task" }}
        procedures={[
          { id: 1, name: "Harbour", workflows: [workflow(1, "Check the lights", "task")] },
          { id: 2, name: "Workshop", workflows: [workflow(2, "Use the crane", "training")] },
        ]}
        recentlyUsedWorkflows={[]}
        onClose={() => console.log("closed!")}
        onWorkflowSelect={async (id) => console.log(id)}
        onInProgressSelect={() => console.log("selectd in progress")}
      />
    </div>
  ),

  "no-space-warning": () => (
    <button
      type="button"
      className="UI_Playground_click"
      onClick={() => Rpts_openNoSpaceWarning(new QuietClientLogger())}
    >
      Click me
    </button>
  ),

  "open-report-warning": () => (
    <button
      type="button"
      className="UI_Playground_click"
      onClick={() => Rpts_confirmOverrideOpenReport(new QuietClientLogger(), { name: "Harbour" })}
    >
      Click me
    </button>
  ),
};
