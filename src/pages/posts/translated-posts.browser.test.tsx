/*
 * Checks that a post redraws correctly after something other than React has altered its text in
 * the page, as a browser's translation does. The same steps run for the post in the timeline and
 * for the post on its own page.
 */
import { expect, test } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { translate } from "../../../test/translate.ts";
import type { PostView } from "../../domain/posts/post-view.ts";
import { Post_TimelinePost } from "./content/timeline-post.tsx";
import { PostContent } from "./detail/post-content.tsx";

/**
 * The index serves as the id: Ann is user 0 and Ben user 1.
 */
const [ann, ben] = ["Ann", "Ben"].map((name, userId) => ({ name, userId }));
const before: any = {
  id: "1",
  contentType: "text",
  text: "Low water\nMind the steps",
  createdBy: ann,
  lastModifiedBy: ann,
  lastModifiedAt: new Date(2026, 0, 1),
  commentCount: 0,
};
/**
 * Differs in text, author and time, so that several pieces of the post have to be redrawn.
 */
const after = { ...before, text: "High water", lastModifiedBy: ben, lastModifiedAt: new Date(2026, 0, 2) };

test.each<[string, (post: PostView) => React.ReactNode]>([
  ["timeline", (post) => <Post_TimelinePost post={post} position="middle" routeToReturnHere={() => {}} />],
  ["page", (post) => <PostContent post={post} />],
])("a post's %s follows its changes also when the browser has translated it", async (_, draw) => {
  const { rerender } = await render(draw({ ...before, lastModifiedType: "created" }));
  await expect.element(page.getByText("Low water")).toBeVisible();
  translate();
  // React now updates nodes that it no longer finds as it left them, which is where a plain text
  // node could make it fail or leave the old text standing.
  await rerender(draw({ ...after, lastModifiedType: "commented" }));
  await expect.element(page.getByText("High water")).toBeVisible();
  await expect.element(page.getByText("Low water")).not.toBeInTheDocument();
});
