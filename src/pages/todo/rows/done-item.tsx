import type { CommonDeps } from "../../../app-core/common-deps.ts";
import {
  Todo_Item,
  Todo_ItemDetails,
  Todo_ItemIcon,
  Todo_ItemTitle,
  Todo_LeftItemDetails,
  Todo_RightItemDetails,
} from "../../../app-core/report/work-row.tsx";
import { Todo_LightningIcon } from "../../../app-core/ui/lightning-icon.tsx";
import type { Workflow } from "../../../storage/rows/workflow.ts";
import { CalendarTime } from "./calendar-time.tsx";
import { OriginLine, PlaceLines, type PlaceOfWork } from "./row-lines.tsx";
import "./rows.css";

type Props = PlaceOfWork & {
  deps: CommonDeps;
  /**
   * May be missing, for a report that opens nothing; it is then passed on as undefined.
   */
  onClick?: () => void;
  date: Date;
  workflowName?: string | null;
  icon?: Workflow["type"];
  originReportId?: number | null;
  commentCount: number;
  /**
   * This and actionsCompleted count only as a pair: with one of them missing, Status leaves the
   * fraction out.
   */
  actionsCreated?: number;
  actionsCompleted?: number;
  teamDoneForName?: string;
};

export function Todo_DoneItem(props: Props) {
  const { deps, onClick, date, workflowName, icon, originReportId, teamDoneForName } = props;
  return (
    <div className="Todo_DoneItem">
      <Todo_Item onClick={onClick}>
        <Todo_ItemIcon icon={icon} mode="active" />
        <Todo_ItemDetails>
          <Todo_LeftItemDetails>
            <CalendarTime className="Todo_DoneItem_time" date={date} />
            <Todo_ItemTitle title={workflowName} />
            <OriginLine deps={deps} originReportId={originReportId} />
            <PlaceLines {...props} />
            <Status {...props} />
          </Todo_LeftItemDetails>
          {teamDoneForName && (
            <div className="Todo_DoneItem_teamName">
              <Todo_RightItemDetails>
                <quelby-team-badge name={teamDoneForName} />
              </Todo_RightItemDetails>
            </div>
          )}
        </Todo_ItemDetails>
      </Todo_Item>
    </div>
  );
}

/** How many comments there are, and how many of the actions raised are done. */
function Status({ commentCount, actionsCreated, actionsCompleted }: Props) {
  // The counts are compared with null and not tested for truth, so zero still shows: 0 completed
  // of 3 created gives "0/3", and 0 of 0 gives "0/0". The number of comments is drawn in every
  // case, also when it is 0.
  return (
    <div className="Todo_DoneItem_status">
      <span>
        {commentCount}
        <SpeechBubble />
      </span>
      {actionsCompleted != null && actionsCreated != null && (
        <span>
          {`${actionsCompleted}/${actionsCreated}`}
          <Todo_LightningIcon />
        </span>
      )}
    </div>
  );
}

/**
 * The drawing is hidden from screen readers, which are left with the bare number beside it.
 */
function SpeechBubble() {
  return (
    <svg width="23" height="26" viewBox="0 0 23 26" fill="none" stroke="#4F5B68" aria-hidden="true">
      <path
        strokeWidth="1.8"
        strokeLinejoin="round"
        d="M3.5 4h16A1.5 1.5 0 0 1 21 5.5v11a1.5 1.5 0 0 1-1.5 1.5H11l-5 4.5V18H3.5A1.5 1.5 0 0 1 2 16.5v-11A1.5 1.5 0 0 1 3.5 4z"
      />
    </svg>
  );
}
