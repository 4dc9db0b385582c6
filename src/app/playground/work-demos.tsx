/*
 * Holds demos of widgets that belong to features such as workflows, reports and posts. The drawn
 * ones get sample data and show what comes back through the console or an alert, so trying them
 * out stores no result here. The barcode demo is the one that uses the playground's state: it
 * draws through units.render, which passes the loaded units to its callback. Entries made with
 * notBuilt share one placeholder.
 */
import { Base_commonDeps } from "../../app-core/common-deps.ts";
import { AppCore__unit__BarcodeButton } from "../../app-core/unit/barcode-button.tsx";
import { QuietClientLogger } from "../../base/log/logger.ts";
import { notBuilt } from "../../base/not-built.ts";
import type { Workflow } from "../../storage/rows/workflow.ts";
import { Unit_lookupByBarcode } from "../../todo/unit-barcode.ts";
import { WF_ChooseWorkflow } from "../../workflows/choose-workflow.tsx";
import { Rpts_openNoSpaceWarning } from "../../workflows/no-space-warning.ts";
import type { Demos } from "./demos.ts";

/**
 * Fills in only what the chooser demo needs. The cast through unknown hides that other fields of a
 * Workflow are absent, so a widget that starts to read one gets undefined here without a type
 * error.
 */
const workflow = (id: number, name: string, type: Workflow["type"]) =>
  ({ id, name, type, adHoc: true }) as unknown as Workflow;

/**
 * One element for several demos; React elements are not changed by being drawn, so sharing it does
 * no harm.
 */
const onItsWay = <div className="UI_Playground_unrecognized">This widget is on its way.</div>;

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

  "create-comment": notBuilt("Post_CommentAdd", onItsWay),

  "no-space-warning": () => (
    <button
      type="button"
      className="UI_Playground_click"
      onClick={() => Rpts_openNoSpaceWarning(new QuietClientLogger())}
    >
      Click me
    </button>
  ),

  "open-report-warning": notBuilt("Rpts_confirmOverrideOpenReport", onItsWay),
  "psts-comment-count": notBuilt("Post_CommentCount", onItsWay),
  "search-results": notBuilt("Srch_SearchResult", onItsWay),
  "todo-item": notBuilt("Todo_ScheduledItem", onItsWay),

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
