import { useEffect } from "react";
import { Base_commonDeps } from "../../app-core/common-deps.ts";
import { AppCore__report__SummaryContent } from "../../app-core/report/summary-content.tsx";
import { AppCore__ui__GoOn } from "../../app-core/ui/go-on.tsx";
import { PromiseState_useOnMount } from "../../app-core/ui/promise-state.tsx";
import { Acti_cancelCurrentActivity } from "../../domain/visits/visit.ts";
import { I18N_slug } from "../../i18n/translate.ts";
import { Rout_toSelectAction } from "../../router/routes/activity.ts";
import { Rout_toProcedureContent } from "../../router/routes/procedure.ts";
import { Rout_replaceTodo, Rout_toCurrentReport } from "../../router/routes/todo.ts";
import { Rout_setTodoReturn } from "../../router/tab-returns.ts";
import { Rpts_openReportRead } from "../../storage/main-db/open-report.ts";
import type { OpenReport } from "../../storage/rows/open-report.ts";
import { resumeAction, WorkInProgressPage } from "./work-in-progress-page.tsx";

/** The visit in progress, with the button to go on with it. */
export function Todo_CurrentReportSummary() {
  const visit = PromiseState_useOnMount(Base_commonDeps(), () => Rpts_openReportRead());
  useEffect(() => Rout_setTodoReturn(Rout_toCurrentReport), []);
  return (
    <div className="Todo_CurrentReportSummary">
      <WorkInProgressPage cancelWork={() => Acti_cancelCurrentActivity(visit.maybeGet()?.clientId)}>
        {() =>
          visit.render((open) => (open ? <Visit {...open} /> : <AppCore__ui__GoOn to={Rout_replaceTodo} />))
        }
      </WorkInProgressPage>
    </div>
  );
}

/**
 * The due date, teams and procedure may be absent, and each is then left out of the summary.
 */
function Visit({ workflow, dueDate, teams, procedure }: OpenReport) {
  return (
    <AppCore__report__SummaryContent
      deps={Base_commonDeps()}
      workflowType={workflow.type}
      workflowName={I18N_slug(workflow.name)}
      dueDate={dueDate && new Date(dueDate.value)}
      primaryAction={resumeAction(workflow, Rout_toSelectAction)}
      assignees={teams ? { teams: teams.map(({ name }) => name) } : undefined}
      procedure={
        procedure && {
          name: procedure.name,
          // The second argument is the way back from the procedure to this page.
          onClick: () => Rout_toProcedureContent(procedure.id, Rout_toCurrentReport),
        }
      }
    />
  );
}
