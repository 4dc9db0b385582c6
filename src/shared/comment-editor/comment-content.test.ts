/*
 * Checks how comment content becomes one string, with people found, people missing and no content
 * at all.
 */
import { expect, test } from "vitest";
import { type CommentContent, Shared_flattenCommentContent } from "./comment-content.ts";

test("mentions are flattened to names, paragraphs to lines", () => {
  const mention = (userId: number) => ({
    type: "mention" as const,
    userId,
    children: [{ text: "" }] as [{ text: "" }],
  });
  const content: CommentContent = [
    { children: [{ text: "Ask" }, mention(1), { text: "or" }, mention(2)] },
    { children: [{ text: "Thanks" }] },
  ];
  const left = { userId: 1, name: "Ann", profileCircleColor: "blue" as const, isDeleted: true };
  // Ann is marked as deleted and still keeps her name here; id 2 has no record.
  expect(Shared_flattenCommentContent(content, [left], "en-GB")).toBe("Ask @Ann or @Unknown User\nThanks");
  expect(Shared_flattenCommentContent([], [], "en-GB")).toBe("");
});
