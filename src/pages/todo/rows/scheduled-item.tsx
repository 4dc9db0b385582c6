/*
 * Draws a row for work that can be started now. It passes what describes the work on to the active
 * DueRow and adds the remaining count and the team's badge as its children.
 */
import type { CommonDeps } from "../../../app-core/common-deps.ts";
import { Todo_RemainingOccurrences } from "../../../app-core/report/work-row.tsx";
import type { Workflow } from "../../../storage/rows/workflow.ts";
import { DueRow } from "./due-row.tsx";
import { OriginLine, type PlaceOfWork } from "./row-lines.tsx";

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
  // What stays in row goes to DueRow untouched, onClick included. The date is taken out because
  // DueRow expects it under the name dueDate.
  const { deps, date, originReportId, remainingOccurrences, teamName, ...row } = props;
  return (
    <div className="Todo_ScheduledItem">
      <DueRow
        {...row}
        mode="active"
        origin={<OriginLine deps={deps} originReportId={originReportId} withNumber />}
        dueDate={date}
      >
        <Todo_RemainingOccurrences remainingOccurrences={remainingOccurrences} />
        <quelby-team-badge name={teamName} />
      </DueRow>
    </div>
  );
}
