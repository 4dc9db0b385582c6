/*
 * Takes the open report of a text action through to done. Inside one transaction it marks the
 * report as completed and lists it among the done reports; then it turns the to-do to its done
 * tab, starts a sync, waits for it only briefly and moves to the next page. The sync comes after
 * the commit, so what it sends is already stored on the device.
 */
import { createLogger } from "../../base/log/create-logger.ts";
import { Util_withTimeout } from "../../base/util/async.ts";
import { Flow_toExhaustiveAnswers } from "../../engine/exhaustive-answers.ts";
import { Flow_sectionSummary } from "../../engine/summary.ts";
import { fromHere } from "../../router/from-here.ts";
import { Rout_toReportAction } from "../../router/routes/action.ts";
import { Rout_replaceTodo, Rout_toTodo } from "../../router/routes/todo.ts";
import { Rout_setTodoReturn } from "../../router/tab-returns.ts";
import { User_get } from "../../session/user.ts";
import { DB_lookup } from "../../storage/main-db/lookup.ts";
import { DB_handle, doneReports, flowActionReports } from "../../storage/main-db/main-db.ts";
import type { FlowActionReport } from "../../storage/rows/flow-action-report.ts";
import { Todo_doneReportRow, Todo_putDoneReport } from "../reports/done-reports.ts";
import { Flow_sync } from "../reports/flow-sync.ts";
import { Flow_getReportAnswers } from "../reports/report-answers.ts";

/**
 * The page moves on after this wait at the latest, even while the sync is still running.
 */
const longestWait = 1500;

/**
 * Completes an action that has no workflow, lists it as done, and shows it as everybody sees it. Whoever goes elsewhere
 * while it is sent stays there.
 */
export async function Flow_actionReportDone(reportId: string, { sync = Flow_sync } = {}): Promise<void> {
  const logger = createLogger("Flow_actionReportDone");
  // Taken before the first await, while the person is still on the page of the action.
  const goOn = fromHere();
  const { scheduledInstance } = await complete(reportId);
  logger.log("action marked as complete", { reportClientId: reportId });
  await DB_lookup("todoPageTab").set("done");
  Rout_setTodoReturn(null);

  // A sync that fails ends up here just like one that is slow: the action is already stored as
  // completed, so neither may hold up the navigation.
  await Util_withTimeout(longestWait, sync).catch(() => logger.warn("the sync goes on by itself"));
  const { origin, id } = scheduledInstance;
  goOn(() => {
    if (origin) Rout_toReportAction(origin.report, id, Rout_replaceTodo);
    else Rout_toTodo();
  });
  logger.log("success");
}

/** All or nothing: an action is never sent without being listed as done here. */
async function complete(reportId: string): Promise<FlowActionReport> {
  // Read before the transaction opens, since its scope covers just the two tables that are written
  // below.
  const answers = await Flow_getReportAnswers(reportId);
  return DB_handle().transaction("rw", [flowActionReports(), doneReports()], async () => {
    const report = await flowActionReports().get(reportId);
    // Throwing aborts the transaction, and the caller stops before it touches the to-do tab or the
    // route.
    if (!report) throw new Error("The action's report is not on the device");
    const { flow, startDate, scheduledInstance } = report;
    const summary = Flow_sectionSummary(flow, answers, startDate, {}, () => false);
    const completedDate = summary.completedDate ?? new Date();
    // The answers are frozen into the row in the order of the flow, not in the order in which they
    // were given. The comment therefore stays first even if the files were chosen before it.
    const completed: FlowActionReport = {
      ...report,
      status: "completed",
      completedDate,
      answers: Object.values(Flow_toExhaustiveAnswers(flow, summary)),
    };
    await flowActionReports().put(completed);
    const done = {
      reportClientId: reportId,
      origin: scheduledInstance.origin?.report,
      startDate,
      endDate: completedDate,
      scheduledInstance,
      teamDoneFor: scheduledInstance.teams?.[0]?.id,
    };
    // If this write fails, the put above is rolled back too and the report is still open for
    // another try.
    await Todo_putDoneReport(Todo_doneReportRow(done, { userId: User_get()!.id }));
    return completed;
  });
}
