import { UI_closeDialog, UI_openDialog } from "../../app-core/ui/dialog.tsx";
import { AppCore__ui__Pulse } from "../../app-core/ui/pulse.tsx";
import { Plat_hasSpaceForReport } from "../../base/device/free-space.ts";
import { createLogger } from "../../base/log/create-logger.ts";
import { DS_getData } from "../../base/store/get-data.ts";
import { Rout_toSelectAction } from "../../router/routes/activity.ts";
import { WF_ChooseWorkflow } from "./choose-workflow.tsx";
import { Rpts_openNoSpaceWarning } from "./no-space-warning.tsx";
import { WF_startChoices } from "./start-choices.ts";
import { WF_startAdHocWorkflow } from "./start-workflow.ts";

/** Gives the id by which the post of a report that is started here leads back to what the person was doing. */
export type StartContext = () => string | null | undefined | Promise<string | null | undefined>;

const dialog = {
  key: "choose-workflow-dialog",
  className: "WF_ChooseWorkflow_dialog-root",
  overlayClassName: "WF_ChooseWorkflow_dialog-overlay",
  contentClassName: "WF_ChooseWorkflow_dialog-content",
  bodyClassName: "WF_ChooseWorkflow_dialog-body",
};

/** Lets the person choose what to start. Resolves when the choice is on screen; what they choose comes later. */
export async function WF_openWorkflowDialog(
  startContext?: StartContext,
  { hasSpace = Plat_hasSpaceForReport, startChoices = WF_startChoices } = {},
): Promise<void> {
  const logger = createLogger("WF_openWorkflowDialog");
  if (!(await hasSpace(DS_getData().serverPrefs))) return Rpts_openNoSpaceWarning(logger);

  UI_openDialog(dialog, <AppCore__ui__Pulse />);
  const isOpen = () => DS_getData().dialog.props.key === dialog.key;
  const [choices, previousReport = null] = await Promise.all([startChoices(logger), startContext?.()]).catch(
    (error) => {
      if (isOpen()) UI_closeDialog();
      throw error;
    },
  );
  if (!isOpen()) return; // the person has closed it
  logger.log("opening choose workflow dialog");

  const start = async (workflowId: number, procedureId: number) => {
    await WF_startAdHocWorkflow(logger, workflowId, procedureId, previousReport);
    if (isOpen()) UI_closeDialog(); // not the one in which the person writes by now
  };
  const continueVisit = () => {
    Rout_toSelectAction();
    UI_closeDialog();
  };
  UI_openDialog(
    dialog,
    <WF_ChooseWorkflow
      {...choices}
      onClose={UI_closeDialog}
      onWorkflowSelect={start}
      onInProgressSelect={continueVisit}
    />,
  );
}
