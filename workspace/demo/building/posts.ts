/*
 * Builds the posts of a timeline and the comments on them. A comment refers to its post by id and
 * gets its own id from that post and its time, so two comments on one post need different times.
 * The result of touched is meant to be spread into the fields of a post.
 */
import type { Comment, Post } from "../../records.ts";
import { uuidOf } from "./uuid-of.ts";

/**
 * Fields come last, so they can replace the defaults, including those on the last change.
 */
export const post = (
  id: string,
  createdBy: number,
  createdAt: string,
  fields: Partial<Post> & Pick<Post, "contentType">,
): Post => ({
  id,
  createdAt,
  createdBy,
  lastModifiedAt: createdAt,
  lastModifiedBy: createdBy,
  lastModifiedType: "created",
  isDeleted: false,
  ...fields,
});

/** Makes somebody the last one who touched a post. */
export const touched = (
  lastModifiedType: "commented" | "updated",
  lastModifiedBy: number,
  lastModifiedAt: string,
) => ({ lastModifiedType, lastModifiedBy, lastModifiedAt });

export const mention = (userId: number) => ({ type: "mention", userId, children: [{ text: "" }] });

/** Says something about a post: a text, or its pieces with mentions among them. */
export const comment = (
  about: string,
  createdBy: number,
  createdAt: string,
  words: string | (string | ReturnType<typeof mention>)[],
  changes: Partial<Comment> = {},
): Comment => {
  const pieces = Array.isArray(words) ? words : [words];
  // Strings become text nodes and mentions stay as they are: ["Ask ", mention(2)] gives two
  // children in that order.
  const children = pieces.map((piece) => (typeof piece === "string" ? { text: piece } : piece));
  return {
    id: uuidOf(`comment ${about} ${createdAt}`),
    post: about,
    text: [{ children }],
    createdAt,
    createdBy,
    lastModifiedAt: createdAt,
    lastModifiedBy: createdBy,
    isDeleted: false,
    ...changes,
  };
};
