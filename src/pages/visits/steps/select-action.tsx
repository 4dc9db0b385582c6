/*
 * Lists the steps of a visit in the order of the workflow and pairs each with its action type.
 * When the list opens it also calls Acti_reopenLeftSteps. Rows are drawn by Acti_Action, with an
 * extra wrapper for the step that sends the visit.
 */
import { type ReactNode, useEffect } from "react";
import { Base_commonDeps } from "../../../app-core/common-deps.ts";
import { AppCore__page__Page } from "../../../app-core/page/page.tsx";
import { Settling } from "../../../app-core/ui/settling.tsx";
import { err } from "../../../base/log/crash-report.ts";
import { Acti_reopenLeftSteps } from "../../../domain/visits/left-steps.ts";
import type { ActionType, Activity, ActivityWorkflow } from "../../../storage/rows/workflow.ts";
import { Acti_Action } from "./parts/action-row.tsx";

type Props = { header: ReactNode; workflow: ActivityWorkflow; actionTypes: readonly ActionType[] };

/** The steps of the visit. */
export function Acti_SelectAction({ header, workflow, actionTypes }: Props) {
  // The empty dependency list ties this to the opening of the list, not to later renders. A
  // failure is only reported through err, and the steps are shown regardless.
  useEffect(() => {
    Acti_reopenLeftSteps().catch(err);
  }, []);
  return (
    <div className="Acti_SelectAction">
      <AppCore__page__Page deps={Base_commonDeps()} header={header}>
        <ol>
          {workflow.activities.map((activity) => {
            // Activities and action types are matched by id. An activity without a match gets no
            // list item, so nothing empty appears in the list.
            const actionType = actionTypes.find(({ id }) => id === activity.id);
            return (
              actionType && (
                <li key={activity.id}>
                  <StepRow activity={activity} actionType={actionType} />
                </li>
              )
            );
          })}
        </ol>
      </AppCore__page__Page>
    </div>
  );
}

/** Of two quick taps on "send" the first chooses the step, and the second would end the visit. */
function StepRow(props: { activity: Activity; actionType: ActionType }) {
  const row = <Acti_Action {...props} />;
  // Other types need no guard and are returned bare. For "send", the step value goes from
  // "offered" to "chosen" when the activity becomes selected, which tells Settling that the same
  // spot now does something else.
  if (props.actionType.type !== "send") return row;
  return (
    <Settling step={props.activity.selected ? "chosen" : "offered"} sinceTap>
      {row}
    </Settling>
  );
}
