/*
 * Shows the posts that are files as a list of buttons, where a tap opens the post and passes on
 * the way back to the current page.
 */
import { UI_FileButton } from "../../../app-core/media/file-button.tsx";
import { UI_LongList } from "../../../app-core/ui/long-list.tsx";
import type { PostView } from "../../../domain/posts/post-view.ts";
import { Rout_toPost } from "../../../router/routes/post.ts";
import "../posts.css";

type Props = { posts: readonly PostView[]; routeToReturnHere: () => void };

export function Post_PdfList({ posts, routeToReturnHere }: Props) {
  // Callers may pass a mixed list, as posts of other kinds are dropped here. A missing title
  // becomes an empty name and a missing size becomes 0.
  const files = posts.filter(({ contentType }) => contentType === "file");
  return (
    <UI_LongList
      className="Post_FilesTab_pdfs"
      rows={files.map(({ id, title, fileSizeInBytes, mimeType }) => () => (
        <li key={id}>
          <button
            type="button"
            className="Post_FilesTab_pdf-button"
            onClick={() => Rout_toPost(id, routeToReturnHere)}
          >
            <UI_FileButton fileName={title ?? ""} fileSize={fileSizeInBytes ?? 0} mimeType={mimeType} />
          </button>
        </li>
      ))}
    />
  );
}
