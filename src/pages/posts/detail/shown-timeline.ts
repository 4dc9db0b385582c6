import type { Logger } from "../../../base/log/logger.ts";
import { isDeepEqual } from "../../../engine/deep-equal.ts";
import type { CommentTimelineEntry, PostComment } from "../comments/timeline-entries.ts";

type Timeline = CommentTimelineEntry[];

/** The comments and events of a post, as the server last told them, with what this person did since. */
export function shownTimeline(fetch: () => Promise<Timeline>, show: (timeline: Timeline) => void) {
  let shown: Timeline | null = null;
  let changes = 0;
  let requests = 0;
  let newest = 0;

  const set = (timeline: Timeline) => {
    shown = timeline;
    show(timeline);
  };
  const change = (edit: (timeline: Timeline) => Timeline) => {
    changes++;
    if (shown) set(edit(shown));
  };
  const changeComment = (commentId: string, own: Partial<PostComment>) =>
    change((timeline) =>
      timeline.map((entry) =>
        entry.type === "comment" && entry.comment.id === commentId
          ? { ...entry, comment: { ...entry.comment, ...own } }
          : entry,
      ),
    );

  /** Of two requests the later one counts. Tells whether there is something to show. */
  const refresh = async (logger: Logger): Promise<boolean> => {
    const request = ++requests;
    const changesBefore = changes;
    try {
      const timeline = await fetch();
      // This person has changed something since the list was asked for: it would undo that.
      if (changes !== changesBefore) return await refresh(logger);
      if (request < newest) return true;
      newest = request;
      const isNew = !isDeepEqual(timeline, shown);
      logger.log(isNew ? "timeline changed" : "timeline unchanged");
      if (isNew) set(timeline);
    } catch (error) {
      logger.error(error);
    }
    return shown !== null;
  };

  return {
    refresh,
    add(comment: PostComment, logger: Logger): void {
      change((timeline) =>
        timeline.some((entry) => entry.type === "comment" && entry.comment.id === comment.id)
          ? timeline
          : [...timeline, { type: "comment", comment }],
      );
      if (!shown) void refresh(logger); // the server is in reach again
    },
    edit: (commentId: string, text: PostComment["text"]) => changeComment(commentId, { text }),
    remove: (commentId: string) => changeComment(commentId, { isDeleted: true }),
  };
}
