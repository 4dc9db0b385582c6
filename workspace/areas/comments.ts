/*
 * Keeps the comments on posts, and builds the timeline on which a post's comments and events stand
 * together. Adding, editing and removing a comment all end in renewing its post. A new comment
 * also leads to notifications, while edits and removals go through one shared check of who wrote
 * the comment. A removal only sets a flag, so the row stays in the table.
 */
import type { Comment } from "../records.ts";
import { existing, Refusal } from "../refusal.ts";
import type { Workspace } from "../workspace.ts";
import type { Area, Call } from "./area.ts";
import { notify } from "./notifications.ts";

export const comments = {
  getCommentTimeline: ({ workspace, params }) => {
    const { comments, postEvents } = workspace.tables;
    const ofPost = ({ post }: { post: string }) => post === params.id;
    // Comments that are flagged as removed are among the entries, too; only the count leaves them
    // out.
    const entries = [
      ...comments
        .all()
        .filter(ofPost)
        .map((comment) => ({ at: comment.createdAt, entry: { type: "comment", comment } })),
      ...postEvents
        .all()
        .filter(ofPost)
        .map((event) => ({ at: event.at, entry: { type: "event", event } })),
    ];
    // Times are compared as text, which gives the order of time as long as all are ISO strings of
    // one form and zone.
    return { timeline: entries.sort((a, b) => a.at.localeCompare(b.at)).map(({ entry }) => entry) };
  },

  "postComments.add": ({ workspace, person, body: { id, post, text } }) => {
    const { posts, comments, reports } = workspace.tables;
    if (comments.get(id)) return; // sent again after a lost answer
    // A report that people still work on has its post on their devices only.
    const authorOfReport = () => reports.find((report) => report.post === post)?.author;
    const author = existing(posts.get(post)?.createdBy ?? authorOfReport(), "post");
    const now = new Date().toISOString();
    const [createdAt, lastModifiedAt] = [now, now];
    const [createdBy, lastModifiedBy] = [person.id, person.id];
    const earlier = comments.all().filter((comment) => comment.post === post);
    comments.put({ id, post, text, createdAt, createdBy, lastModifiedAt, lastModifiedBy, isDeleted: false });
    renewPost(workspace, post);

    // Starts with the writer, who needs no word of their own comment. The order of the calls below
    // picks the reason: a post's author who is also mentioned gets "MentionedYou" and is then
    // passed over as author and as earlier commenter.
    const told = new Set([person.id]);
    const tell = (people: number[], reason: string) => {
      for (const other of people.filter((one) => !told.has(one))) {
        told.add(other);
        notify(workspace, other, reason, { comment: id });
      }
    };
    tell(mentioned(text), "MentionedYou");
    tell([author], "CommentedOnYourPost");
    tell(
      earlier.map((comment) => comment.createdBy),
      "CommentedOnAPostYouFollow",
    );
  },

  editComment: (call) => {
    changeOwnComment(call, { text: call.body.text });
  },

  removeComment: (call) => {
    changeOwnComment(call, { isDeleted: true });
  },
} satisfies Area;

export const countComments = (workspace: Workspace, post: string | undefined): number =>
  workspace.tables.comments.all().filter((comment) => comment.post === post && !comment.isDeleted).length;

function changeOwnComment(
  { workspace, person, params }: Call<"editComment"> | Call<"removeComment">,
  changes: Partial<Comment>,
): void {
  const { comments } = workspace.tables;
  const comment = existing(comments.get(params.id), "comment");
  // Checked before anything is written, so a refused change leaves both the comment and its post
  // as they were.
  if (comment.createdBy !== person.id) throw new Refusal(403, "Insufficient rights to edit comment ");
  const lastModifiedAt = new Date().toISOString();
  comments.change(comment.id, { ...changes, lastModifiedAt, lastModifiedBy: person.id });
  renewPost(workspace, comment.post);
}

/** Marks a post, and the done report that it belongs to, as changed: both show the number of comments. */
function renewPost({ tables: { posts, reports } }: Workspace, id: string): void {
  // There may be no post yet, when the comment is on a report that is still worked on.
  const post = posts.change(id, {});
  if (post?.report) reports.change(post.report, {});
}

/** A comment is a list of paragraphs, each with runs of text and mentions. */
function mentioned(text: any): number[] {
  // Text of any other shape has no mentions. Only the direct children of a paragraph are looked
  // at.
  const nodes = Array.isArray(text) ? text.flatMap((paragraph) => paragraph.children ?? []) : [];
  return nodes.filter((node) => node.type === "mention").map((node) => node.userId);
}
