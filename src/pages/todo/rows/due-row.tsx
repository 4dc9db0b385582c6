/*
 * Lays out a row for work still to be done: icon, title, origin, place and due time on the left,
 * and whatever the caller passes as children on the right.
 */
import type { ReactNode } from "react";
import {
  Todo_Item,
  Todo_ItemDetails,
  Todo_ItemIcon,
  Todo_ItemTitle,
  Todo_LeftItemDetails,
  Todo_RightItemDetails,
} from "../../../app-core/report/work-row.tsx";
import type { Workflow } from "../../../storage/rows/workflow.ts";
import { UI_DueTime } from "../due-time.tsx";
import { PlaceLines, type PlaceOfWork } from "./row-lines.tsx";
import "./rows.css";

type Props = PlaceOfWork & {
  onClick?: () => void;
  icon: Workflow["type"];
  /**
   * Affects the icon alone; nothing else in the row reads it.
   */
  mode: "active" | "passive" | "negative";
  title: string;
  /** Names the report that the work comes from. */
  origin?: ReactNode;
  dueDate?: Date | null;
  /** Stands at the row's end. */
  children: ReactNode;
};

/** Work that is not done yet: what, where, and until when. */
export function DueRow({ onClick, icon, mode, title, origin, dueDate, children, ...place }: Props) {
  // By now place holds just the fields of PlaceOfWork. A prop added to Props must be taken out by
  // name above, or it goes on to PlaceLines.
  return (
    <Todo_Item onClick={onClick}>
      <Todo_ItemDetails>
        <div className="Todo_LeftItemLayout">
          <Todo_ItemIcon icon={icon} mode={mode} />
          <Todo_LeftItemDetails>
            <Todo_ItemTitle title={title} />
            {origin}
            <PlaceLines {...place} />
          </Todo_LeftItemDetails>
          <UI_DueTime date={dueDate} />
        </div>
        <Todo_RightItemDetails>{children}</Todo_RightItemDetails>
      </Todo_ItemDetails>
    </Todo_Item>
  );
}
