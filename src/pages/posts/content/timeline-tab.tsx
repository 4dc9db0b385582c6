/*
 * Shows a target's timeline, with a button for writing a new post above it where that is allowed.
 * The ids come from the page's ordering, usePosts turns them into posts, and the inner component
 * draws the list or the notice that it is empty. The post to return to fixes how far the first
 * load and the first rendering must reach.
 */
import { Base_commonDeps } from "../../../app-core/common-deps.ts";
import { AppCore__ui__Timeline } from "../../../app-core/timeline/timeline.tsx";
import { AppCore_timelinePosition } from "../../../app-core/timeline/timeline-position.ts";
import { UI_LongList } from "../../../app-core/ui/long-list.tsx";
import { DS_getData } from "../../../base/store/get-data.ts";
import { I18N_pickCurrent } from "../../../i18n/inline-texts.ts";
import { Rout_toNewTextPost } from "../../../router/routes/post.ts";
import { OwnProfile } from "../parts/own-profile.tsx";
import type { ContentPlace } from "./content-place.ts";
import { Post_TimelinePost } from "./timeline-post.tsx";
import { type LoadedPosts, usePosts } from "./use-posts.ts";
import "../posts.css";

/** Everything that was posted on the target, below a way to write something new. */
export function Post_TimelineTab(props: ContentPlace & { canPost?: boolean }) {
  const { target, contentPageOrdering, routeToReturnHere, canPost = true } = props;
  const { timeline } = contentPageOrdering;
  // Posts are loaded at least as far as the one that the person comes back from: it is scrolled into view.
  const first = timeline.indexOf(DS_getData().postToScrollTo ?? "") + 1;
  // The number counts from one: a post at index 80 gives 81, so that post is included. An id that
  // isn't in this timeline gives 0, which asks for nothing extra.
  const loaded = usePosts(Base_commonDeps(), async () => timeline, first);
  return (
    <div className="Post_TimelineTab">
      {canPost && (
        <button type="button" className="Post_TimelineTab_new" onClick={() => Rout_toNewTextPost(target)}>
          <OwnProfile>{() => I18N_pickCurrent({ enGB: "Write a new post" })}</OwnProfile>
        </button>
      )}
      {loaded.render((list) => (
        <Timeline {...list} first={first} routeToReturnHere={routeToReturnHere} />
      ))}
    </div>
  );
}

type TimelineProps = LoadedPosts & Pick<ContentPlace, "routeToReturnHere"> & { first: number };

function Timeline({ posts, isComplete, first, routeToReturnHere }: TimelineProps) {
  // No posts so far needn't mean that there are none, for instance when the ids read up to now
  // belong to deleted posts. The notice therefore waits until loading is complete.
  if (posts.length === 0) {
    return (
      isComplete && (
        <div className="Post_TimelineTab_empty">
          <img src="res/sad-2.png" alt="" />
          <p>{I18N_pickCurrent({ enGB: "No posts to show yet" })}</p>
        </div>
      )
    );
  }
  // While more posts are to come, one extra is counted so that the lowest loaded row isn't drawn
  // as the end of the line. With 20 loaded, index 19 is the last of 20 when complete but not of
  // 21.
  const count = isComplete ? posts.length : posts.length + 1;
  return (
    <AppCore__ui__Timeline>
      <UI_LongList
        first={first}
        rows={posts.map((post, at) => () => (
          <Post_TimelinePost
            key={post.id}
            post={post}
            position={AppCore_timelinePosition(at, count)}
            routeToReturnHere={routeToReturnHere}
          />
        ))}
      />
    </AppCore__ui__Timeline>
  );
}
