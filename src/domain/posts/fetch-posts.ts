import { isOnline } from "../../api/is-online.ts";
import { Serv_send } from "../../api/server-methods.ts";
import { err } from "../../base/log/crash-report.ts";
import { Util_withTimeout } from "../../base/util/async.ts";
import { Util_compact, Util_mapBy } from "../../base/util/collections.ts";
import { Util_second } from "../../base/util/time.ts";
import { posts } from "../../storage/main-db/main-db.ts";
import type { Post } from "../../storage/rows/post.ts";
import { Post_toPostView, type PostView } from "./post-view.ts";
import { Post_fromServer, Post_isInProgressReportPost } from "./server-post.ts";

/** So long people wait for the server before they see what the device has. */
export const Post_longestWait = 5 * Util_second;

const collaborators = { online: isOnline, send: Serv_send, report: err, longestWait: Post_longestWait };
type Collaborators = typeof collaborators;

/**
 * The posts with those ids, in their order. The server is asked for what the device lacks. What neither has is left
 * out, and so are reports in progress, unless they are asked for.
 */
export async function Post_fetchPosts(
  ids: readonly string[],
  { includeInProgress = false } = {},
  deps: Partial<Collaborators> = {},
): Promise<PostView[]> {
  const use = { ...collaborators, ...deps };
  try {
    const stored = Util_compact(await posts().bulkGet([...ids]));
    const local = stored.filter(
      (post) => post.status !== "syncFailed" && (includeInProgress || !Post_isInProgressReportPost(post)),
    );
    const known = Util_mapBy(local, "id");
    const missing = ids.filter((id) => !known.has(id));
    for (const post of await fetchMissing(missing, local.length > 0, use)) known.set(post.id, post);
    return await Post_toPostView(Util_compact(ids.map((id) => known.get(id))));
  } catch (error) {
    use.report(error);
    throw error;
  }
}

/** What the device has is shown without them, if need be. */
async function fetchMissing(ids: string[], hasOthers: boolean, use: Collaborators): Promise<Post[]> {
  if (ids.length === 0) return [];
  try {
    const received = await Util_withTimeout(use.longestWait, async () =>
      (await use.online()) ? (await use.send("posts.get", { posts: ids })).posts : [],
    );
    const fetched: Post[] = received.flatMap((post: any) => Post_fromServer(post) ?? []);
    await store(fetched, use);
    return fetched;
  } catch (error) {
    if (!hasOthers) throw error;
    use.report(error);
    return [];
  }
}

/** What was written on the device meanwhile stays, and so does the post of a report in progress. */
async function store(fetched: Post[], { report }: Collaborators): Promise<void> {
  try {
    await posts().db.transaction("rw", posts(), async () => {
      const stored = await posts().bulkGet(fetched.map(({ id }) => id));
      const isFree = (post?: Post) =>
        !post || post.status === "syncFailed" || (post.status === "synced" && !post.inProgress);
      await posts().bulkPut(fetched.filter((_, at) => isFree(stored[at])));
    });
  } catch (error) {
    const { failures } = error as { failures?: unknown };
    report(new Error("Failed to write fetched posts to disk", { cause: error }), { extra: { failures } });
  }
}
