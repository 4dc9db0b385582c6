/*
 * Loads the ordering of a target's posts and hands it to whichever tab is being rendered. The hook
 * returns a function that completes the place with the ordering, so a tab's own code runs only
 * once the ordering is there.
 */
import type { ReactNode } from "react";
import type { GuardDeps } from "../../../app-core/error/try-render.tsx";
import { PromiseState_useOnMount } from "../../../app-core/ui/promise-state.tsx";
import {
  type ContentPageOrdering,
  Post_fetchContentPageOrdering,
} from "../../../domain/posts/content-order.ts";
import type { PostTarget } from "../../../router/post-targets.ts";
import type { ContentPlace } from "./content-place.ts";

/** The order of the target's posts, read once for the page: its tabs all go by it. */
export function useOrderedContent(
  deps: GuardDeps,
  place: Omit<ContentPlace, "contentPageOrdering">,
): (renderTab: (place: ContentPlace) => ReactNode) => ReactNode {
  const ordering = PromiseState_useOnMount(deps, () => readOrdering(place.target));
  return (renderTab) =>
    ordering.render((contentPageOrdering) => renderTab({ ...place, contentPageOrdering }));
}

/**
 * Rejects when there is no ordering, so callers never have to handle a missing one.
 */
export async function readOrdering(target: PostTarget): Promise<ContentPageOrdering> {
  const ordering = await Post_fetchContentPageOrdering(target);
  if (!ordering) throw new Error("The order of the posts is not known");
  return ordering;
}
