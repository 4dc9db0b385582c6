/*
 * Drives shownTimeline by hand, with no server and no page. Its fetch hands out promises whose
 * resolvers land in an array, so a test picks which request is answered first, and its show
 * callback boils the entries down to plain words that can be compared. The tests cover the races
 * between a running request and the person's own add, edit and remove, the order of two requests,
 * and an add before a list has been shown.
 */
import { expect, test } from "vitest";
import { QuietClientLogger } from "../../../base/log/logger.ts";
import type { CommentTimelineEntry, PostComment } from "../comments/timeline-entries.ts";
import { shownTimeline } from "./shown-timeline.ts";

const logger = new QuietClientLogger();
const comment = (id: string, words = id): PostComment => ({
  id,
  text: [{ children: [{ text: words }] }],
  createdAt: new Date(0),
  createdBy: 1,
  isDeleted: false,
});
const list = (...comments: PostComment[]): CommentTimelineEntry[] =>
  comments.map((one) => ({ type: "comment", comment: one }));

/** A server whose answers come when the test says so. */
function open() {
  // Holds the resolvers in the order of the fetches: answers[1] belongs to the second request, and
  // the length tells how many were made.
  const answers: ((timeline: CommentTimelineEntry[]) => void)[] = [];
  let shown: string[] = [];
  const timeline = shownTimeline(
    () => new Promise((resolve) => answers.push(resolve)),
    (entries) => {
      shown = entries.map((entry) => {
        if (entry.type !== "comment") return "event";
        const { text, isDeleted } = entry.comment;
        return isDeleted ? "deleted" : (text[0]!.children[0] as { text: string }).text;
      });
    },
  );
  return { timeline, answers, shown: () => shown };
}

test("a list that was asked for before a change does not undo it, and no comment stands twice", async () => {
  const { timeline, answers, shown } = open();
  const first = timeline.refresh(logger);
  answers[0]!(list(comment("a"), comment("b")));
  await first;

  const late = timeline.refresh(logger);
  timeline.add(comment("c"), logger);
  timeline.add(comment("c"), logger);
  timeline.edit("a", comment("a", "better").text);
  timeline.remove("b");
  expect(shown()).toEqual(["better", "deleted", "c"]);
  answers[1]!(list(comment("a"), comment("b")));
  // Four changes came after the second request, the repeated add among them, so its answer is
  // dropped and a third fetch starts.
  await expect.poll(() => answers.length).toBe(3);
  expect(shown()).toEqual(["better", "deleted", "c"]);
  answers[2]!(list(comment("a", "better"), comment("c"), comment("d")));
  await late;
  expect(shown()).toEqual(["better", "c", "d"]);
});

test("of two requests the later one counts", async () => {
  const { timeline, answers, shown } = open();
  const requests = [timeline.refresh(logger), timeline.refresh(logger)];
  answers[1]!(list(comment("new")));
  await requests[1];
  // Request 1 is answered after request 2 has set newest to 2; as 1 < 2, its list is not shown.
  answers[0]!(list(comment("old")));
  await requests[0];
  expect(shown()).toEqual(["new"]);
});

test("a comment brings the others, if they were out of reach", async () => {
  const { timeline, answers, shown } = open();
  // No list is there to append to, so add shows nothing itself and starts a fetch instead.
  timeline.add(comment("new"), logger);
  answers[0]!(list(comment("old"), comment("new")));
  await expect.poll(shown).toEqual(["old", "new"]);
});
