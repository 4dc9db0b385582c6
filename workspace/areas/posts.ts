/*
 * Takes in posts that clients created or changed, and hands out posts by change time, by id or as
 * ordered ids for a page. In a sync, each sent post is checked and compared with the stored one
 * before the changes are read, so what was just stored can be part of the same answer. A refused
 * post is reported by its id and does not hold up the others.
 */
import type { Post } from "../records.ts";
import { Refusal } from "../refusal.ts";
import type { Workspace } from "../workspace.ts";
import type { Area } from "./area.ts";
import { countComments } from "./comments.ts";
import { momentForTeams, teamIds } from "./syncing.ts";

export const posts = {
  "posts.sync": ({ workspace, person, body }) => {
    const failures: { id: string; reason: string }[] = [];
    for (const post of body.posts) {
      try {
        savePost(workspace, post);
      } catch (error) {
        // Only a refusal concerns the single post; any other error ends the whole request.
        if (!(error instanceof Refusal)) throw error;
        failures.push({ id: post.id, reason: error.message });
      }
    }
    const changed = workspace.tables.posts.changedSince(momentForTeams(person, body)).items;
    return {
      posts: changed.map((post) => toServerPost(workspace, post)),
      failures,
      syncTime: workspace.syncTime(),
      teams: teamIds(person),
    };
  },

  "posts.get": ({ workspace, body }) => ({
    posts: body.posts.flatMap((id: string) => {
      const post = workspace.tables.posts.get(id);
      // An unknown id adds nothing, so the answer can be shorter than the list that was asked for.
      return post ? [toServerPost(workspace, post)] : [];
    }),
  }),

  "posts.getContentPageOrder": ({ workspace, body: { target } }) => {
    const ordered = workspace.tables.posts
      .all()
      .filter((post) => !post.isDeleted && belongsTo(post, target))
      .sort((a, b) => b.lastModifiedAt.localeCompare(a.lastModifiedAt));
    // Each list keeps the newest-first order from above. A post of another type, such as "report",
    // appears in the timeline alone.
    const idsOf = (type?: string) =>
      ordered.filter((post) => !type || post.contentType === type).map(({ id }) => id);
    return {
      ordering: {
        timeline: idsOf(),
        text: idsOf("text"),
        photo: idsOf("photo"),
        file: idsOf("file"),
        video: idsOf("video"),
      },
    };
  },
} satisfies Area;

function toServerPost(workspace: Workspace, post: Post) {
  const commentCount = countComments(workspace, post.id);
  return { ...post, serverSyncTime: post.lastModifiedAt, commentCount };
}

/**
 * Modification times are compared as text, which needs one ISO format throughout. With a stored
 * post from 10:00, one from 09:00 is refused, one from 10:00 puts the stored post again, and one
 * from 11:00 is accepted unless the stored post is deleted.
 */
function savePost(workspace: Workspace, post: Post): void {
  const { posts, reports } = workspace.tables;
  checkPost(post);
  const stored = posts.get(post.id);
  // The post of a report that people still work on is not kept: sent back, it would show the report as finished.
  if (!stored && reports.find((report) => report.post === post.id)) return;
  // This has to come before the next check: a deletion that is sent twice would otherwise be
  // refused because the stored post is already deleted.
  if (stored && stored.lastModifiedAt === post.lastModifiedAt) {
    posts.put(stored); // the answer to the same change was lost: it must come back once more
    return;
  }
  if (stored && (stored.isDeleted || stored.lastModifiedAt > post.lastModifiedAt)) {
    throw new Refusal(400, "Update was rejected because it's too old or on a deleted post");
  }
  const { lastModifiedAt, lastModifiedBy, lastModifiedType } = post;
  // A comment moves only the modification fields, so the sender's copy of the content, which may
  // be older, does not overwrite the stored one.
  const isComment = stored && lastModifiedType === "commented";
  posts.put(isComment ? { ...stored, lastModifiedAt, lastModifiedBy, lastModifiedType } : post);
}

function checkPost(post: Post): void {
  const { createdAt, lastModifiedAt, lastModifiedType, isDeleted } = post;
  const refuseWhen = (wrong: boolean, message: string) => {
    if (wrong) throw new Refusal(400, message);
  };
  refuseWhen(
    (lastModifiedType === "deleted") !== isDeleted,
    '"lastModificationType" does not match "isDeleted" boolean',
  );
  refuseWhen(
    lastModifiedAt < createdAt || (lastModifiedType === "created" && lastModifiedAt !== createdAt),
    'Dates are not consistent with "lastModificationType"',
  );
  // Looking at the modification time is enough for both dates, as the check above has ruled out a
  // later creation time.
  refuseWhen(Date.parse(lastModifiedAt) > Date.now(), '"createdAt" and "lastModifiedAt" must be in the past');
  refuseWhen(
    post.unit === undefined && post.location === undefined && post.procedure === undefined,
    'Post must target a "unit", a "location" or a "procedure"',
  );
}

/**
 * The first target that is given decides, from unit to location to procedure. A post with unit 7
 * and location 2 belongs to the page of unit 7, but not to that of location 2.
 */
function belongsTo(post: Post, target: { unit?: number; location?: number; procedure?: number }): boolean {
  if (target.unit !== undefined) return post.unit === target.unit;
  if (target.location !== undefined) return post.unit === undefined && post.location === target.location;
  // A report shows on the page of its procedure even when it has a location; other posts show
  // there only without one.
  const isOfProcedure = post.contentType === "report" || post.location === undefined;
  return post.procedure === target.procedure && isOfProcedure;
}
