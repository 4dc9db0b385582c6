/*
 * Draws one comment: the writer's circle, name and age on top, then either the text or a notice
 * that the comment was deleted. Everything comes in through a single prop and nothing is kept
 * here; the age renews itself because UI_TimeAgo runs its own timer.
 */
import { UI_Icon } from "../../app-core/ui/icon.tsx";
import { UI_splitLines } from "../../app-core/ui/split-lines.tsx";
import type { ProfileCircleColor } from "../../base/store/session-records.ts";
import { I18N_pickCurrent } from "../../i18n/inline-texts.ts";
import { UI_TimeAgo } from "./time-ago.tsx";
import "./playground.css";

type PlainComment = {
  /**
   * The name is used twice, as the visible line and as an attribute of the circle, so both change
   * together.
   */
  createdBy: { name: string; profileCircleColor: ProfileCircleColor };
  createdAt: Date;
  text: string;
  /**
   * Decides what stands below the author: when true the text is not drawn, even if it is still
   * filled in, while name, circle and age stay.
   */
  isDeleted: boolean;
};

export function Post_Comment(props: { comment: PlainComment }) {
  const { createdBy, createdAt, isDeleted, text } = props.comment;
  return (
    <div className="Post_Comment">
      <div className="Post_Comment_inner">
        <div className="Post_Comment_author">
          <quelby-profile-circle
            className="Post_Comment_profile-circle"
            name={createdBy.name}
            color={createdBy.profileCircleColor}
          />
          <div className="Post_Comment_column">
            <div className="Post_Comment_author-name">{createdBy.name}</div>
            <div className="Post_Comment_timeAgo">
              <UI_TimeAgo time={createdAt} />
            </div>
          </div>
        </div>
        {isDeleted ? (
          <div className="Post_Comment_deleted">
            <div className="Post_Comment_deleted-icon">{UI_Icon("trash")}</div>
            <div className="Post_Comment_deleted-message">
              {I18N_pickCurrent({ enGB: "The comment has been deleted." })}
            </div>
          </div>
        ) : (
          <div className="Post_Comment_body">{UI_splitLines(text)}</div>
        )}
      </div>
    </div>
  );
}
