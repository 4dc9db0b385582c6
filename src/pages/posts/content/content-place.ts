import type { ContentPageOrdering } from "../../../domain/posts/content-order.ts";
import type { PostTarget } from "../../../router/post-targets.ts";

/** The page on which a target's posts are shown, as its tabs know it. */
export type ContentPlace = {
  target: PostTarget;
  contentPageOrdering: ContentPageOrdering;
  /** Opens the page again, after a look at a post. */
  routeToReturnHere: () => void;
};
