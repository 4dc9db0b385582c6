/*
 * Shows a workflow that is about to be started outside a schedule, and starts it on a click. The
 * numbers in the address are turned into a procedure and a workflow from the device; if either is
 * missing, the page gives way to the not-found page. The loaded work then goes to the content,
 * which keeps the chosen unit in its own state. That choice decides whether the button is enabled,
 * what the report is about, and what address the person comes back to.
 */
import { useState } from "react";
import { Base_commonDeps } from "../../app-core/common-deps.ts";
import { AppCore__report__SummaryContent } from "../../app-core/report/summary-content.tsx";
import { AppCore__report__SummaryPage } from "../../app-core/report/summary-page.tsx";
import { AppCore__ui__GoOn } from "../../app-core/ui/go-on.tsx";
import { PromiseState_useOnMount } from "../../app-core/ui/promise-state.tsx";
import { createLogger } from "../../base/log/create-logger.ts";
import type { Logger } from "../../base/log/logger.ts";
import { Util_parseInteger } from "../../base/util/texts.ts";
import { Flow_createReportInPlace } from "../../domain/reports/create-report.ts";
import {
  Rpts_fetchWorkflowSubjectUnits,
  Rpts_workflowHasRequiredSubject,
  type SubjectCandidates,
} from "../../domain/reports/report-subjects.ts";
import { WF_getWorkflow, WF_isFlowWorkflow } from "../../domain/workflows/workflow-store.ts";
import { I18N_pickCurrent } from "../../i18n/inline-texts.ts";
import { I18N_slugRecord } from "../../i18n/translate.ts";
import { Rout_toNotFound } from "../../router/navigate.ts";
import type { RoutedPage } from "../../router/route.ts";
import { Rout_toProcedureContent } from "../../router/routes/procedure.ts";
import { Rout_toAdHocReport, Rout_toTodo } from "../../router/routes/todo.ts";
import { procedures } from "../../storage/main-db/main-db.ts";
import type { Procedure } from "../../storage/rows/procedure.ts";
import type { Workflow } from "../../storage/rows/workflow.ts";
import { WF_startActivityWorkflow } from "../start/start-own-visit.ts";
import { subjectPicker } from "./subject-choice.tsx";

type AdHocWork = {
  procedure: Procedure;
  workflow: Workflow;
  possibleUnitSubjects: SubjectCandidates | null;
};

/** What the address says: the unit that is chosen at first, and the id that `StartContext` has given. */
type Beginning = { unitId: number | null; previousReport?: string };

/** Work outside a schedule before it is started: what it is about can be chosen here. */
export function Todo_AdHocReportSummary({ params, location }: RoutedPage) {
  const deps = Base_commonDeps();
  const { unit, previousReport } = location.query;
  const work = PromiseState_useOnMount(deps, () =>
    loadWork(
      createLogger("AdHocReportSummary.componentDidMount"),
      Util_parseInteger(params.procedure!),
      Util_parseInteger(params.workflow!),
    ),
  );
  return (
    <div className="Todo_AdHocReportSummary">
      <AppCore__report__SummaryPage deps={deps} onBackClick={Rout_toTodo}>
        {() =>
          work.render((loaded) =>
            loaded ? (
              <Content {...loaded} unitId={Util_parseInteger(unit ?? "")} {...{ previousReport }} />
            ) : (
              <AppCore__ui__GoOn to={Rout_toNotFound} />
            ),
          )
        }
      </AppCore__report__SummaryPage>
    </div>
  );
}

/**
 * Gives null when either part is missing or its number could not be read, which sends the person
 * to the not-found page.
 */
async function loadWork(
  logger: Logger,
  procedureId: number | null,
  workflowId: number | null,
): Promise<AdHocWork | null> {
  // The two reads do not depend on each other, so they run side by side. A null id skips its read.
  // Deleted workflows are left out, so an old address cannot start one.
  const [procedure, workflow] = await Promise.all([
    procedureId === null ? undefined : procedures().get(procedureId),
    workflowId === null ? null : WF_getWorkflow(logger, workflowId, { includeDeleted: false }),
  ]);
  if (!procedure) logger.warn("missing procedure", { procedureId });
  if (!procedure || !workflow) return null;
  // Comes after the check, because the candidates are looked up from the workflow itself.
  const possibleUnitSubjects = await Rpts_fetchWorkflowSubjectUnits(workflow);
  return { procedure: I18N_slugRecord(procedure), workflow, possibleUnitSubjects };
}

function Content({
  procedure,
  workflow,
  possibleUnitSubjects,
  unitId,
  previousReport,
}: AdHocWork & Beginning) {
  // The unit from the address only sets the beginning. Later choices live here and do not change
  // the address.
  const [subjectUnitId, setSubjectUnitId] = useState(unitId);
  // The chosen unit and `previousReport` are passed on for a flow only; a visit gets just the
  // procedure and the workflow.
  const start = async () => {
    const logger = createLogger("AdHocReportSummary.onStart");
    if (!WF_isFlowWorkflow(workflow)) await WF_startActivityWorkflow(logger, procedure.id, workflow);
    else await Flow_createReportInPlace(logger, procedure.id, workflow, { subjectUnitId, previousReport });
  };
  // Puts the present choice in the address. If the page was opened with unit 5 and the person
  // picked 8, coming back from the procedure starts with 8 again.
  const returnHere = () =>
    Rout_toAdHocReport(procedure.id, workflow.id, { unit: subjectUnitId, previousReport });
  return (
    <AppCore__report__SummaryContent
      deps={Base_commonDeps()}
      workflowType={workflow.type}
      workflowName={workflow.name}
      primaryAction={{
        label: I18N_pickCurrent({ enGB: "Start" }),
        onClick: start,
        disabled: !Rpts_workflowHasRequiredSubject(workflow, { subjectUnitId }),
      }}
      unitSubjectPicker={subjectPicker(workflow, possibleUnitSubjects, {
        selectedUnitId: subjectUnitId,
        onSelect: setSubjectUnitId,
      })}
      procedure={{
        name: procedure.name,
        // `returnHere` is handed over uncalled, so that the procedure page can run it when the
        // person goes back.
        onClick: () => Rout_toProcedureContent(procedure.id, returnHere),
      }}
    />
  );
}
