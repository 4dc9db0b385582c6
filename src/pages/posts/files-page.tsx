/*
 * Shows posts of the kind "file" through the shared MediaPage, which supplies the posts and the
 * route back that are passed on to the PDF list.
 */
import { I18N_pickCurrent } from "../../i18n/inline-texts.ts";
import type { RoutedPage } from "../../router/route.ts";
import { Rout_toPostFiles } from "../../router/routes/post.ts";
import { Post_PdfList } from "./content/file-list.tsx";
import { MediaPage } from "./content/media-page.tsx";

export function Post_FilesPage({ location }: RoutedPage) {
  const title = I18N_pickCurrent({ enGB: "Files" });
  return (
    <MediaPage name="Post_FilesPage" kind="file" open={Rout_toPostFiles} {...{ title, location }}>
      {(posts, routeToReturnHere) => <Post_PdfList {...{ posts, routeToReturnHere }} />}
    </MediaPage>
  );
}
