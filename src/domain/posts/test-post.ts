import type { Post } from "../../storage/rows/post.ts";

export const day = (number: number) => new Date(Date.UTC(2026, 0, number));

/** A text on unit 12 that waits for the sync, but for what is given. */
export const testPost = (own: Partial<Post> & { id: string }): Post => ({
  unit: 12,
  location: -1,
  workflow: -1,
  procedure: -1,
  createdAt: day(1),
  createdBy: 1,
  lastModifiedAt: day(1),
  lastModifiedBy: 1,
  lastModifiedType: "created",
  serverSyncTime: null,
  isDeleted: false,
  commentCount: 0,
  contentType: "text",
  status: "pendingSync",
  text: "ours",
  ...own,
});
