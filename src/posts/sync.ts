import { notBuilt } from "../shell/not-built.ts";

/** Sends the posts that wait, and stores what changed on the server. Never fails. */
export const Post_sync: () => Promise<void> = notBuilt("Post_sync", Promise.resolve());
