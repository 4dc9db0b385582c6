/*
 * Lists the comments and events of a post in the order given, once the profiles have loaded. Each
 * entry goes to the component for its kind, together with its position and what it needs to turn
 * ids into names. Apart from the drawing, a timer started on mount reports the entries as read to
 * the server and then has the notifications synced.
 */
import { useEffect, useRef } from "react";
import type { CommonDeps } from "../../../app-core/common-deps.ts";
import { AppCore__ui__Timeline } from "../../../app-core/timeline/timeline.tsx";
import { AppCore_timelinePosition } from "../../../app-core/timeline/timeline-position.ts";
import { PromiseState_useOnMount } from "../../../app-core/ui/promise-state.tsx";
import type { UserProfile } from "../../../base/store/session-records.ts";
import { Util_retry } from "../../../base/util/async.ts";
import { Util_mapBy } from "../../../base/util/collections.ts";
import { AppCore__commentTimeline__TimelineComment, type EditingComment } from "./timeline-comment.tsx";
import {
  type CommentTimelineEntry,
  Post_isCommentEntry,
  Post_isEventEntry,
  type PostEvent,
} from "./timeline-entries.ts";
import { AppCore__commentTimeline__TimelineEvent } from "./timeline-event.tsx";
import "./comments.css";

type Props = {
  deps: CommonDeps;
  /** In the order in which they are shown. */
  items: readonly CommentTimelineEntry[];
  profiles: Promise<UserProfile[]>;
  teamNames: Record<number, string>;
  userId: number | undefined;
  /**
   * Gets the id of one of the person's own comments, and is not called while a comment is being
   * edited.
   */
  onCommentActionClick: (commentId: string) => void;
  onEventClick?: (event: PostEvent) => void;
  editingCommentTextData?: EditingComment | null;
  /**
   * Only whether it is truthy counts, and only at mount.
   */
  markNotificationsAsRead?: unknown;
  syncNotifications?: () => Promise<void>;
};

/**
 * In milliseconds, counted from the mount and not from when the profiles have arrived.
 */
const shownBeforeRead = 500;

/** What was said about a post, and what happened to it. */
export function AppCore__commentTimeline__CommentTimeline(props: Props) {
  const { deps, items, userId, teamNames, onCommentActionClick, onEventClick, editingCommentTextData } =
    props;
  const people = PromiseState_useOnMount(deps, async () => {
    const profiles = await props.profiles;
    // An id without a profile gives undefined here, which the entries show as a deleted user.
    return { profiles, byId: Util_mapBy(profiles, "userId") };
  });
  useMarkAsRead(props);
  return people.render(({ profiles, byId }) => (
    <AppCore__ui__Timeline>
      {items.map((entry, at) => {
        const position = AppCore_timelinePosition(at, items.length);
        if (entry.type === "comment") {
          const { comment } = entry;
          return (
            <AppCore__commentTimeline__TimelineComment
              key={comment.id}
              {...{ deps, comment, position, profiles, editingCommentTextData }}
              profile={byId.get(comment.createdBy)}
              currentUserId={userId}
              onActionClick={onCommentActionClick}
            />
          );
        }
        // An entry of another kind is left out, though it still counts in the positions of the
        // rest.
        if (entry.type !== "event") return null;
        return (
          <AppCore__commentTimeline__TimelineEvent
            key={entry.event.id}
            {...{ deps, event: entry.event, position }}
            getProfile={(id) => byId.get(id)}
            getTeamName={(id) => teamNames[id]}
            onClick={onEventClick}
          />
        );
      })}
    </AppCore__ui__Timeline>
  ));
}

/** Marks the notifications about the post as read, unless the person leaves at once. */
function useMarkAsRead(props: Props): void {
  // The effect runs once, so its closure would keep the props of the first render. Through the ref
  // the timer sees the items as they are when it fires, including those that came in meanwhile.
  const latest = useRef(props);
  latest.current = props;
  useEffect(() => {
    if (!latest.current.markNotificationsAsRead) return;
    const timer = setTimeout(() => markAsRead(latest.current), shownBeforeRead);
    return () => clearTimeout(timer);
  }, []);
}

/**
 * The sync comes after the server has accepted the ids, and is skipped when the retries fail.
 * Nobody awaits this promise, so a failure is reported here.
 */
async function markAsRead({ deps, items, syncNotifications }: Props): Promise<void> {
  const comments = items.filter(Post_isCommentEntry).map(({ comment }) => comment.id);
  const events = items.filter(Post_isEventEntry).map(({ event }) => event.id);
  try {
    await Util_retry(5, () => deps.httpClient.markNotificationsAsRead(comments, events));
    await syncNotifications?.();
  } catch (error) {
    deps.reportError(error);
  }
}
