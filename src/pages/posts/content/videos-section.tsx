/*
 * Shows the uploaded videos among the given posts as a row of thumbnails that scrolls sideways. A
 * click on one opens its post and hands on the way back to the page that holds the row.
 */
import { UI_Thumbnail } from "../../../app-core/media/thumbnail.tsx";
import { UI_SideScrollList } from "../../../app-core/ui/side-scroll-list.tsx";
import type { PostView } from "../../../domain/posts/post-view.ts";
import { I18N_pickCurrent } from "../../../i18n/inline-texts.ts";
import { Rout_toPost } from "../../../router/routes/post.ts";

type Props = { posts: readonly PostView[]; routeToReturnHere: () => void };

/**
 * Leaves out a video whose file still waits to be uploaded. Any other status, "synced" for
 * example, lets it through.
 */
export function isUploadedVideo({ contentType, status }: PostView): boolean {
  return contentType === "video" && status !== "pendingFileUpload";
}

export function Post_VideosSection({ posts, routeToReturnHere }: Props) {
  return (
    <UI_SideScrollList
      elements={posts.filter(isUploadedVideo).map(({ id, title, thumbnail }) => (
        <button
          key={id}
          type="button"
          className="Post_FilesTab_video"
          aria-label={title || I18N_pickCurrent({ enGB: "Video" })}
          onClick={() => Rout_toPost(id, routeToReturnHere)}
        >
          <UI_Thumbnail url={thumbnail ?? null} />
        </button>
      ))}
    />
  );
}
