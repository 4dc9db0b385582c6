/*
 * Shows the number of comments beside an icon.
 */
import "./comments.css";

/**
 * For 0 or no count the outer div stays, but empty; without the !! React would print the 0.
 */
export function Post_CommentCount({ commentCount }: { commentCount?: number }) {
  return (
    <div className="Post_CommentCount">
      {!!commentCount && (
        <div className="Post_CommentCount_row">
          <span className="Post_CommentCount_count">{commentCount}</span>
          <quelby-icon icon-name="speech-bubble" />
        </div>
      )}
    </div>
  );
}
