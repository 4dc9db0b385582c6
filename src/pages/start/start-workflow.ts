/*
 * Picks the road for work that is started by hand. A workflow without a flow becomes a visit, a
 * flow about a unit first goes to the page where that unit is chosen, and another flow opens its
 * report directly.
 */
import type { Logger } from "../../base/log/logger.ts";
import { Flow_createAndOpenReport } from "../../domain/reports/create-report.ts";
import { WF_getWorkflow, WF_isFlowWorkflow } from "../../domain/workflows/workflow-store.ts";
import { fromHere } from "../../router/from-here.ts";
import { Rout_toAdHocReport } from "../../router/routes/todo.ts";
import { WF_startActivityWorkflow } from "./start-own-visit.ts";

/** Starts a workflow outside a schedule. `previousReport` is the id that `StartContext` gives. */
export async function WF_startAdHocWorkflow(
  logger: Logger,
  workflowId: number,
  procedureId: number,
  previousReport: string | null,
  {
    getWorkflow = WF_getWorkflow,
    openNewReport = Flow_createAndOpenReport,
    startVisit = WF_startActivityWorkflow,
    goOn = fromHere(),
  } = {},
): Promise<void> {
  // `goOn` has been made by now, as defaults are evaluated on the call, so it stands for the place
  // where the person was before this wait.
  const workflow = await getWorkflow(logger, workflowId);
  if (!workflow) throw new Error("The workflow to start is not on the device");
  if (!WF_isFlowWorkflow(workflow)) {
    await startVisit(logger, procedureId, workflow, undefined, { goOn });
  } else if (workflow.flow.subjectType) {
    logger.log("need to pick unit subject");
    // Nothing is created on this road. The address carries `previousReport` on to the page that
    // starts the report.
    goOn(() => Rout_toAdHocReport(procedureId, workflowId, { previousReport }));
  } else {
    await openNewReport(logger, procedureId, workflow, { previousReport }, { goOn });
  }
}
