import { useState } from "react";
import { httpClient } from "../../api/service.ts";
import { Base_commonDeps } from "../../app-core/common-deps.ts";
import { AppCore__report__SummaryPage } from "../../app-core/report/summary-page.tsx";
import { UI_ActionButton } from "../../app-core/ui/action-button.tsx";
import { UI_DeleteIcon, UI_EditIcon } from "../../app-core/ui/action-icons.tsx";
import { UI_ActionModal } from "../../app-core/ui/action-modal.tsx";
import { AppCore__ui__GoOn } from "../../app-core/ui/go-on.tsx";
import { AppCore__ui__NoInternetPage } from "../../app-core/ui/no-internet-page.tsx";
import { PromiseState_useOnMount, PromiseState_useState } from "../../app-core/ui/promise-state.tsx";
import type { Assignee } from "../../domain/actions/completion.ts";
import { fetchReportAction, type ViewedReportAction } from "../../domain/actions/viewed-report-action.ts";
import { I18N_pickCurrent } from "../../i18n/inline-texts.ts";
import { Rout_toNotFound } from "../../router/navigate.ts";
import type { RoutedPage } from "../../router/route.ts";
import { Rout_toEditReportAction, Rout_toReportAction } from "../../router/routes/action.ts";
import { Rout_toTodo } from "../../router/routes/todo.ts";
import { useWayBack } from "../../router/way-back.ts";
import { User_get } from "../../session/user.ts";
import { ActionSummary } from "./view/action-summary.tsx";

/** An action seen from the report that it was raised from, as the server has it. */
export function Actn_ReportActionPage({ params }: Pick<RoutedPage, "params">) {
  return <ReportAction key={`${params.reportId} ${params.scheduledInstanceId}`} params={params} />;
}

function ReportAction({ params }: Pick<RoutedPage, "params">) {
  const deps = Base_commonDeps();
  const reportId = params.reportId!;
  const scheduledInstanceId = params.scheduledInstanceId!;
  const { goBack, returnHere } = useWayBack(
    (back) => Rout_toReportAction(reportId, scheduledInstanceId, back),
    Rout_toTodo,
  );
  const [isSheetOpen, setIsSheetOpen] = useState(false);

  const fetch = async (logGroup: string) =>
    (await fetchReportAction(deps.createLogger(`ReportActionPage.${logGroup}`), params)) ?? "missing";
  const loaded = PromiseState_useOnMount<ViewedReportAction | "missing" | "offline">(deps, async () =>
    (await deps.isOnline()) ? fetch("componentDidMount") : "offline",
  );
  // While there is still no connection, what is on the screen stays.
  const reload = async (logGroup: string) => {
    if (await deps.isOnline()) loaded.trigger(() => fetch(logGroup)).catch(() => {});
  };

  const value = loaded.maybeGet();
  const viewed = typeof value === "object" ? value : null;
  return (
    <div className="Actn_ReportActionPage">
      <AppCore__report__SummaryPage
        deps={deps}
        onBackClick={goBack}
        onOptionsClick={viewed?.canBeChanged ? () => setIsSheetOpen(true) : undefined}
      >
        {() =>
          loaded.render((shown) => {
            if (shown === "missing") return <AppCore__ui__GoOn to={Rout_toNotFound} />;
            if (shown === "offline") {
              return <AppCore__ui__NoInternetPage deps={deps} onClick={() => reload("retryInternet")} />;
            }
            const reloadData = () => void reload("reloadData");
            return <Summary viewed={shown} {...{ returnHere, reloadData }} />;
          })
        }
      </AppCore__report__SummaryPage>
      {viewed?.canBeChanged && (
        <Options
          isOpen={isSheetOpen}
          onClose={() => setIsSheetOpen(false)}
          onEdit={() => Rout_toEditReportAction(reportId, scheduledInstanceId)}
          schedule={viewed.action.schedule}
          onDeleted={goBack}
        />
      )}
    </div>
  );
}

type SummaryProps = { viewed: ViewedReportAction; returnHere: () => void; reloadData: () => void };

function Summary({ viewed, returnHere, reloadData }: SummaryProps) {
  const { action, workflow, scheduledInstance, completion, isComplete, subjectCandidates, origin } = viewed;
  const { users, teams, createdBy, description, dueDate } = action;
  const [teamId] = teams;
  const assignee: Assignee = teamId === undefined ? { userId: users[0] } : { teamId };
  return (
    <ActionSummary
      deps={Base_commonDeps()}
      logGroup="ReportActionPage.start"
      {...{ workflow, scheduledInstance, isComplete, subjectCandidates, description }}
      dueDate={isComplete ? undefined : dueDate}
      completedDate={completion?.at}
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

type OptionsProps = {
  isOpen: boolean;
  onClose: () => void;
  onEdit: () => void;
  schedule: number;
  onDeleted: () => void;
};

function Options({ isOpen, onClose, onEdit, schedule, onDeleted }: OptionsProps) {
  const deleting = PromiseState_useState<unknown>(Base_commonDeps());
  if (deleting.hasResolved()) return <AppCore__ui__GoOn to={onDeleted} />;
  return (
    <UI_ActionModal
      isOpen={isOpen}
      onClose={onClose}
      actionButtons={[
        <UI_ActionButton
          key="edit"
          icon={<UI_EditIcon />}
          label={I18N_pickCurrent({ enGB: "Edit Action" })}
          onClick={onEdit}
        />,
        <UI_ActionButton
          key="delete"
          icon={<UI_DeleteIcon />}
          label={I18N_pickCurrent({ enGB: "Delete Action" })}
          isLoading={deleting.isInProgress()}
          onClick={() => deleting.trigger(() => httpClient.deleteAction(schedule)).catch(() => {})}
        />,
      ]}
    />
  );
}
