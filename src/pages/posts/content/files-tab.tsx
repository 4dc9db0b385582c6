/*
 * Previews a target's photos, files and videos in three sections that load independently of each
 * other. Each section reads the start of its own id list from the page's ordering, then shows the
 * posts through its render function, or a line of text when there are none. The sections for files
 * and videos read one post more than they show, and that extra post is what tells them to offer
 * the button to the full page.
 */
import type { ReactNode } from "react";
import { Base_commonDeps } from "../../../app-core/common-deps.ts";
import { Base_select } from "../../../app-core/select.tsx";
import { PromiseState_useOnMount } from "../../../app-core/ui/promise-state.tsx";
import type { PostView } from "../../../domain/posts/post-view.ts";
import { I18N_pickCurrent } from "../../../i18n/inline-texts.ts";
import type { PostTarget } from "../../../router/post-targets.ts";
import { Rout_toPostFiles, Rout_toPostPhotos, Rout_toPostVideos } from "../../../router/routes/post.ts";
import type { ContentPlace } from "./content-place.ts";
import { Post_PdfList } from "./file-list.tsx";
import { Post_ImageGrid } from "./image-grid.tsx";
import { firstPosts } from "./use-posts.ts";
import { Post_VideosSection } from "./videos-section.tsx";
import "../posts.css";

/**
 * At 375 pixels the grid has 3 columns, and from 374 down it has at most 2. Allowing a third row
 * there keeps room for six photos at 374 pixels: 2 rows of 3 become 3 rows of 2.
 */
const narrow = 374;
/** Two rows of the widest grid. */
const photosRead = 14;
/**
 * For files and videos these are both the number shown and the limit for the button: with 4 files
 * read, 3 are listed and 4 > 3 brings the button. For photos the 3 is only the limit, as the grid
 * decides how many fit, so four photos bring the button even where all four are visible.
 */
const [photosWithoutAll, filesShown, videosShown] = [3, 3, 5];

/** The photos, files and videos of the target: the first of each, with a way to all of them. */
export function Post_FilesTab(place: ContentPlace) {
  const { contentPageOrdering, routeToReturnHere } = place;
  const { photo, file, video } = contentPageOrdering;
  return (
    <div className="Post_FilesTab">
      <Section
        title={I18N_pickCurrent({ enGB: "Photos" })}
        empty={I18N_pickCurrent({ enGB: "No photos to show yet" })}
        all={I18N_pickCurrent({ enGB: "See all photos" })}
        openAll={Rout_toPostPhotos}
        read={() => firstPosts(photo, photosRead)}
        mostWithoutAll={photosWithoutAll}
        place={place}
      >
        {(posts) =>
          Base_select(
            ({ screenWidth }) => ({ maxRows: screenWidth > narrow ? 2 : 3 }),
            ({ maxRows }) => <Post_ImageGrid {...{ posts, maxRows, routeToReturnHere }} />,
          )
        }
      </Section>
      <Section
        title={I18N_pickCurrent({ enGB: "Files" })}
        empty={I18N_pickCurrent({ enGB: "No files to show yet" })}
        all={I18N_pickCurrent({ enGB: "See all files" })}
        openAll={Rout_toPostFiles}
        read={() => firstPosts(file, filesShown + 1)}
        mostWithoutAll={filesShown}
        place={place}
      >
        {(posts) => <Post_PdfList posts={posts.slice(0, filesShown)} routeToReturnHere={routeToReturnHere} />}
      </Section>
      <Section
        title={I18N_pickCurrent({ enGB: "Videos" })}
        empty={I18N_pickCurrent({ enGB: "No videos to show yet" })}
        all={I18N_pickCurrent({ enGB: "See all videos" })}
        openAll={Rout_toPostVideos}
        read={() => firstPosts(video, videosShown + 1)}
        mostWithoutAll={videosShown}
        place={place}
      >
        {(posts) => (
          <Post_VideosSection posts={posts.slice(0, videosShown)} routeToReturnHere={routeToReturnHere} />
        )}
      </Section>
    </div>
  );
}

type SectionProps = {
  title: string;
  empty: string;
  all: string;
  openAll: (target: PostTarget) => void;
  /**
   * Must ask for more than mostWithoutAll posts, or the button can't appear.
   */
  read: () => Promise<PostView[]>;
  /** With more posts than this there is a button that leads to all of them. */
  mostWithoutAll: number;
  place: ContentPlace;
  children: (posts: PostView[]) => ReactNode;
};

/**
 * The heading stands outside the loaded part, so it is there before the posts are. The children
 * function is called only with at least one post.
 */
function Section({ title, empty, all, openAll, read, mostWithoutAll, place, children }: SectionProps) {
  const loaded = PromiseState_useOnMount(Base_commonDeps(), read);
  return (
    <section className="Post_FilesTab_section">
      <h2>{title}</h2>
      {loaded.render((posts) => (
        <>
          {posts.length > 0 ? children(posts) : <p className="Post_FilesTab_none">{empty}</p>}
          {posts.length > mostWithoutAll && (
            <button type="button" className="Post_FilesTab_all" onClick={() => openAll(place.target)}>
              {all}
            </button>
          )}
        </>
      ))}
    </section>
  );
}
