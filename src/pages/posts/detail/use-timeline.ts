/*
 * Connects shownTimeline to React and the server. The store pushes its lists into state through
 * setTimeline, while refreshes come from the mount, a 30 second timer and finished syncs.
 */
import { useEffect, useState } from "react";
import { httpClient } from "../../../api/service.ts";
import { createLogger } from "../../../base/log/create-logger.ts";
import { Util_second } from "../../../base/util/time.ts";
import type { CommentTimelineEntry, PostComment } from "../comments/timeline-entries.ts";
import { shownTimeline } from "./shown-timeline.ts";
import { useAfterSync } from "./use-after-sync.ts";

const version = 2;
const pause = 30 * Util_second;

/** The comments and events of a post, kept current while the page shows. Null until the server has told them. */
export function useTimeline(postId: string) {
  const [timeline, setTimeline] = useState<CommentTimelineEntry[] | null>(null);
  const [isUnreachable, setIsUnreachable] = useState(false);
  // Created in a state initializer, so one store, with its counters and the person's own changes,
  // lasts across renders.
  const [store] = useState(() =>
    shownTimeline(
      async () =>
        (await httpClient.getCommentTimeline(postId, version, true)).timeline as CommentTimelineEntry[],
      setTimeline,
    ),
  );
  // The store gives false when it has no list to show; a failed refresh over an older list does
  // not count as unreachable.
  const refresh = async (logGroup: string) =>
    setIsUnreachable(!(await store.refresh(createLogger(logGroup))));
  // biome-ignore lint/correctness/useExhaustiveDependencies: once
  useEffect(() => {
    refresh("Post_DetailPage.componentDidMount");
    const timer = setInterval(refresh, pause, "Post_DetailPage interval");
    return () => clearInterval(timer);
  }, []);
  useAfterSync(() => refresh("Post_DetailPage.onDataChange"));
  const add = (comment: PostComment) => store.add(comment, createLogger("Post_DetailPage.comment"));
  // refresh and add must come after the spread: they replace the store's own, which expect a
  // logger.
  return { ...store, timeline, isUnreachable, refresh, add };
}

export type PostTimeline = ReturnType<typeof useTimeline>;
