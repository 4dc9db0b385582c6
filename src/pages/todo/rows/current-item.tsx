/*
 * Draws a row for begun work by filling in DueRow: it picks the title, sets the negative mode,
 * adds the line of origin and puts a Resume label at the row's end.
 */
import type { CommonDeps } from "../../../app-core/common-deps.ts";
import { Todo_ResumeIcon } from "../../../app-core/ui/resume-icon.tsx";
import { I18N_pickCurrent } from "../../../i18n/inline-texts.ts";
import type { Workflow } from "../../../storage/rows/workflow.ts";
import { DueRow } from "./due-row.tsx";
import { OriginLine, type PlaceOfWork } from "./row-lines.tsx";

type Props = PlaceOfWork & {
  deps: CommonDeps;
  onClick: () => void;
  date?: Date | null;
  workflowName: string;
  reportTitle?: string | null;
  icon: Workflow["type"];
  originReportId?: number | null;
};

/** Work that was begun. */
export function Todo_CurrentItem(props: Props) {
  // What stays in row is onClick, icon and the place fields, which DueRow takes under the same
  // names. An empty reportTitle gives way to workflowName just as a missing one does.
  const { deps, date, workflowName, reportTitle, originReportId, ...row } = props;
  return (
    <div className="Todo_CurrentItem">
      <DueRow
        {...row}
        mode="negative"
        title={reportTitle || workflowName}
        origin={<OriginLine deps={deps} originReportId={originReportId} />}
        dueDate={date}
      >
        <div className="Todo_CurrentItem_resume">
          <Todo_ResumeIcon />
          <span className="Todo_CurrentItem_resumeLabel">{I18N_pickCurrent({ enGB: "Resume" })}</span>
        </div>
      </DueRow>
    </div>
  );
}
