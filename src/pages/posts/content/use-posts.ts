import { useEffect } from "react";
import type { GuardDeps } from "../../../app-core/error/try-render.tsx";
import { PromiseState_useState } from "../../../app-core/ui/promise-state.tsx";
import { AppCore_waitForAnimationFrame, AppCore_waitForIdle } from "../../../app-core/ui/waits.ts";
import { Util_withoutDeleted } from "../../../base/util/collections.ts";
import { Post_fetchPosts } from "../../../domain/posts/fetch-posts.ts";
import type { PostView } from "../../../domain/posts/post-view.ts";

export type LoadedPosts = { posts: PostView[]; isComplete: boolean };

const readFirst = 50;
const portion = 500;

const read = async (ids: readonly string[], deps = {}) =>
  Util_withoutDeleted(await Post_fetchPosts(ids, {}, deps));

/** The posts that are on the device, for when the server fails to give the others. */
async function readStored(ids: readonly string[], failure: unknown): Promise<PostView[]> {
  const stored = await read(ids, { online: async () => false });
  if (stored.length === 0) throw failure;
  return stored;
}

/**
 * A long list of posts: the first ones at once, as many as are needed, the others while nobody waits. Deleted ones
 * are left out.
 */
export function usePosts(deps: GuardDeps, findIds: () => Promise<readonly string[]>, needed = 0) {
  const loaded = PromiseState_useState<LoadedPosts>(deps);
  // biome-ignore lint/correctness/useExhaustiveDependencies: once
  useEffect(() => {
    let isShown = true;
    const first = Math.max(needed, readFirst);
    const load = async () => {
      let ids: readonly string[] = [];
      await loaded.trigger(async () => {
        const all = await findIds();
        try {
          const posts = await read(all.slice(0, first));
          ids = all;
          return { posts, isComplete: all.length <= first };
        } catch (error) {
          return { posts: await readStored(all, error), isComplete: true };
        }
      });
      for (let from = first; from < ids.length && isShown; from += portion) {
        await AppCore_waitForAnimationFrame(); // what was read is drawn first
        await AppCore_waitForIdle();
        const more = await read(ids.slice(from, from + portion)).catch(() => []); // reported
        const isComplete = from + portion >= ids.length;
        await loaded.update(({ posts }) => ({ posts: [...posts, ...more], isComplete }));
      }
    };
    load().catch(() => {}); // reported, and shown
    return () => {
      isShown = false;
    };
  }, []);
  return loaded;
}

/** The first posts that are not deleted. */
export async function firstPosts(ids: readonly string[], count: number): Promise<PostView[]> {
  const found: PostView[] = [];
  try {
    for (let from = 0; from < ids.length && found.length < count; from += readFirst) {
      found.push(...(await read(ids.slice(from, from + readFirst))));
    }
    return found.slice(0, count);
  } catch (error) {
    return (await readStored(ids, error)).slice(0, count);
  }
}
