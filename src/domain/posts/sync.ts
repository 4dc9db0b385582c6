import { ErrorMessages } from "../../api/error-messages.ts";
import { Serv_send } from "../../api/server-methods.ts";
import { err } from "../../base/log/crash-report.ts";
import { DB_syncParams } from "../../storage/main-db/lookup.ts";
import { posts } from "../../storage/main-db/main-db.ts";
import type { SyncParams } from "../../storage/main-db/sync-params.ts";
import type { Post } from "../../storage/rows/post.ts";
import { Sync_incremental } from "../../sync/incremental.ts";
import { putRows } from "../../sync/put-rows.ts";
import { holdSession } from "../../sync/session.ts";
import { Post_changeAfterComment } from "./own-change.ts";
import { Post_fromServer, Post_toServer, type ServerPost } from "./server-post.ts";

type Failure = { id: string; reason: string };
export type PostSync = { posts: ServerPost[]; failures: Failure[]; syncTime: Date; teams: number[] };

const { outdated, dateValidity } = ErrorMessages.post;

/** Sends the posts that wait, and stores what changed on the server. Never fails. */
export function Post_sync({ incremental = Sync_incremental, send = Serv_send, report = err } = {}) {
  return incremental({
    params: DB_syncParams("syncParamsPosts"),
    tables: ["posts"],
    sync: async (cursor) => {
      const session = holdSession();
      const waiting = await posts().where({ status: "pendingSync" }).toArray();
      const ready = waiting.flatMap((post) => toSend(post, report));
      session.check();
      const answer: PostSync = await send("posts.sync", Post_syncRequest(ready, cursor));
      session.check();
      const newer = await fetchNewer(answer, send);
      const sent = new Map(ready.map((post) => [post.id, version(post)]));
      return { ...answer, posts: [...answer.posts, ...newer], sent };
    },
    write: async ({ posts: changed, failures, syncTime, sent }) => {
      await markRefused(failures, sent, syncTime);
      const refused = new Set(failures.map(({ id }) => id));
      const received = changed.flatMap((post) => Post_fromServer(post) ?? []);
      const stored = await posts().bulkGet(received.map(({ id }) => id));
      const isTaken = (post: Post) => sent.get(post.id) === version(post) && !refused.has(post.id);
      await putRows(
        posts(),
        received.flatMap((post, index) => {
          const local = stored[index];
          if (local?.status !== "pendingSync" || isTaken(local)) return post;
          // An edit that the server has not seen stays, unless the server would refuse it for this version.
          if (!post.isDeleted && version(post) < version(local)) return [];
          return Post_changeAfterComment(local, post) ?? post;
        }),
      );
    },
    // What waits to be sent is nowhere else, and the post of a report in progress is not with the others there.
    clear: () =>
      posts()
        .where("status")
        .anyOf("synced", "syncFailed")
        .filter(({ inProgress }) => !inProgress)
        .delete(),
  });
}

/** The server counts the comments. */
export function Post_syncRequest(ready: readonly ServerPost[], { lastSyncTime, teams }: SyncParams) {
  return {
    posts: ready.map(({ commentCount: _, ...post }) => post),
    lastSyncTime: lastSyncTime.toISOString(),
    teams,
    includeNewPostTypes: true,
  };
}

function toSend(post: Post, report: typeof err): ServerPost[] {
  try {
    return [Post_toServer(post)];
  } catch (error) {
    report(error, { extra: { postId: post.id } });
    return [];
  }
}

const version = ({ lastModifiedAt }: Post | ServerPost) => new Date(lastModifiedAt).getTime();

/** A change was too late for a version that this device may have had before: it will not come by itself again. */
async function fetchNewer({ posts, failures }: PostSync, send: typeof Serv_send): Promise<ServerPost[]> {
  const received = new Set(posts.map(({ id }) => id));
  const missing = failures.filter(({ id, reason }) => reason === outdated && !received.has(id));
  if (missing.length === 0) return [];
  // A failure holds up nothing else: the change is refused again next time, and so asked for again.
  const answer = await send("posts.get", { posts: missing.map(({ id }) => id) }).catch(() => undefined);
  return answer?.posts ?? [];
}

/** A refused post is shown no more. One from a device whose clock runs ahead goes again. */
async function markRefused(failures: Failure[], sent: Map<string, number>, syncTime: Date): Promise<void> {
  const reasons = new Map(failures.map(({ id, reason }) => [id, reason]));
  await posts()
    .where(":id")
    .anyOf([...reasons.keys()])
    .filter((post) => sent.get(post.id) === version(post))
    .modify((post) => {
      const reason = reasons.get(post.id);
      if (reason === dateValidity) Object.assign(post, Post_datesUntil(syncTime, post));
      else if (reason !== outdated) post.status = "syncFailed";
    });
}

/**
 * The dates that the server takes from a device whose clock runs ahead: its own time in place of later ones. The post would
 * wait until the real time has caught up. The two dates of a new one stay the same.
 */
export function Post_datesUntil(
  syncTime: Date,
  { createdAt, lastModifiedAt }: Post,
): Pick<Post, "createdAt" | "lastModifiedAt"> {
  const inPast = (date: Date) => (date < syncTime ? date : syncTime);
  return { createdAt: inPast(createdAt), lastModifiedAt: inPast(lastModifiedAt) };
}
