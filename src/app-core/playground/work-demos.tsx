/*
 * Fills the table of demos for feature widgets, where each key holds a function that returns what
 * to show. The workflow chooser gets fixed sample procedures and writes its callbacks to the
 * console, while the barcode button shows its result in an alert. A widget that is not built yet
 * goes through MissingDemo, which calls notBuilt with the name on each render and shows that name
 * as text. The barcode demo is drawn inside units.render, because the button needs the loaded list
 * and not the state around it.
 */
import { Base_commonDeps } from "../../shell/config/common-deps.ts";
import { QuietClientLogger } from "../../shell/log/logger.ts";
import type { Workflow } from "../../storage/main-db/records.ts";
import { Unit_lookupByBarcode } from "../../todo/unit-barcode.ts";
import { WF_ChooseWorkflow } from "../../workflows/choose-workflow.tsx";
import { Rpts_openNoSpaceWarning } from "../../workflows/no-space-warning.ts";
import { AppCore__unit__BarcodeButton } from "../unit/barcode-button.tsx";
import type { Demos } from "./demos.ts";
import { MissingDemo } from "./missing-demo.tsx";

/**
 * Sets just four fields, and the cast through unknown keeps the type checker quiet about the
 * others of the record. A widget that starts to read another field gets undefined here until the
 * field is added. For example, workflow(2, "Use the crane", "training") gives id 2, that name,
 * that type and adHoc true.
 */
const workflow = (id: number, name: string, type: Workflow["type"]) =>
  ({ id, name, type, adHoc: true }) as unknown as Workflow;

/** Widgets of the features. */
export const workDemos: Demos = {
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

  "create-comment": () => <MissingDemo name="Post_CommentAdd" />,

  "no-space-warning": () => (
    <button
      type="button"
      className="UI_Playground_click"
      onClick={() => Rpts_openNoSpaceWarning(new QuietClientLogger())}
    >
      Click me
    </button>
  ),

  "open-report-warning": () => <MissingDemo name="Rpts_confirmOverrideOpenReport" />,
  "psts-comment-count": () => <MissingDemo name="Post_CommentCount" />,
  "search-results": () => <MissingDemo name="Srch_SearchResult" />,
  "todo-item": () => <MissingDemo name="Todo_ScheduledItem" />,

  "unit-barcode": ({ units }) =>
    units.render((loaded) => (
      <div className="UI_Playground_box">
        <AppCore__unit__BarcodeButton
          deps={Base_commonDeps()}
          units={loaded}
          barcodeScanForUnits={Unit_lookupByBarcode}
          onSelect={(result) => alert(JSON.stringify(result))}
        >
          or search by <b>Barcode</b>
        </AppCore__unit__BarcodeButton>
      </div>
    )),
};
