/*
 * Works out the ids of a target's posts in display order, as one timeline and one list for each
 * kind. The server's order is preferred, and posts that still wait on the device are put in front
 * of it. When the server is out of reach, too slow or failing, the same lists are built from the
 * local table instead. Both ways share one rule for what belongs to a target and one comparison of
 * dates.
 */
import { isOnline } from "../../api/is-online.ts";
import { Serv_send } from "../../api/server-methods.ts";
import { simpleError } from "../../base/log/crash-report.ts";
import { Util_withTimeout } from "../../base/util/async.ts";
import { Util_sorted } from "../../base/util/collections.ts";
import { Post_isLocationTarget, Post_isUnitTarget, type PostTarget } from "../../router/post-targets.ts";
import { posts } from "../../storage/main-db/main-db.ts";
import type { Post } from "../../storage/rows/post.ts";
import { Post_longestWait } from "./fetch-posts.ts";
import { Post_isInProgressReportPost } from "./server-post.ts";
import { Post_fieldsToTarget } from "./target-fields.ts";

/**
 * `Kind` and the page ordering derive from this list, so a new entry makes the compiler ask for
 * its list in both returned objects.
 */
const kinds = ["text", "photo", "file", "video"] as const;
type Kind = (typeof kinds)[number];

/** The ids of a target's posts in the order in which they are shown: all of them, and those of a kind. */
export type ContentPageOrdering = Record<"timeline" | Kind, string[]>;

const collaborators = {
  online: isOnline,
  send: Serv_send,
  report: simpleError,
  longestWait: Post_longestWait,
};

/** The server's order, behind what waits on this device; without the server the device's own. Never fails. */
export async function Post_fetchContentPageOrdering(
  target: PostTarget,
  deps: Partial<typeof collaborators> = {},
): Promise<ContentPageOrdering | undefined> {
  // What a caller passes replaces the default of the same name; the rest stay.
  const { online, send, report, longestWait } = { ...collaborators, ...deps };
  const askServer = async (): Promise<ContentPageOrdering | null> =>
    (await online()) ? (await send("posts.getContentPageOrder", { target: compact(target) })).ordering : null;
  try {
    // Being offline gives null, and a failure or timeout gives undefined once it is reported. Both
    // lead to the device's own order.
    const ordering = await Util_withTimeout(longestWait, askServer).catch((error) => void report(error));
    return ordering ? withWaitingPosts(ordering, target) : await offlineOrdering(target);
  } catch (error) {
    // Reached when the device's own table cannot be read, so callers must cope with undefined.
    report(error);
    return undefined;
  }
}

/**
 * Only null and undefined become -1, the mark for "none"; a location 0 stays a real one.
 */
const compact = ({ unit, location, workflow, procedure }: PostTarget) =>
  Post_fieldsToTarget({
    unit: unit ?? -1,
    location: location ?? -1,
    workflow: workflow ?? -1,
    procedure: procedure ?? -1,
  });

/** Newest first. */
async function withWaitingPosts(
  ordering: ContentPageOrdering,
  target: PostTarget,
): Promise<ContentPageOrdering> {
  const waiting = await posts()
    .where("status")
    .anyOf("pendingReportUpload", "pendingSync", "pendingFileUpload")
    .filter((post) => belongsTo(post, target) && !Post_isInProgressReportPost(post))
    .toArray();
  const newestFirst = Util_sorted(waiting, byTime).reverse();
  const inFront = (ids: string[], kind?: Kind) => {
    const own = newestFirst.filter(({ contentType }) => !kind || contentType === kind).map(({ id }) => id);
    // A set keeps the first place of an id. With own `new, edited` and the server's `a, edited, b`
    // this gives `new, edited, a, b`, so an edited post moves up and is not shown twice.
    return [...new Set([...own, ...ids])];
  };
  return {
    timeline: inFront(ordering.timeline),
    text: inFront(ordering.text, "text"),
    photo: inFront(ordering.photo, "photo"),
    file: inFront(ordering.file, "file"),
    video: inFront(ordering.video, "video"),
  };
}

async function offlineOrdering(target: PostTarget): Promise<ContentPageOrdering> {
  // Filtered only here: the database would go through them one by one.
  const found = (await candidates(target).toArray()).filter(
    (post) =>
      belongsTo(post, target) &&
      !post.isDeleted &&
      post.status !== "syncFailed" &&
      !Post_isInProgressReportPost(post),
  );
  // Read by their ids: of equal times the greater id comes first.
  const timeline = Util_sorted(found, byTime).reverse();
  // Counts the fields in which post and target agree. For unit 12, location 7, workflow 3, a post
  // with all three scores 3. Values of 0 or less don't count, or two missing fields would pass as
  // a match.
  const relevance = (post: Post) =>
    (["unit", "location", "workflow", "procedure"] as const).filter(
      (field) => (target[field] ?? 0) > 0 && target[field] === post[field],
    ).length;
  const ofKind = (kind: Kind) =>
    Util_sorted(
      timeline.filter(({ contentType }) => contentType === kind),
      (one, other) => relevance(other) - relevance(one),
    );
  const ids = (list: Post[]) => list.map(({ id }) => id);
  return {
    timeline: ids(timeline),
    text: ids(ofKind("text")),
    photo: ids(ofKind("photo")),
    file: ids(ofKind("file")),
    video: ids(ofKind("video")),
  };
}

/**
 * Only a first, coarse choice by index; `belongsTo` must accept whatever it lets through.
 */
function candidates(target: PostTarget) {
  if (Post_isUnitTarget(target)) return posts().where({ unit: target.unit });
  if (Post_isLocationTarget(target)) return posts().where({ unit: -1, location: target.location });
  return posts().where({ procedure: target.procedure });
}

/**
 * The unit decides before the location, and that before the procedure. Procedure 5 shows a report
 * made at location 8, but not a text written at location 7.
 */
function belongsTo({ unit, location, procedure, contentType }: Post, target: PostTarget): boolean {
  if (Post_isUnitTarget(target)) return unit === target.unit;
  if (Post_isLocationTarget(target)) return unit === -1 && location === target.location;
  return procedure === target.procedure && (contentType === "report" || location === -1);
}

const byTime = (one: Post, other: Post) => Number(one.lastModifiedAt) - Number(other.lastModifiedAt);
