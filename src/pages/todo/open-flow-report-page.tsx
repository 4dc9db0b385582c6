import { useEffect } from "react";
import { Base_commonDeps } from "../../app-core/common-deps.ts";
import type { SummaryCollaborators } from "../../app-core/report/collaborators.ts";
import { AppCore__report__SummaryContent } from "../../app-core/report/summary-content.tsx";
import { AppCore__ui__GoOn } from "../../app-core/ui/go-on.tsx";
import { PromiseState_useState } from "../../app-core/ui/promise-state.tsx";
import { createLogger } from "../../base/log/create-logger.ts";
import type { Logger } from "../../base/log/logger.ts";
import type { UserProfile } from "../../base/store/session-records.ts";
import { Flow_cancelReport } from "../../domain/reports/cancel-report.ts";
import { Flow_addInvitedCollaborators } from "../../domain/reports/change-report.ts";
import { Flow_getFullReport } from "../../domain/reports/load-report.ts";
import type { FullFlowReport } from "../../domain/reports/report-records.ts";
import { WF_resolveWorkflow } from "../../domain/workflows/workflow-store.ts";
import type { RoutedPage } from "../../router/route.ts";
import { Rout_toFlowExecution } from "../../router/routes/flow.ts";
import { Rout_toProcedureContent } from "../../router/routes/procedure.ts";
import { Rout_replaceTodo, Rout_toOpenFlowReport } from "../../router/routes/todo.ts";
import { Rout_toUnitContent } from "../../router/routes/unit.ts";
import { Rout_setSearchReturn, Rout_setTodoReturn } from "../../router/tab-returns.ts";
import { userProfiles } from "../../storage/main-db/main-db.ts";
import { User_syncProfiles } from "../../sync/user-profiles.ts";
import { SubjectTile } from "./subject-choice.tsx";
import { resumeAction, WorkInProgressPage } from "./work-in-progress-page.tsx";

type Loaded = { report: FullFlowReport; userProfiles: UserProfile[] };

/** A report in progress, with the button to go on with it. */
export function Todo_OpenFlowReportSummary({ params }: RoutedPage) {
  // The key makes a new `Summary` for another report. Without it the effect below, which runs
  // once, would go on showing the first report.
  return <Summary key={params.reportId} reportId={params.reportId!} />;
}

function Summary({ reportId }: { reportId: string }) {
  const content = PromiseState_useState<Loaded>(Base_commonDeps());
  const load = async (logger: Logger) => {
    // `trigger` both feeds the page and gives the loaded value back, so the check below works on
    // just what is shown.
    const { report, userProfiles: known } = await content.trigger(() => loadReport(logger, reportId));
    // Saves a sync when there is nobody left to look up.
    if (knowsAll(report, known)) return;
    await User_syncProfiles();
    const profiles = await userProfiles().toArray();
    // Changes only the profiles and keeps the report. There is no second check, so a profile that
    // is still missing after the sync does not start a loop.
    content.update((loaded) => ({ ...loaded, userProfiles: profiles }));
  };
  // biome-ignore lint/correctness/useExhaustiveDependencies: once
  useEffect(() => {
    Rout_setTodoReturn(() => Rout_toOpenFlowReport(reportId));
    load(createLogger("OpenFlowReportSummary.componentDidMount")).catch(() => {}); // reported, and shown
  }, []);
  // The reload brings in the changed list of collaborators, and a sync if the device lacks the
  // profile of somebody just invited. A failure reaches the caller.
  const invite = async (userIds: number[]) => {
    await Flow_addInvitedCollaborators(reportId, userIds);
    await load(createLogger("OpenFlowReportSummary.handleAddCollaborators"));
  };
  return (
    <div className="Todo_OpenFlowReportSummary">
      <WorkInProgressPage cancelWork={() => Flow_cancelReport(reportId)}>
        {() =>
          content.render((loaded) =>
            // The phone's Back leads here also when the work is finished.
            loaded.report.status === "open" ? (
              <Content {...loaded} invite={invite} />
            ) : (
              <AppCore__ui__GoOn to={Rout_replaceTodo} />
            ),
          )
        }
      </WorkInProgressPage>
    </div>
  );
}

async function loadReport(logger: Logger, reportId: string): Promise<Loaded> {
  const report = await Flow_getFullReport(logger, reportId, { resolveWorkflow: WF_resolveWorkflow });
  // Thrown rather than returned as null, so that a missing report takes the same way as a failed
  // load.
  if (!report) throw new Error("The report is not on the device");
  return { report, userProfiles: await userProfiles().toArray() };
}

/**
 * Those who accepted and those only invited both count. With 1 and 2 accepted, 3 invited and
 * profiles for 1 and 2, the answer is false. A report without collaborators needs no profiles.
 */
function knowsAll({ collaborators }: FullFlowReport, profiles: UserProfile[]): boolean {
  if (!collaborators) return true;
  const known = new Set(profiles.map(({ userId }) => userId));
  return [...collaborators.accepted, ...collaborators.invited].every((userId) => known.has(userId));
}

function Content({ report, userProfiles, invite }: Loaded & Pick<SummaryCollaborators, "invite">) {
  const deps = Base_commonDeps();
  const { id, workflow, procedure, subjectUnit, scheduledInstance, collaborators } = report;
  // The way back from the unit and the procedure. It also clears the return set for the search tab
  // before it opens this report again.
  const returnHere = () => {
    Rout_setSearchReturn(null);
    Rout_toOpenFlowReport(id);
  };
  // The unit page is told the procedure and workflow from which it was opened.
  const openSubject = (unitId: number) =>
    Rout_toUnitContent(unitId, { procedure: procedure.id, workflow: workflow.id }, returnHere);
  return (
    <AppCore__report__SummaryContent
      deps={deps}
      workflowType={workflow.type}
      workflowName={workflow.name}
      reportTitle={report.title}
      dueDate={scheduledInstance?.dueDate}
      primaryAction={resumeAction(workflow, () => Rout_toFlowExecution(id, { sectionId: workflow.flow.id }))}
      reportSubjectSection={
        subjectUnit && (
          <SubjectTile deps={deps} unit={subjectUnit} onClick={() => openSubject(subjectUnit.id)} />
        )
      }
      assignees={{ teams: scheduledInstance?.teams?.map(({ name }) => name) ?? [] }}
      procedure={
        procedure?.isAssigned
          ? { name: procedure.name, onClick: () => Rout_toProcedureContent(procedure.id, returnHere) }
          : undefined
      }
      collaborators={collaborators ? { ...collaborators, userProfiles, invite } : undefined}
    />
  );
}
