/*
 * Loads an action through the report it came from, and shows it with its history. A load ends in
 * one of three shapes: the viewed action, `Missing` or `Offline`; the render below tells them
 * apart by the property that each has. `reload` runs the same load again after a retry, or when a
 * deletion finds that the action has been completed. Changing and deleting are offered only when
 * the loaded action says that it can be changed.
 */
import { useState } from "react";
import { Serv_isUnanswered } from "../../api/refusals.ts";
import { httpClient } from "../../api/service.ts";
import { Base_commonDeps } from "../../app-core/common-deps.ts";
import { AppCore__report__SummaryPage } from "../../app-core/report/summary-page.tsx";
import { AppCore__ui__GoOn } from "../../app-core/ui/go-on.tsx";
import { AppCore__ui__NoInternetPage } from "../../app-core/ui/no-internet-page.tsx";
import { PromiseState_useOnMount } from "../../app-core/ui/promise-state.tsx";
import type { AssigneeId } from "../../domain/actions/completion.ts";
import { doneHere } from "../../domain/actions/done-here.ts";
import { findReportAction } from "../../domain/actions/find-report-action.ts";
import { fetchReportAction, type ViewedReportAction } from "../../domain/actions/viewed-report-action.ts";
import { I18N_pickCurrent } from "../../i18n/inline-texts.ts";
import { Rout_toNotFound } from "../../router/navigate.ts";
import type { RoutedPage } from "../../router/route.ts";
import { Rout_toEditReportAction, Rout_toReportAction } from "../../router/routes/action.ts";
import { Rout_replaceTodo } from "../../router/routes/todo.ts";
import { useWayBack } from "../../router/way-back.ts";
import { User_get } from "../../session/user.ts";
import { ActionOptions } from "./view/action-options.tsx";
import { ActionSummary } from "./view/action-summary.tsx";

/** The report no longer has the action. */
type Missing = { leadOn: () => void };
/** There is no connection. `isSaved`: the action was done on this device, and waits to be sent. */
type Offline = { isSaved: boolean };

/**
 * A function, so that the text is picked when it is shown and not when the module loads.
 */
const savedText = () => I18N_pickCurrent({ enGB: "Saved. It will be sent when you are online." });

/** An action seen from the report that it was raised from, as the server has it. */
export function Actn_ReportActionPage({ params }: Pick<RoutedPage, "params">) {
  // The key joins both ids, so going from one action to another mounts a new `ReportAction`.
  // Otherwise the load on mount would not run for the new ids, and `isDeleted` and the open sheet
  // would carry over from the action before.
  return <ReportAction key={`${params.reportId} ${params.scheduledInstanceId}`} params={params} />;
}

function ReportAction({ params }: Pick<RoutedPage, "params">) {
  const deps = Base_commonDeps();
  const reportId = params.reportId!;
  const scheduledInstanceId = params.scheduledInstanceId!;
  const { goBack, returnHere } = useWayBack(
    (back) => Rout_toReportAction(reportId, scheduledInstanceId, back),
    Rout_replaceTodo,
  );
  const [isSheetOpen, setIsSheetOpen] = useState(false);
  const [isDeleted, setDeleted] = useState(false);

  const loggerOf = (group: string) => deps.createLogger(`ReportActionPage.${group}`);
  // Only the answer "waits" counts as saved. With any other answer the page shows the plain
  // no-internet message.
  const offline = async () => ({ isSaved: (await doneHere(scheduledInstanceId)) === "waits" });
  const fetch = async (logGroup: string): Promise<ViewedReportAction | Missing | Offline> => {
    try {
      const found = await fetchReportAction(loggerOf(logGroup), params);
      // The server has no such action. If this device knows that it was done here, the person is
      // led to the to-do; otherwise to the not-found page.
      return found ?? { leadOn: (await doneHere(scheduledInstanceId)) ? Rout_replaceTodo : Rout_toNotFound };
    } catch (error) {
      if (Serv_isUnanswered(error)) return offline(); // the connection has broken meanwhile
      // Errors that do carry an answer from the server are not taken for a lost connection, and go
      // on to `loaded`.
      throw error;
    }
  };
  // Offline, no request is tried at all: `offline` answers from what this device knows.
  const loaded = PromiseState_useOnMount<ViewedReportAction | Missing | Offline>(deps, async () =>
    (await deps.isOnline()) ? fetch("componentDidMount") : offline(),
  );
  // While there is still no connection, what is on the screen stays.
  const reload = async (logGroup: string) => {
    // The load is started but not awaited, so `reload` resolves before the new data is there. The
    // empty catch keeps a failed load from ending as an unhandled rejection.
    if (await deps.isOnline()) loaded.trigger(() => fetch(logGroup)).catch(() => {});
  };

  // Looks the action up afresh, as the one on the screen may be outdated. With reports on it, it
  // is not deleted but loaded again. If it is gone already, there is nothing to send, and the page
  // leaves as after a deletion. If a request fails, `setDeleted` is not reached and the page
  // stays.
  const remove = async () => {
    const found = await findReportAction(loggerOf("delete"), params);
    if (found?.action.reports.length) return reload("delete"); // somebody has completed it
    if (found) await httpClient.deleteAction(found.action.schedule);
    setDeleted(true);
  };

  const value = loaded.maybeGet();
  // `Missing` and `Offline` have no `canBeChanged`, hence the check with `in`. Before the first
  // load has ended there is no value, and so no options button either.
  const canBeChanged = !!value && "canBeChanged" in value && value.canBeChanged;
  return (
    <div className="Actn_ReportActionPage">
      <AppCore__report__SummaryPage
        deps={deps}
        onBackClick={goBack}
        onOptionsClick={canBeChanged ? () => setIsSheetOpen(true) : undefined}
      >
        {() =>
          loaded.render((shown) => {
            if ("leadOn" in shown) return <AppCore__ui__GoOn to={shown.leadOn} />;
            if ("isSaved" in shown) {
              return (
                <AppCore__ui__NoInternetPage
                  deps={deps}
                  message={shown.isSaved ? savedText() : undefined}
                  onClick={() => reload("retryInternet")}
                />
              );
            }
            const reloadData = () => void reload("reloadData");
            return <Summary viewed={shown} {...{ returnHere, reloadData }} />;
          })
        }
      </AppCore__report__SummaryPage>
      {isDeleted && <AppCore__ui__GoOn to={goBack} />}
      {canBeChanged && (
        <ActionOptions
          isOpen={isSheetOpen}
          onClose={() => setIsSheetOpen(false)}
          onEdit={() => Rout_toEditReportAction(reportId, scheduledInstanceId)}
          onDelete={remove}
        />
      )}
    </div>
  );
}

type SummaryProps = { viewed: ViewedReportAction; returnHere: () => void; reloadData: () => void };

function Summary({ viewed, returnHere, reloadData }: SummaryProps) {
  const { action, workflow, scheduledInstance, completion, isComplete, subjectCandidates, origin } = viewed;
  const { users, teams, createdBy, description, dueDate } = action;
  // A team comes before a user: teams [4] give `{ teamId: 4 }`, while no teams and users [7] give
  // `{ userId: 7 }`. With both lists empty, `userId` is undefined, which the timeline shows with a
  // placeholder name.
  const [teamId] = teams;
  const assignee: AssigneeId = teamId === undefined ? { userId: users[0] } : { teamId };
  // `isOffered` first checks that there is a user. Without that, an action with no user would
  // match a missing sign-in, undefined being equal to undefined. An action that is complete gets
  // no due date.
  return (
    <ActionSummary
      deps={Base_commonDeps()}
      logGroup="ReportActionPage.start"
      {...{ workflow, scheduledInstance, isComplete, subjectCandidates, description }}
      dueDate={isComplete ? undefined : dueDate}
      completedDate={viewed.completedAt}
      isOffered={users[0] !== undefined && users[0] === User_get()?.id}
      history={{
        workflowCompletion: completion?.workflowCompletion,
        textCompletion: completion?.textCompletion,
        fileIds: completion?.fileIds,
        extensibleFiles: completion?.extensibleFiles,
        assigner: { actionCreator: createdBy, assignee },
        originatingReport: origin,
        routeToReturnHere: returnHere,
        reloadData,
      }}
    />
  );
}
