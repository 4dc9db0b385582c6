/*
 * Shows an action with a button that completes it, a picker for its unit where one is needed, and
 * its history below. The button's state follows from the loaded work, but a press loads that work
 * again before anything starts. If it no longer matches what was shown, the page is reloaded;
 * otherwise the work goes on as a text report or as its workflow. Work with no occurrences left
 * leads to the to-do instead.
 */
import { useState } from "react";
import type { CommonDeps } from "../../../app-core/common-deps.ts";
import { renderCachedImage } from "../../../app-core/media/cached-image.tsx";
import {
  AppCore__report__SummaryContent,
  type SummaryContentProps,
} from "../../../app-core/report/summary-content.tsx";
import { Plat_isDevice } from "../../../base/device/host.ts";
import { Flow_startActionReport } from "../../../domain/actions/start-text-action.ts";
import {
  Rpts_workflowHasRequiredSubject,
  Rpts_workflowSubjectType,
  type SubjectCandidates,
} from "../../../domain/reports/report-subjects.ts";
import {
  type ScheduledInstanceView,
  Todo_loadScheduledInstance,
} from "../../../domain/todo/scheduled-instances.ts";
import { Unit_lookupByBarcode } from "../../../domain/workflows/unit-barcode.ts";
import { fetchUnitTypeName } from "../../../domain/workflows/units.ts";
import { I18N_pick } from "../../../i18n/inline-texts.ts";
import { fromHere } from "../../../router/from-here.ts";
import { Rout_toTodo } from "../../../router/routes/todo.ts";
import { DB_lookup } from "../../../storage/main-db/lookup.ts";
import type { Workflow } from "../../../storage/rows/workflow.ts";
import { Todo_startScheduledWorkflow } from "../../start/start-scheduled-workflow.ts";
import { type ActionHistory, Actn_TimelineAndAttachments } from "../timeline/timeline-and-attachments.tsx";

type Props = Pick<
  SummaryContentProps,
  "description" | "dueDate" | "completedDate" | "reportSubjectSection"
> & {
  deps: CommonDeps;
  logGroup: string;
  workflow: Workflow | null;
  /** Null when this device does not have the work. */
  scheduledInstance: ScheduledInstanceView | null;
  subjectCandidates: SubjectCandidates | null;
  isComplete: boolean;
  /** Whether this person can complete it here. */
  isOffered: boolean;
  history: ActionHistory;
};

/** An action at a glance, with the button that completes it, and what happened with it so far. */
export function ActionSummary(props: Props) {
  const { deps, logGroup, workflow, scheduledInstance, subjectCandidates, isComplete, isOffered } = props;
  const { description, dueDate, completedDate, reportSubjectSection, history } = props;
  const [pickedUnitId, setPickedUnitId] = useState<number | null>(null);
  const ownUnitId = scheduledInstance?.subjectUnitId;
  // A unit fixed by the work wins over the picked one: own 12 and picked 5 give 12. The pick
  // counts only while the work has none.
  const subjectUnitId = ownUnitId ?? pickedUnitId;

  const start = async (shown: ScheduledInstanceView) => {
    // Taken at the press, before the first await, and not after a load during which the person may
    // have moved on.
    const goOn = fromHere();
    const logger = deps.createLogger(logGroup);
    const present = await Todo_loadScheduledInstance(logger, shown.id);
    // Worked out again from the fresh work, as a unit may have been set on it since the page was
    // drawn.
    const unitId = present?.subjectUnitId ?? pickedUnitId;
    if (!present || !isStillOffered(present, shown, unitId)) return history.reloadData();
    // Work without a workflow is completed with a text, and needs no unit.
    if (!present.workflow) return Flow_startActionReport(present, deps.language, goOn);
    await Todo_startScheduledWorkflow(logger, present, unitId, { goOn });
  };
  // Without work on this device the first half is true, but `primaryAction` has dealt with that
  // case before it reads `canStart`.
  const canStart =
    !scheduledInstance?.workflowIsMissing && Rpts_workflowHasRequiredSubject(workflow, { subjectUnitId });
  const complete = { label: I18N_pick(deps.language, { enGB: "Complete Task" }) };
  // The order of the cases matters. A complete action gets a label without a click, whatever work
  // is left. Missing work must be ruled out before its occurrences are read. With 0 left the
  // button stays enabled, even if `canStart` is false, since it leads to work already begun.
  const primaryAction = () => {
    if (isComplete) return { label: I18N_pick(deps.language, { enGB: "Completed Task" }) };
    if (!scheduledInstance) return { ...complete, disabled: true };
    if (scheduledInstance.remainingOccurences <= 0) return { ...complete, onClick: showBegunWork };
    return { ...complete, disabled: !canStart, onClick: () => start(scheduledInstance) };
  };
  // The picker needs candidates and work without a unit of its own; `== null` covers both null and
  // undefined, so it also shows when there is no work here. The `!` relies on candidates being
  // given only for a workflow that has a subject type, or reading `unitType` would throw. Scanning
  // a barcode is offered on a device only.
  return (
    <AppCore__report__SummaryContent
      {...{ deps, description, dueDate, completedDate, reportSubjectSection }}
      workflowType="action"
      workflowName={workflow?.name}
      remainingOccurrences={scheduledInstance?.remainingOccurences}
      primaryAction={isOffered ? primaryAction() : undefined}
      unitSubjectPicker={
        subjectCandidates && ownUnitId == null
          ? {
              ...subjectCandidates,
              selectedUnitId: pickedUnitId,
              unitTypeId: Rpts_workflowSubjectType(workflow)!.unitType,
              fetchUnitTypeName,
              onSelect: setPickedUnitId,
              renderCachedImage,
              barcodeScanForUnits: Plat_isDevice() ? (units) => Unit_lookupByBarcode(units) : undefined,
            }
          : undefined
      }
    >
      <Actn_TimelineAndAttachments {...history} />
    </AppCore__report__SummaryContent>
  );
}

/** The to-do has the report to go on with. It would open on what is done, if that was looked at last. */
async function showBegunWork(): Promise<void> {
  // Awaited, so that the tab is stored before the to-do opens.
  await DB_lookup("todoPageTab").set("todo");
  Rout_toTodo();
}

/** Whether the action can still be begun: it may have been done meanwhile, or ask for something else now. */
function isStillOffered(
  present: ScheduledInstanceView,
  shown: ScheduledInstanceView,
  subjectUnitId: number | null,
): boolean {
  const { remainingOccurences, workflowIsMissing, workflow } = present;
  // Two tasks without a workflow count as the same, undefined being equal to undefined. If
  // workflow 3 was shown and the work now has 4, they differ, and `start` reloads the page
  // instead.
  const isSameTask = !workflowIsMissing && workflow?.id === shown.workflow?.id;
  // The unit is checked against the workflow as it is now, which may have come to need one.
  return (
    remainingOccurences > 0 && isSameTask && Rpts_workflowHasRequiredSubject(workflow, { subjectUnitId })
  );
}
