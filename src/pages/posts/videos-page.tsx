/*
 * Lists videos with thumbnail, title and size, each leading to its post and from there back to
 * this place. The shared media page supplies the posts, and a filter leaves out those without an
 * uploaded video.
 */
import { UI_formatFileSize } from "../../app-core/media/file-sizes.ts";
import { UI_Thumbnail } from "../../app-core/media/thumbnail.tsx";
import { UI_LongList } from "../../app-core/ui/long-list.tsx";
import { I18N_pickCurrent } from "../../i18n/inline-texts.ts";
import type { RoutedPage } from "../../router/route.ts";
import { Rout_toPost, Rout_toPostVideos } from "../../router/routes/post.ts";
import { MediaPage } from "./content/media-page.tsx";
import { isUploadedVideo } from "./content/videos-section.tsx";

export function Post_VideosPage({ location }: RoutedPage) {
  const title = I18N_pickCurrent({ enGB: "Videos" });
  // Each row is a function that draws its item, not the item itself. Inside the rows, title is
  // that of the video and hides the page's own; a size that is not known is shown as 0.
  return (
    <MediaPage name="Post_VideosPage" kind="video" open={Rout_toPostVideos} {...{ title, location }}>
      {(posts, routeToReturnHere) => (
        <UI_LongList
          rows={posts.filter(isUploadedVideo).map(({ id, thumbnail, title, fileSizeInBytes }) => () => (
            <li key={id}>
              <button
                type="button"
                className="Post_VideosPage_video"
                onClick={() => Rout_toPost(id, routeToReturnHere)}
              >
                <UI_Thumbnail url={thumbnail ?? null} />
                <span>
                  <b>{title}</b>
                  <span>{UI_formatFileSize(fileSizeInBytes ?? 0)}</span>
                </span>
              </button>
            </li>
          ))}
        />
      )}
    </MediaPage>
  );
}
