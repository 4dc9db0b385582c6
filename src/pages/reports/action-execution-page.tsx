/*
 * Lets an action without a workflow be filled in on the same execution page as a report. The
 * component supplies the routes, the customer, the reading and the finishing, all bound to the two
 * ids from the address. Before the form is shown, the stored report is checked against the state
 * of the scheduled work, and finished work leads to the action's own page.
 */
import { useEffect } from "react";
import { createLogger } from "../../base/log/create-logger.ts";
import { DS_getData } from "../../base/store/get-data.ts";
import { isDone } from "../../domain/actions/done-here.ts";
import { Flow_actionReportDone } from "../../domain/actions/finish-text-action.ts";
import type { ExecutionPageReport } from "../../domain/reports/shown-report.ts";
import { Todo_loadScheduledInstance } from "../../domain/todo/scheduled-instances.ts";
import { I18N_pickCurrent } from "../../i18n/inline-texts.ts";
import { fromHere } from "../../router/from-here.ts";
import type { RoutedPage } from "../../router/route.ts";
import { Rout_replaceAction, Rout_toAction } from "../../router/routes/action.ts";
import { Rout_flowActionExecutionPath, Rout_toFlowActionExecution } from "../../router/routes/flow.ts";
import { Rout_setTodoReturn } from "../../router/tab-returns.ts";
import { flowActionReports } from "../../storage/main-db/main-db.ts";
import { AppCore__page__BottomBar } from "../frame/bottom-bar.tsx";
import { Flow_renderExecutionPage } from "./execution-page.tsx";

/** The page on which an action that has no workflow is completed. */
export function Flow_ActionExecutionPage({ params, location }: Pick<RoutedPage, "params" | "location">) {
  const reportId = params.reportId!;
  const scheduleInstanceId = params.scheduleInstanceId!;
  const { sectionId, elementToRecover } = location.query;
  // Names the section but not elementToRecover, so coming back does not repeat a recovery.
  // pathHere below lets its query override the section.
  const returnHere = () => Rout_toFlowActionExecution(scheduleInstanceId, reportId, { sectionId });
  // biome-ignore lint/correctness/useExhaustiveDependencies: only when it opens, since Done takes it back
  useEffect(() => Rout_setTodoReturn(returnHere), []);
  return (
    <div className="Flow_ActionExecutionPage">
      <Flow_renderExecutionPage
        reportId={reportId}
        sectionId={sectionId}
        elementToRecover={elementToRecover}
        customer={DS_getData().customer!.id}
        footer={AppCore__page__BottomBar("todo")}
        fetchReport={() => fetchActionReport(reportId, scheduleInstanceId)}
        onDone={() => Flow_actionReportDone(reportId)}
        routeBack={() => Rout_toAction(scheduleInstanceId)}
        routeToReturnHere={returnHere}
        pathHere={(query) =>
          Rout_flowActionExecutionPath(scheduleInstanceId, reportId, { sectionId, ...query })
        }
        routeToExecutionPage={(id, query) => Rout_toFlowActionExecution(scheduleInstanceId, id, query)}
      />
    </div>
  );
}

/** Reads the report to fill in. When that or a colleague's is finished, it leads to the action instead. */
async function fetchActionReport(
  reportId: string,
  scheduleInstanceId: string,
): Promise<ExecutionPageReport | null> {
  // Taken before the first await, while the page is surely still open. Someone who leaves during
  // the reads is then not pulled to the action afterwards.
  const goOn = fromHere();
  const report = await flowActionReports().get(reportId);
  const logger = createLogger("Flow_ActionExecutionPage.fetchReport");
  const isWorkDone = async () =>
    isDone(scheduleInstanceId, await Todo_loadScheduledInstance(logger, scheduleInstanceId));
  // A missing report has no status and so counts as not open. The scheduled work is looked up only
  // when the person's own report is still open, to find out whether a colleague was quicker.
  if (report?.status !== "open" || (await isWorkDone())) {
    // Replaces the address, so that Back does not return to a page that would lead on again at
    // once.
    goOn(() => Rout_replaceAction(scheduleInstanceId));
    return null;
  }
  const { id, flow, startDate, scheduledInstance } = report;
  // An action has no subject, no units and no sub-tasks, so the fields that the execution page
  // expects for them are filled with empty values.
  return {
    id,
    openState: "open",
    flow,
    type: "action",
    flowTitle: I18N_pickCurrent({ enGB: "Action" }),
    startDate,
    flowUnitIds: {},
    subjectUnitData: {},
    subjectUnitVersion: null,
    subtaskReports: new Map(),
    procedure: scheduledInstance.procedure ?? undefined,
  };
}
