/*
 * Lays out the choice of work: the open workflow, the recently used ones and the workflows of each
 * procedure, under a header with a search box. The search term is applied to the choices on each
 * render, and the sections are drawn from the result. A tap passes a selection to useStart, which
 * calls the callbacks and reports back which row is selected, whether a start is running and
 * whether one has failed. Those three drive the marked rows, the pulse and the failure text.
 */
import { type ComponentProps, type MouseEvent, useRef, useState } from "react";
import { Base_commonDeps } from "../../app-core/common-deps.ts";
import { AppCore__page__Page } from "../../app-core/page/page.tsx";
import { AppCore__ui__Pulse } from "../../app-core/ui/pulse.tsx";
import { I18N_pickCurrent } from "../../i18n/inline-texts.ts";
import { DialogHeader } from "./choose/dialog-header.tsx";
import { searchChoices } from "./choose/search.ts";
import { useStart, type WorkflowSelection } from "./choose/use-start.ts";
import { WF_ChooseWorkflowSection, WF_WorkflowItem } from "./choose/workflow-item.tsx";
import type { StartChoices } from "./start-choices.ts";
import "./choose-workflow.css";

type Props = StartChoices & {
  onClose: (event: MouseEvent) => void;
  /**
   * A rejected promise brings up the failure text. A resolved one only ends the pulse: closing is
   * left to the caller.
   */
  onWorkflowSelect: (workflowId: number, procedureId: number) => Promise<void>;
  onInProgressSelect: () => void;
};

/**
 * What differs from row to row. The row helper adds the selected flag and the click handler, so
 * callers cannot set them.
 */
type Shown = Omit<ComponentProps<typeof WF_WorkflowItem>, "selected" | "onClick">;

/** What the person may start, or go on with. A tap on a row starts it. */
export function WF_ChooseWorkflow({ onClose, onWorkflowSelect, onInProgressSelect, ...choices }: Props) {
  // The initializer runs only on the first render, so the search is prepared once and reused for
  // each keystroke. It searches the choices that were given then.
  const [search] = useState(() => searchChoices(choices));
  const [searchTerm, setSearchTerm] = useState("");
  const { selected, select, isStarting, hasFailed } = useStart({ onWorkflowSelect, onInProgressSelect });
  const root = useRef<HTMLDivElement>(null);
  const { openWorkflow, procedures, recentlyUsedWorkflows } = search(searchTerm);

  const changeSearch = (text: string) => {
    setSearchTerm(text);
    // A new term can shorten the list a lot, so the view goes back to the top, where the results
    // begin. The main element is looked up within the root, as the page component renders it.
    root.current?.querySelector("main")?.scrollTo(0, 0);
  };

  // Makes the row for one selection. The same object is compared with what is selected and handed
  // to select on a tap.
  const row = (selection: WorkflowSelection, shown: Shown) => {
    // A workflow of two procedures is marked under both: it is the same work.
    const { type, value } = selection;
    // Tapping workflow 1 under procedure 2 also marks it under procedure 1, but not under
    // "Recently used", since the type differs. For the open visit both ids are undefined, so the
    // type alone decides.
    const isSelected = selected?.type === type && selected.value?.workflowId === value?.workflowId;
    // The key needs only to be unique within its section: workflow 1 of procedure 2 gives "2 1".
    // The open visit gives "undefined undefined", which does no harm as it is the only row there.
    const key = `${value?.procedureId} ${value?.workflowId}`;
    return <WF_WorkflowItem key={key} {...shown} selected={isSelected} onClick={() => select(selection)} />;
  };

  return (
    <div className="WF_ChooseWorkflow_root" ref={root}>
      <AppCore__page__Page
        deps={Base_commonDeps()}
        header={<DialogHeader searchTerm={searchTerm} onSearch={changeSearch} onClose={onClose} />}
      >
        {hasFailed && (
          <p className="WF_ChooseWorkflow_failure" role="alert">
            {I18N_pickCurrent({ enGB: "This could not be started. Please try again." })}
          </p>
        )}
        {openWorkflow && (
          <div className="WF_ChooseWorkflow_inProgress">
            <WF_ChooseWorkflowSection heading={I18N_pickCurrent({ enGB: "You are currently working on" })}>
              {row({ type: "inProgress" }, openWorkflow)}
            </WF_ChooseWorkflowSection>
          </div>
        )}
        {recentlyUsedWorkflows.length > 0 && (
          <div className="WF_ChooseWorkflow_recentlyUsed">
            <WF_ChooseWorkflowSection heading={I18N_pickCurrent({ enGB: "Recently used" })}>
              {recentlyUsedWorkflows
                .filter(({ adHoc }) => adHoc)
                .map(({ workflowId, procedureId, workflowType, workflowName, procedureName }) =>
                  row(
                    { type: "recentlyUsed", value: { workflowId, procedureId } },
                    { workflowType, workflowName, procedureName },
                  ),
                )}
            </WF_ChooseWorkflowSection>
          </div>
        )}
        <div className="WF_ChooseWorkflow_workflows">
          {procedures.map((procedure) => (
            <WF_ChooseWorkflowSection key={procedure.id} heading={procedure.name}>
              {procedure.workflows
                .filter(({ adHoc }) => adHoc)
                .map(({ id, type, name }) =>
                  row(
                    { type: "procedureWorkflow", value: { workflowId: id, procedureId: procedure.id } },
                    { workflowType: type, workflowName: name },
                  ),
                )}
            </WF_ChooseWorkflowSection>
          ))}
        </div>
        {isEmpty({ openWorkflow, procedures, recentlyUsedWorkflows }) && (
          <p className="WF_ChooseWorkflow_no-workflows">
            {isEmpty(choices)
              ? I18N_pickCurrent({ enGB: "There are currently no workflows available, please create some" })
              : I18N_pickCurrent({ enGB: "There are currently no workflows that match this search." })}
          </p>
        )}
        {isStarting && <AppCore__ui__Pulse />}
      </AppCore__page__Page>
    </div>
  );
}

/**
 * Asked twice: with the search result, to decide whether a message is needed, and then with the
 * full choices, to tell "nothing exists" from "nothing matches".
 */
function isEmpty({ openWorkflow, procedures, recentlyUsedWorkflows }: StartChoices): boolean {
  return !openWorkflow && procedures.length === 0 && recentlyUsedWorkflows.length === 0;
}
