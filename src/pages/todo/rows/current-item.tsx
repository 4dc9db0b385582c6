import type { CommonDeps } from "../../../app-core/common-deps.ts";
import {
  Todo_Item,
  Todo_ItemDetails,
  Todo_ItemIcon,
  Todo_ItemTitle,
  Todo_LeftItemDetails,
  Todo_RightItemDetails,
} from "../../../app-core/report/work-row.tsx";
import { Todo_ResumeIcon } from "../../../app-core/ui/resume-icon.tsx";
import { I18N_pickCurrent } from "../../../i18n/inline-texts.ts";
import type { Workflow } from "../../../storage/rows/workflow.ts";
import { UI_DueTime } from "../due-time.tsx";
import { OriginLine, PlaceLines, type PlaceOfWork, Todo_LeftItemLayout } from "./row-lines.tsx";
import "./rows.css";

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
  const { deps, onClick, date, workflowName, reportTitle, icon, originReportId } = props;
  return (
    <div className="Todo_CurrentItem">
      <Todo_Item onClick={onClick}>
        <Todo_ItemDetails>
          <Todo_LeftItemLayout>
            <Todo_ItemIcon icon={icon} mode="negative" />
            <Todo_LeftItemDetails>
              <Todo_ItemTitle title={reportTitle || workflowName} />
              <OriginLine deps={deps} originReportId={originReportId} />
              <PlaceLines {...props} />
            </Todo_LeftItemDetails>
            <UI_DueTime date={date} />
          </Todo_LeftItemLayout>
          <Todo_RightItemDetails>
            <div className="Todo_CurrentItem_resume">
              <Todo_ResumeIcon />
              <span className="Todo_CurrentItem_resumeLabel">{I18N_pickCurrent({ enGB: "Resume" })}</span>
            </div>
          </Todo_RightItemDetails>
        </Todo_ItemDetails>
      </Todo_Item>
    </div>
  );
}
