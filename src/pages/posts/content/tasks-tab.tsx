/*
 * Lists the flow workflows that apply to a unit's type, each with its procedure, and starts a
 * report on the unit when one is chosen. The list is read on mount. A second promise state follows
 * the start, and because all rows share it, one start replaces every button with a pulse until it
 * ends.
 */
import { Base_commonDeps } from "../../../app-core/common-deps.ts";
import { PromiseState_useOnMount, PromiseState_useState } from "../../../app-core/ui/promise-state.tsx";
import { AppCore__ui__Pulse } from "../../../app-core/ui/pulse.tsx";
import { createLogger } from "../../../base/log/create-logger.ts";
import { Flow_createAndOpenReport } from "../../../domain/reports/create-report.ts";
import type { SyncFlowWorkflow } from "../../../domain/workflows/flow-workflow.ts";
import { WF_listProcedureWorkflows } from "../../../domain/workflows/procedure-workflows.ts";
import { WF_isFlowWorkflow } from "../../../domain/workflows/workflow-store.ts";
import { I18N_pickCurrent } from "../../../i18n/inline-texts.ts";
import type { Unit } from "../../../storage/rows/unit.ts";

/** The work that can be started on a unit. */
export function WF_TasksTab({ unit }: { unit: Unit }) {
  const deps = Base_commonDeps();
  const tasks = PromiseState_useOnMount(deps, () => listTasks(unit));
  const start = PromiseState_useState<void>(deps);
  const begin = (procedureId: number, workflow: SyncFlowWorkflow) => {
    // A second tap can arrive before the buttons have been replaced; without this check it would
    // create another report.
    if (start.isInProgress()) return;
    const logger = createLogger("WF_TasksTab_StartButton");
    // The unit goes along as the report's subject, while the procedure comes from the chosen row.
    const open = () => Flow_createAndOpenReport(logger, procedureId, workflow, { subjectUnitId: unit.id });
    start.trigger(open).catch(() => {}); // reported
  };
  // The key joins both ids, since one procedure can have several workflows and one workflow can
  // come with several procedures.
  return tasks.render((list) => (
    <ul className="WF_TasksTab">
      {list.map(({ workflow, procedure }) => (
        <li key={`${procedure.id} ${workflow.id}`} className="WF_TaskTab_Item">
          <div className="WF_TaskTab_Item_names">
            <quelby-ellipsis className="WF_TaskTab_Item_title">{workflow.name}</quelby-ellipsis>
            <quelby-ellipsis>{procedure.name}</quelby-ellipsis>
          </div>
          {start.isInProgress() ? (
            <AppCore__ui__Pulse />
          ) : (
            <button
              type="button"
              className="WF_TaskTab_Item_ActionButton"
              onClick={() => begin(procedure.id, workflow)}
            >
              {I18N_pickCurrent({ enGB: "START" })}
            </button>
          )}
        </li>
      ))}
    </ul>
  ));
}

/**
 * Keeps the pairs whose workflow is a flow with a subject of this unit's type. A flow without a
 * subject type has nothing to match the unit's type and drops out. The pair is built anew so that
 * its type carries the narrowed workflow, which the start needs.
 */
async function listTasks({ type }: Unit) {
  const pairs = await WF_listProcedureWorkflows();
  return pairs.flatMap(({ workflow, procedure }) =>
    WF_isFlowWorkflow(workflow) && workflow.flow.subjectType?.unitType === type
      ? [{ workflow, procedure }]
      : [],
  );
}
