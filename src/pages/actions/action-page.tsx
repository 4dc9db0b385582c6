/*
 * Loads one action from the device and decides between showing it and leading elsewhere. An action
 * that is not found leads to the to-do, one that is known only through its report leads to that
 * report, and any other is shown as a summary. The summary gets the loaded data reshaped for its
 * history and its subject, together with two callbacks: one that routes back here and one that
 * loads again. Loading happens when the component mounts, so another action needs a new mount.
 */
import { useEffect } from "react";
import { Base_commonDeps } from "../../app-core/common-deps.ts";
import { withCachedImageUrl } from "../../app-core/media/cached-image.tsx";
import { AppCore__report__SummaryPage } from "../../app-core/report/summary-page.tsx";
import { AppCore__ui__ReportSubject } from "../../app-core/timeline/report-subject.tsx";
import { AppCore__ui__GoOn } from "../../app-core/ui/go-on.tsx";
import { PromiseState_useOnMount } from "../../app-core/ui/promise-state.tsx";
import { loadAction, type ViewedAction } from "../../domain/actions/viewed-action.ts";
import type { ScheduledInstanceView } from "../../domain/todo/scheduled-instances.ts";
import { Rout_setBackAction } from "../../router/back-action.ts";
import type { RoutedPage } from "../../router/route.ts";
import { Rout_replaceReportAction, Rout_toAction } from "../../router/routes/action.ts";
import { Rout_leaveForTodo, Rout_replaceTodo, Rout_toTodo } from "../../router/routes/todo.ts";
import { Rout_toUnitContent } from "../../router/routes/unit.ts";
import { Rout_setTodoReturn } from "../../router/tab-returns.ts";
import { AppCore__page__BottomBar } from "../frame/bottom-bar.tsx";
import type { ActionHistory } from "./timeline/timeline-and-attachments.tsx";
import { ActionSummary } from "./view/action-summary.tsx";

/**
 * Done reports hold this number where they have no report or no workflow; it must not be passed on
 * as an id.
 */
const none = -1;

/** An action from this person's to-do list. It is read from the device, and so shows without a connection, too. */
export function Actn_ActionPage({ params }: Pick<RoutedPage, "params">) {
  const scheduledInstanceId = params.scheduledInstanceId!;
  // The key makes React mount anew for another id. Without it, the load on mount would not run
  // again, and the former action would stay on the screen.
  return <Action key={scheduledInstanceId} scheduledInstanceId={scheduledInstanceId} />;
}

function Action({ scheduledInstanceId }: { scheduledInstanceId: string }) {
  const deps = Base_commonDeps();
  const returnHere = () => Rout_toAction(scheduledInstanceId);
  // biome-ignore lint/correctness/useExhaustiveDependencies: when it opens
  useEffect(() => Rout_setTodoReturn(returnHere), []);
  // The log group tells a first load from a reload. A failure is logged with the action's id and
  // then thrown on, so that the content's state learns of it too.
  const load = async (logGroup: string) => {
    const logger = deps.createLogger(`ActionPage.${logGroup}`);
    try {
      return await loadAction(logger, scheduledInstanceId);
    } catch (error) {
      throw logger.error(error, { scheduledInstanceId });
    }
  };
  const content = PromiseState_useOnMount(deps, () => load("componentDidMount"));
  // The failure has been logged by load already; the empty catch only keeps it from becoming an
  // unhandled rejection.
  const reloadData = () => void content.trigger(() => load("reloadData")).catch(() => {});
  return (
    <div className="Actn_ActionPage">
      <AppCore__report__SummaryPage
        deps={deps}
        onBackClick={Rout_toTodo}
        footer={AppCore__page__BottomBar("todo")}
      >
        {() =>
          content.render((viewed) => {
            // The order matters: the "in" check below would throw on an empty result.
            if (!viewed) return <AppCore__ui__GoOn to={Rout_leaveForTodo} />;
            // The two kinds of result are told apart by this key being there, whatever its value,
            // which also narrows the type for the summary.
            if (!("originatingReport" in viewed)) {
              return <Summary viewed={viewed} {...{ returnHere, reloadData }} />;
            }
            const { originatingReport } = viewed;
            return <AppCore__ui__GoOn to={() => seeFromReport(originatingReport, scheduledInstanceId)} />;
          })
        }
      </AppCore__report__SummaryPage>
    </div>
  );
}

/** Shows the action in its report, in place of this page: the device's Back would return here and lead on again. */
function seeFromReport(report: number, scheduledInstanceId: string): void {
  // The page set itself as the to-do's return when it opened. That is undone here, or the to-do
  // would lead back to an action that leads away again.
  Rout_setTodoReturn(null);
  Rout_setBackAction(Rout_replaceTodo);
  Rout_replaceReportAction(report, scheduledInstanceId);
}

type SummaryProps = { viewed: ViewedAction; returnHere: () => void; reloadData: () => void };

/**
 * Without a done report there is no completion date. Being complete depends on the remaining
 * occurrences instead, so an action with a done report and 2 occurrences left has a date but is
 * not complete.
 */
function Summary({ viewed, returnHere, reloadData }: SummaryProps) {
  const { scheduledInstance, doneReport, subjectCandidates } = viewed;
  const { workflow, description, dueDate, remainingOccurences, workflowIsMissing } = scheduledInstance;
  return (
    <ActionSummary
      deps={Base_commonDeps()}
      logGroup="ActionPage.start"
      {...{ workflow, scheduledInstance, subjectCandidates, description, dueDate }}
      completedDate={doneReport && new Date(doneReport.endDate)}
      isComplete={remainingOccurences <= 0}
      isOffered={!workflowIsMissing}
      reportSubjectSection={subjectTile(scheduledInstance, returnHere)}
      history={{ ...historyOf(viewed), routeToReturnHere: returnHere, reloadData }}
    />
  );
}

/**
 * Gives undefined for an action without a subject unit. The tap takes the procedure and workflow
 * along, if there are any, and the way back to this page.
 */
function subjectTile({ subjectUnit, procedure, workflow }: ScheduledInstanceView, returnHere: () => void) {
  if (!subjectUnit) return undefined;
  const query = { procedure: procedure?.id, workflow: workflow?.id };
  return (
    <AppCore__ui__ReportSubject
      deps={Base_commonDeps()}
      compact
      unitName={subjectUnit.name}
      imageUrl={subjectUnit.data?.image}
      withCachedImageUrl={withCachedImageUrl}
      onClick={() => Rout_toUnitContent(subjectUnit.id, query, returnHere)}
    />
  );
}

/**
 * Turns the loaded action into what the history shows. A completion is given only if the done
 * report has a workflow; the report's number is handed on in either case.
 */
function historyOf({
  scheduledInstance,
  doneReport,
  author,
}: ViewedAction): Omit<ActionHistory, "routeToReturnHere" | "reloadData"> {
  const { createdBy, teams, users, origin } = scheduledInstance;
  // A team goes before persons: with teams [4, 7] the assignee is team 4. Only when there is no
  // team is the first user taken.
  const [team] = teams;
  // Undefined both without a done report and with one whose report is -1; a report of 57 stays 57.
  const report = doneReport && doneReport.report !== none ? doneReport.report : undefined;
  return {
    workflowCompletion:
      doneReport && doneReport.workflow !== none
        ? { reportClientId: doneReport.clientId, report, by: author, at: new Date(doneReport.endDate) }
        : null,
    assigner: { actionCreator: createdBy, assignee: team ? { teamId: team.id } : { userId: users[0] } },
    originatingReport: origin,
    reportId: report,
  };
}
