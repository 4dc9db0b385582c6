/*
 * Supplies the shared media page with what is special to photos: the title, the kind, the route
 * and an image grid that can lead back to this place.
 */
import { I18N_pickCurrent } from "../../i18n/inline-texts.ts";
import type { RoutedPage } from "../../router/route.ts";
import { Rout_toPostPhotos } from "../../router/routes/post.ts";
import { Post_ImageGrid } from "./content/image-grid.tsx";
import { MediaPage } from "./content/media-page.tsx";

export function Post_PhotoPage({ location }: RoutedPage) {
  const title = I18N_pickCurrent({ enGB: "Photos" });
  return (
    <MediaPage name="Post_PhotoPage" kind="photo" open={Rout_toPostPhotos} {...{ title, location }}>
      {(posts, routeToReturnHere) => <Post_ImageGrid {...{ posts, routeToReturnHere }} />}
    </MediaPage>
  );
}
