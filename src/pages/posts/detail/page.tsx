/*
 * Puts together the page of one post: top bar, content, comment count, comments, and the box for
 * new ones in the footer. The post and its timeline are loaded separately, so the comment area
 * does not wait for the post. Counter, comment area and comment box share one timeline object, and
 * thus show the same state. Title, footer and options appear only once a post has been found; if
 * there is none, the person is led on to the page for things not found.
 */
import { type ReactNode, useEffect, useState } from "react";
import { Base_commonDeps } from "../../../app-core/common-deps.ts";
import { AppCore__page__Page } from "../../../app-core/page/page.tsx";
import { AppCore__page__TopBar } from "../../../app-core/page/top-bar.tsx";
import {
  AppCore__page__TopBarBackButton,
  AppCore__page__TopBarOptionsButton,
} from "../../../app-core/page/top-bar-buttons.tsx";
import { AppCore__ui__GoOn } from "../../../app-core/ui/go-on.tsx";
import { simpleError } from "../../../base/log/crash-report.ts";
import { DS_setData } from "../../../base/store/data-store.ts";
import { Noti_markPostAsRead } from "../../../domain/posts/notifications.ts";
import { Rout_toNotFound } from "../../../router/navigate.ts";
import type { RoutedPage } from "../../../router/route.ts";
import { Rout_toPost } from "../../../router/routes/post.ts";
import { Rout_toSearch } from "../../../router/routes/search.ts";
import { useWayBack } from "../../../router/way-back.ts";
import { posts, userProfiles } from "../../../storage/main-db/main-db.ts";
import { DB_update } from "../../../storage/main-db/update.ts";
import { Post_CommentCount } from "../comments/comment-count.tsx";
import type { CommentTimelineEntry } from "../comments/timeline-entries.ts";
import { CommentArea } from "./comment-area.tsx";
import { CommentBox } from "./comment-box.tsx";
import { PostContent } from "./post-content.tsx";
import { isOwnPost, PostOptions } from "./post-options.tsx";
import { Post_PreviousReportBanner } from "./previous-report-banner.tsx";
import { ReportContent, uploadedReport } from "./report-content.tsx";
import { PostTitle } from "./title.tsx";
import { type ShownPost, usePost } from "./use-post.ts";
import { useTimeline } from "./use-timeline.ts";
import { commentWriter } from "./write-comment.ts";
import "../posts.css";

/** One post with what was said about it, and the box to say more. */
export function Post_DetailPageInner({ params, location }: RoutedPage) {
  const postId = params.postId!;
  const { markNotficationsAsRead, previousReport } = location.query; // the address spells it so
  const deps = Base_commonDeps();
  const { goBack, returnHere } = useWayBack((back) => Rout_toPost(postId, back), Rout_toSearch);
  const loaded = usePost(deps, postId);
  const timeline = useTimeline(postId);
  // The initialiser runs once, when the page is mounted, so the profiles are read a single time.
  // What is shared is the promise: the comment area and the comment box each wait for it
  // themselves.
  const [profiles] = useState(() => userProfiles().toArray());
  // Made once and bound to the first `postId`. This relies on `Post_DetailPage`, whose key mounts
  // a new page for another post.
  const [writer] = useState(() => commentWriter(postId));
  const [isChoosing, setIsChoosing] = useState(false);
  // Remembers this post as the one to scroll to. Choosing a tab through `usePageTab` sets it back
  // to null.
  useEffect(() => DS_setData("PostDetailPageLoaded", () => ({ postToScrollTo: postId })), [postId]);

  const changeStatus = async (reportStatus: number) => {
    // The page shows the new status first, then the row on the device is changed, and then the
    // timeline is fetched again. If the write fails, there is no refresh. A missing post stays
    // missing, as the `&&` passes it through.
    await loaded.update((shown) => shown && { ...shown, post: { ...shown.post, reportStatus } });
    await DB_update(posts(), postId, { reportStatus });
    await timeline.refresh("Post_DetailPage.statusChange");
  };
  // Loading can succeed without finding a post. Nothing is drawn here in that case; `NotFound`
  // below deals with it.
  const renderShown = (render: (shown: ShownPost) => ReactNode) =>
    loaded.render((shown) => shown && render(shown));

  // Empty while the post is loading as well as when it is gone. Only together with `hasResolved()`
  // does it tell that there is no such post.
  const shown = loaded.maybeGet();
  // Decides both on the button in the top bar and on whether `PostOptions` is mounted, so that
  // neither appears without the other.
  const hasOptions = shown && isOwnPost(shown.post);
  return (
    <div className="Post_DetailPage">
      <AppCore__page__Page
        deps={deps}
        header={
          <AppCore__page__TopBar
            deps={deps}
            leftButton={<AppCore__page__TopBarBackButton onClick={goBack} />}
            rightButton={
              hasOptions && <AppCore__page__TopBarOptionsButton onClick={() => setIsChoosing(true)} />
            }
          >
            {shown && <PostTitle {...shown} />}
          </AppCore__page__TopBar>
        }
        footer={renderShown(({ post }) => <CommentBox {...{ post, profiles, timeline, writer }} />)}
      >
        {loaded.hasResolved() && !shown && <NotFound postId={markNotficationsAsRead && postId} />}
        {previousReport && <Post_PreviousReportBanner flowContinuationId={previousReport} />}
        <div className="Post_DetailPage_body">
          {renderShown((found) =>
            found.post.contentType === "report" ? (
              <ReportContent shown={found} routeToReturnHere={returnHere} onStatusChange={changeStatus} />
            ) : (
              <PostContent post={found.post} />
            ),
          )}
          <Post_CommentCount commentCount={countComments(timeline.timeline)} />
          <hr />
          <CommentArea
            timeline={timeline}
            profiles={profiles}
            report={shown && uploadedReport(shown.post)}
            routeToReturnHere={returnHere}
            markNotificationsAsRead={markNotficationsAsRead}
          />
        </div>
      </AppCore__page__Page>
      {hasOptions && (
        <PostOptions
          post={shown.post}
          isOpen={isChoosing}
          onClose={() => setIsChoosing(false)}
          goBack={goBack}
        />
      )}
    </div>
  );
}

/** With `postId` a notification has led here. If the post is gone it is marked as read, or it would be unread for ever. */
function NotFound({ postId }: { postId?: string }) {
  // Marking as read is not waited for, and a failure is only logged: the person is led on either
  // way. Without a `postId` nothing is marked.
  const leadOn = () => {
    if (postId) Noti_markPostAsRead(postId).catch(simpleError);
    Rout_toNotFound();
  };
  // The navigation is handed to a component and not called here, because rendering must have no
  // side effects.
  return <AppCore__ui__GoOn to={leadOn} />;
}

/**
 * The timeline holds other entries besides comments, and deleted comments stay in it. Two
 * comments, one of them deleted, and one action event give 1; a timeline that has not loaded gives
 * 0.
 */
function countComments(timeline: CommentTimelineEntry[] | null): number {
  return (timeline ?? []).filter((entry) => entry.type === "comment" && !entry.comment.isDeleted).length;
}
