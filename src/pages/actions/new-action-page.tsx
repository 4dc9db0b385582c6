/*
 * Shows the action form and, once it is done, raises a new action for the report named by
 * `reportId` in the route. On the way, `actionOf` turns the form's values into the shape that the
 * raiser takes.
 */
import { useState } from "react";
import { Base_commonDeps } from "../../app-core/common-deps.ts";
import { actionRaiser, type NewAction } from "../../domain/actions/raise-action.ts";
import { WF_listProcedureWorkflows } from "../../domain/workflows/procedure-workflows.ts";
import { I18N_pickCurrent } from "../../i18n/inline-texts.ts";
import { Rout_back } from "../../router/navigate.ts";
import type { RoutedPage } from "../../router/route.ts";
import { AppCore__action__ActionFormPage } from "./form/page.tsx";
import { type ActionFormValues, assigneeIds } from "./form/values.ts";

/** Raises a follow-up action from a finished report. */
export function Actn_NewAction({ params }: Pick<RoutedPage, "params">) {
  // Held in state so that renders share one raiser. The id is read when the page mounts; a
  // different `reportId` on a page that stays mounted doesn't reach it.
  const [raise] = useState(() => actionRaiser(Number.parseInt(params.reportId!, 10)));
  return (
    <div className="Actn_NewAction">
      <AppCore__action__ActionFormPage
        deps={Base_commonDeps()}
        fetchWorkflowProcedurePairs={WF_listProcedureWorkflows}
        onDone={(values) => raise(actionOf(values))}
        doneLabel={I18N_pickCurrent({ enGB: "Create" })}
        onBack={Rout_back}
      />
    </div>
  );
}

function actionOf(values: ActionFormValues): NewAction {
  const { date, description, workflow, procedure } = values;
  // Spreading an unset workflow or procedure adds no key, so the action goes out without one. A
  // chosen one is reduced to its id.
  return {
    dueDate: date,
    description,
    ...assigneeIds(values),
    ...(workflow && { workflow: workflow.id }),
    ...(procedure && { procedure: procedure.id }),
  };
}
