import type { CommonDeps } from "../../../app-core/common-deps.ts";
import {
  Todo_Item,
  Todo_ItemDetails,
  Todo_ItemIcon,
  Todo_ItemTitle,
  Todo_LeftItemDetails,
  Todo_RemainingOccurrences,
  Todo_RightItemDetails,
} from "../../../app-core/report/work-row.tsx";
import type { Workflow } from "../../../storage/rows/workflow.ts";
import { UI_DueTime } from "../due-time.tsx";
import { OriginLine, PlaceLines, type PlaceOfWork, Todo_LeftItemLayout } from "./row-lines.tsx";
import "./rows.css";

export type DueItem = PlaceOfWork & {
  date?: Date;
  title: string;
  icon: Workflow["type"];
  remainingOccurrences: number;
  teamName?: string;
};

type Props = DueItem & { deps: CommonDeps; onClick: () => void; originReportId?: number };

/** Work that can be started. */
export function Todo_ScheduledItem(props: Props) {
  const { deps, onClick, date, title, icon, originReportId, remainingOccurrences, teamName } = props;
  return (
    <div className="Todo_ScheduledItem">
      <Todo_Item onClick={onClick}>
        <Todo_ItemDetails>
          <Todo_LeftItemLayout>
            <Todo_ItemIcon icon={icon} mode="active" />
            <Todo_LeftItemDetails>
              <Todo_ItemTitle title={title} />
              <OriginLine deps={deps} originReportId={originReportId} withNumber />
              <PlaceLines {...props} />
            </Todo_LeftItemDetails>
            <UI_DueTime date={date} />
          </Todo_LeftItemLayout>
          <Todo_RightItemDetails>
            <Todo_RemainingOccurrences remainingOccurrences={remainingOccurrences} />
            <quelby-team-badge name={teamName} />
          </Todo_RightItemDetails>
        </Todo_ItemDetails>
      </Todo_Item>
    </div>
  );
}
