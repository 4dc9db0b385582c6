import type { RoutedPage } from "../../router/route.ts";
import { Post_DetailPageInner } from "./detail/page.tsx";

/** Another post gets a page of its own: nothing of the last one goes on in it. */
export function Post_DetailPage(props: RoutedPage) {
  return <Post_DetailPageInner key={props.params.postId} {...props} />;
}
