/*
 * Shows one piece of scheduled work before it is begun and starts it on request. The address gives
 * the instance and perhaps a team; Summary loads the work for them and Content draws it. A tap on
 * start reads the work once more, and then either begins it, shows it anew because it has changed,
 * or leaves for the to-do because it is gone or done. Summary also registers this page as the
 * place the to-do tab returns to.
 */
import { useEffect, useState } from "react";
import { Base_commonDeps } from "../../app-core/common-deps.ts";
import { AppCore__report__SummaryContent } from "../../app-core/report/summary-content.tsx";
import { AppCore__report__SummaryPage } from "../../app-core/report/summary-page.tsx";
import { AppCore__ui__GoOn } from "../../app-core/ui/go-on.tsx";
import { PromiseState_useOnMount } from "../../app-core/ui/promise-state.tsx";
import { Settling } from "../../app-core/ui/settling.tsx";
import { createLogger } from "../../base/log/create-logger.ts";
import { Util_parseInteger } from "../../base/util/texts.ts";
import { Flow_createReportInPlace } from "../../domain/reports/create-report.ts";
import { Rpts_workflowHasRequiredSubject } from "../../domain/reports/report-subjects.ts";
import { Todo_loadScheduledInstance } from "../../domain/todo/scheduled-instances.ts";
import {
  isSameWork,
  isToBeDone,
  loadScheduledWork,
  type ScheduledWork,
} from "../../domain/todo/scheduled-work.ts";
import { I18N_translateNamed } from "../../i18n/translate.ts";
import { fromHere } from "../../router/from-here.ts";
import type { RoutedPage } from "../../router/route.ts";
import { Rout_toProcedureContent } from "../../router/routes/procedure.ts";
import {
  Rout_leaveForTodo,
  Rout_toCurrentReport,
  Rout_toScheduledInstance,
  Rout_toTodo,
} from "../../router/routes/todo.ts";
import { Rout_toUnitContent } from "../../router/routes/unit.ts";
import { Rout_setTodoReturn } from "../../router/tab-returns.ts";
import type { Workflow } from "../../storage/rows/workflow.ts";
import { AppCore__page__BottomBar } from "../frame/bottom-bar.tsx";
import { Todo_startScheduledWorkflow } from "../start/start-scheduled-workflow.ts";
import { SubjectTile, subjectPicker } from "./subject-choice.tsx";

type Props = { instanceId: string; teamId: number | null };

/**
 * Holds a label for each workflow type but "action", which startLabel handles itself. The const
 * assertion keeps the keys as literal types for the translation call.
 */
const startLabels = {
  task: "Todo.ScheduledReportSummary.startTask",
  training: "Todo.ScheduledReportSummary.startTraining",
  guide: "Todo.ScheduledReportSummary.startGuide",
} as const;

/** Due work before it is started. */
export function Todo_ScheduledReportSummary({ params, location }: RoutedPage) {
  const instanceId = params.scheduledInstanceId!;
  const teamId = Util_parseInteger(location.query.teamId ?? "");
  // The key remounts Summary when instance or team changes. Its load and its return address are
  // set on mount, so without the key they would stay those of the earlier work.
  return <Summary key={`${instanceId} ${teamId}`} instanceId={instanceId} teamId={teamId} />;
}

function Summary({ instanceId, teamId }: Props) {
  const deps = Base_commonDeps();
  // Carries the team along, because the same instance opened for another team is other work.
  // Registered once on mount as the to-do tab's return.
  const returnHere = () => Rout_toScheduledInstance(instanceId, teamId);
  // biome-ignore lint/correctness/useExhaustiveDependencies: once
  useEffect(() => Rout_setTodoReturn(returnHere), []);
  // The group says in the log which of the two reads it was: the one on mount or the one after a
  // change.
  const load = (logGroup: string) =>
    loadScheduledWork(createLogger(`ScheduledReportSummary.${logGroup}`), instanceId, teamId);
  const work = PromiseState_useOnMount(deps, () => load("componentDidMount"));
  // Counts the times the work was shown anew. Settling gets it as its step, so that the second of
  // two quick taps does not begin work the person has not yet seen.
  const [changes, setChanges] = useState(0);
  // Raises the step in the same go as the new read. The empty catch keeps a failed read from
  // becoming an unhandled rejection.
  const showAnew = () => {
    setChanges(changes + 1);
    work.trigger(() => load("showAnew")).catch(() => {}); // reported, and shown
  };
  return (
    <div className="Todo_ScheduledReportSummary">
      <AppCore__report__SummaryPage
        deps={deps}
        onBackClick={Rout_toTodo}
        footer={AppCore__page__BottomBar("todo")}
      >
        {() => (
          <Settling step={changes}>
            {work.render((loaded) =>
              loaded ? (
                <Content work={loaded} {...{ teamId, returnHere, showAnew }} />
              ) : (
                <AppCore__ui__GoOn to={Rout_leaveForTodo} />
              ),
            )}
          </Settling>
        )}
      </AppCore__report__SummaryPage>
    </div>
  );
}

type ContentProps = {
  work: ScheduledWork;
  teamId: number | null;
  returnHere: () => void;
  showAnew: () => void;
};

function Content({ work, teamId, returnHere, showAnew }: ContentProps) {
  const deps = Base_commonDeps();
  const { scheduledInstance, workflow, procedure, possibleUnitSubjects } = work;
  // subjectUnit can be absent although subjectUnitId is set, when the unit's row has not come to
  // the device. No tile is drawn then, but the work can still start about that id.
  const { subjectUnit, description, dueDate, teams } = scheduledInstance;
  const [chosenUnitId, setChosenUnitId] = useState<number | null>(null);
  // A unit set by the schedule wins over a chosen one. Only null and undefined fall through to the
  // choice.
  const subjectUnitId = scheduledInstance.subjectUnitId ?? chosenUnitId;

  // Begins the work as it is now, not as it was when the page loaded. The order of the checks
  // matters: work that is gone leads away, work that differs is shown, and only what the person
  // has seen is started.
  const start = async () => {
    // Taken before the first await, while the person is still on the page they tapped.
    const goOn = fromHere();
    const logger = createLogger("ScheduledReportSummary.start");
    const present = await Todo_loadScheduledInstance(logger, scheduledInstance.id, teamId);
    if (!present || present.workflowIsMissing || !isToBeDone(present)) return goOn(Rout_leaveForTodo);
    // Judged by the workflow just read, since it may have come to require a subject that the one
    // on the screen did not. The button's disabled state rests on the older one.
    const canStart = Rpts_workflowHasRequiredSubject(present.workflow, { subjectUnitId });
    if (!canStart || !isSameWork(present, scheduledInstance)) return showAnew();
    // `present` names all teams, not only the chosen one.
    const toStart = { ...scheduledInstance, workflow: present.workflow };
    // The instance comes from the screen and the workflow from the fresh read, so a form with a
    // newer version is begun in that version without a second tap.
    const outcome = await Todo_startScheduledWorkflow(logger, toStart, subjectUnitId, {
      openNewReport: Flow_createReportInPlace,
      goOn,
    });
    // Without hasStarted, or without an outcome at all, the return set on mount stays in force and
    // the to-do tab leads back to this page.
    if (outcome?.hasStarted) Rout_setTodoReturn(Rout_toCurrentReport);
  };
  // Names procedure and workflow in the unit's address and hands over the way back to this very
  // instance and team.
  const openSubject = (unitId: number) =>
    Rout_toUnitContent(unitId, { procedure: procedure.id, workflow: workflow.id }, returnHere);

  return (
    <AppCore__report__SummaryContent
      deps={deps}
      workflowType={workflow.type}
      workflowName={workflow.name}
      description={description}
      dueDate={dueDate}
      remainingOccurrences={scheduledInstance.remainingOccurences}
      primaryAction={{
        label: startLabel(workflow),
        onClick: start,
        disabled: !Rpts_workflowHasRequiredSubject(workflow, { subjectUnitId }),
      }}
      reportSubjectSection={
        subjectUnit && (
          <SubjectTile deps={deps} unit={subjectUnit} onClick={() => openSubject(subjectUnit.id)} />
        )
      }
      unitSubjectPicker={subjectPicker(workflow, possibleUnitSubjects, {
        selectedUnitId: chosenUnitId,
        onSelect: setChosenUnitId,
      })}
      assignees={{ teams: teams.map(({ name }) => name) }}
      procedure={{
        name: procedure.name,
        onClick: () => Rout_toProcedureContent(procedure.id, returnHere),
      }}
    />
  );
}

/**
 * An action gets no label from here. The early case also narrows the type to the keys that
 * startLabels has.
 */
function startLabel({ type }: Workflow): string | undefined {
  return type === "action" ? undefined : I18N_translateNamed(startLabels[type]);
}
