/*
 * Draws the two building blocks of the chooser: a section with a heading, and a row for one
 * workflow. Neither keeps a selection; the row gets its mark and its click handler from the
 * caller.
 */
import { type ReactNode, useId } from "react";
import { classNames } from "../../../app-core/class-names.ts";
import {
  Todo_Item,
  Todo_ItemDetails,
  Todo_ItemIcon,
  Todo_ItemSubtitle,
  Todo_ItemTitle,
  Todo_LeftItemDetails,
} from "../../../app-core/report/work-row.tsx";
import type { Workflow } from "../../../storage/rows/workflow.ts";

export function WF_ChooseWorkflowSection({ heading, children }: { heading: string; children: ReactNode }) {
  // Ties the section to its heading, which gives the region its accessible name. Several sections
  // share the page, so a fixed id would clash.
  const id = useId();
  return (
    <section className="WF_ChooseWorkflowSection" aria-labelledby={id}>
      <h2 className="WF_ChooseWorkflowSection_heading" id={id}>
        {heading}
      </h2>
      <div className="WF_ChooseWorkflowSection_content">{children}</div>
    </section>
  );
}

type ItemProps = {
  selected: boolean;
  workflowType: Workflow["type"];
  workflowName: string;
  /**
   * Left out under a procedure's own heading, where it would only repeat it.
   */
  procedureName?: string;
  onClick: () => void;
};

export function WF_WorkflowItem({ selected, workflowType, workflowName, procedureName, onClick }: ItemProps) {
  return (
    <div className={classNames("WF_WorkflowItem", selected && "WF_WorkflowItem-selected")}>
      <Todo_Item onClick={onClick}>
        <Todo_ItemIcon icon={workflowType} mode="active" />
        <Todo_ItemDetails>
          <Todo_LeftItemDetails>
            <Todo_ItemTitle title={workflowName} />
            <Todo_ItemSubtitle subtitle={procedureName} />
          </Todo_LeftItemDetails>
        </Todo_ItemDetails>
      </Todo_Item>
    </div>
  );
}
