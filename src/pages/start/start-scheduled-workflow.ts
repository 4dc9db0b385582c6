/*
 * Starts a piece of scheduled work along one of two roads: a flow workflow opens a new report,
 * another one starts a visit. Free space is checked before either. Errors thrown on the way are
 * reported and turned into an answer of not started, so the caller has no rejection to handle.
 */
import { Plat_hasSpaceForReport } from "../../base/device/free-space.ts";
import { err } from "../../base/log/crash-report.ts";
import type { Logger } from "../../base/log/logger.ts";
import { DS_getData } from "../../base/store/get-data.ts";
import { Flow_createAndOpenReport } from "../../domain/reports/create-report.ts";
import type { ScheduledInstanceView } from "../../domain/todo/scheduled-instances.ts";
import { WF_isFlowWorkflow } from "../../domain/workflows/workflow-store.ts";
import { fromHere, type GoOn } from "../../router/from-here.ts";
import { Rpts_openNoSpaceWarning } from "./no-space-warning.tsx";
import { WF_startActivityWorkflow } from "./start-own-visit.ts";

const collaborators = {
  hasSpace: Plat_hasSpaceForReport,
  warnOfFullDevice: Rpts_openNoSpaceWarning,
  openNewReport: Flow_createAndOpenReport,
  startVisit: WF_startActivityWorkflow,
  report: err,
};

/**
 * Starts what is due, for the first of its teams. Never fails. Tells whether a visit was started; nothing when a
 * report was opened.
 */
export async function Todo_startScheduledWorkflow(
  logger: Logger,
  scheduledInstance: ScheduledInstanceView,
  subjectUnitId?: number | null,
  deps: Partial<typeof collaborators & { goOn: GoOn }> = {},
): Promise<{ hasStarted: boolean } | undefined> {
  // `fromHere` is called before the first await, and the same `goOn` is handed down both roads, so
  // they share one starting point. What `deps` holds wins over the defaults.
  const use = { goOn: fromHere(), ...collaborators, ...deps };
  const { goOn } = use;
  try {
    const { workflow, procedure, teams } = scheduledInstance;
    // Undefined when there are no teams.
    const teamDoneFor = teams[0]?.id;
    if (!(await use.hasSpace(DS_getData().serverPrefs))) {
      // Not awaited, so the answer does not wait for the person to close the warning.
      void use.warnOfFullDevice(logger);
      return { hasStarted: false };
    }
    if (!workflow) throw new Error("The scheduled work has no workflow to start");
    if (!WF_isFlowWorkflow(workflow)) {
      const visit = { scheduledInstance, teamDoneFor };
      // The await keeps a failing start inside this try.
      return { hasStarted: await use.startVisit(logger, procedure?.id, workflow, visit, { goOn }) };
    }
    if (!procedure) throw new Error("The scheduled work has no procedure");
    const options = { scheduledInstance, teamDoneFor, subjectUnitId };
    await use.openNewReport(logger, procedure.id, workflow, options, { goOn });
    return undefined;
  } catch (error) {
    use.report(error);
    return { hasStarted: false };
  }
}
