/*
 * Runs the timeline and the comment box in a real browser. The timeline tests cover the sentences
 * for events, who may edit which comment, and what is marked as read after the delay. The box
 * tests cover failed, doubled and late sending. The builders at the top make content and entries
 * with defaults that a test overrides, and the mocks beside them are shared by the tests.
 */
import { beforeAll, beforeEach, expect, onTestFinished, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { ann, setSignIn } from "../../../../test/signed-in-device.ts";
import { Base_commonDeps } from "../../../app-core/common-deps.ts";
import type { UserProfile } from "../../../base/store/session-records.ts";
import type { CommentContent } from "../../../shared/comment-editor/comment-content.ts";
import { Shared_registerElements } from "../../../shared/register.ts";
import { DB_open } from "../../../storage/main-db/main-db.ts";
import { Post_CommentAdd } from "./comment-add.tsx";
import { AppCore__commentTimeline__CommentTimeline } from "./comment-timeline.tsx";
import type { CommentTimelineEntry, PostEvent } from "./timeline-entries.ts";

/**
 * Ids other than 1 and 2, such as 99 below, stand for people without a profile.
 */
const people: UserProfile[] = [
  { userId: 1, name: "Ann Lee", profileCircleColor: "blue", isDeleted: false },
  { userId: 2, name: "Ben Okafor", profileCircleColor: "red", isDeleted: false },
];

beforeAll(() => {
  Shared_registerElements();
  DB_open();
  setSignIn({ status: "complete" }, { user: ann });
});

beforeEach(() => {
  vi.spyOn(console, "error").mockImplementation(() => {});
});

/**
 * Makes a new array on each call, so two results are equal in content but not identical. The test
 * of arrived comments relies on that.
 */
const text = (words: string) => [{ children: [{ text: words }] }];
/**
 * The text names the creator, so a comment by user 1 reads "by 1".
 */
const comment = (id: string, createdBy: number, own = {}): CommentTimelineEntry => ({
  type: "comment",
  comment: {
    ...{ id, createdBy, text: text(`by ${createdBy}`), isDeleted: false },
    ...{ createdAt: new Date(2022, 2, 5), ...own },
  },
});
/**
 * Months count from 0, so this is February 10.
 */
const event = (id: number, own: Partial<PostEvent>): CommentTimelineEntry => ({
  type: "event",
  event: { id, type: "reportEdited", user: 1, at: new Date(2022, 1, 10), ...own },
});

/**
 * Shared and not reset here: the test of reading checks the whole list of calls, so no other test
 * may pass the flag that starts the marking.
 */
const markNotificationsAsRead = vi.fn(async () => {});
const deps = { ...Base_commonDeps(), httpClient: { markNotificationsAsRead } as any };
const onCommentActionClick = vi.fn();
const onEventClick = vi.fn();

const timeline = (items: CommentTimelineEntry[], own = {}) => (
  <AppCore__commentTimeline__CommentTimeline
    deps={deps}
    items={items}
    profiles={Promise.resolve(people)}
    teamNames={{ 7: "Dock" }}
    userId={1}
    {...{ onCommentActionClick, onEventClick, ...own }}
  />
);

// Team 7 is the only one known. Team 9 is not, so that event falls back to the person, and an
// event with neither assignee is worded as one for a deleted team.
test.each<[Partial<PostEvent>, string]>([
  [{ type: "actionCompleted" }, "Ann Lee completed an action"],
  [{ type: "actionCreated", teamAssignee: 7 }, "Ann Lee assigned an action to the Dock team"],
  [{ type: "actionCreated", teamAssignee: 9, assignee: 2 }, "Ann Lee assigned an action to Ben Okafor"],
  [{ type: "actionCreated", assignee: 2 }, "Ann Lee assigned an action to Ben Okafor"],
  [{ type: "actionCreated" }, "Ann Lee assigned an action to the [deleted] team"],
  [{ type: "actionDeleted", user: 99 }, "[deleted] deleted an action"],
  [
    { type: "reportStatusChanged", fromName: "New", toName: "Closed" },
    "Ann Lee changed the report status from New to Closed",
  ],
  [{ type: "reportEdited" }, "Ann Lee edited the report"],
])("an event is told in a sentence: %o", async (own, sentence) => {
  await render(timeline([event(1, own)]));
  await expect.element(page.getByText(sentence)).toBeVisible();
  await expect.element(page.getByText("February 10, 2022")).toBeVisible();
  expect(console.error).not.toHaveBeenCalled();
});

test("people change their own comments only, one at a time", async () => {
  // Only "a" and "d" get a button: "b" is by somebody else and "c" is deleted.
  const items = [comment("a", 1), comment("b", 2), comment("c", 1, { isDeleted: true }), comment("d", 1)];
  const shown = await render(timeline(items));
  await expect.element(page.getByText("This comment has been deleted")).toBeVisible();
  const options = page.getByRole("button", { name: "Options" });
  expect(options.elements()).toHaveLength(2);
  await options.first().click();
  expect(onCommentActionClick).toHaveBeenCalledExactlyOnceWith("a");

  const onTextSave = vi.fn();
  const editingCommentTextData = { commentId: "a", onTextSave, onCancel: vi.fn() };
  await shown.rerender(timeline(items, { editingCommentTextData }));
  // The button of "d" is still there while "a" is being edited, but must do nothing, so the count
  // of calls stays at one.
  await options.last().click();
  expect(onCommentActionClick).toHaveBeenCalledOnce();
  await page.getByRole("textbox").click();
  // The click may put the caret anywhere in the text; End makes sure that the mark is added after
  // it.
  await userEvent.keyboard("{End}!");
  await page.getByRole("button", { name: "Save" }).click();
  expect(onTextSave).toHaveBeenCalledExactlyOnceWith(text("by 1!"));
});

test("who stays has read everything, as it is then", async () => {
  const syncNotifications = vi.fn();
  const flagged = { markNotificationsAsRead: "true", syncNotifications };
  const left = await render(timeline([comment("left", 1)], flagged));
  // Leaves well within the delay, which must cancel the timer.
  await left.unmount();
  const stayed = await render(timeline([event(5, {})], flagged));
  // The comment is added while the timer runs, so it must be reported along with the event.
  await stayed.rerender(timeline([event(5, {}), comment("new", 2)], flagged));
  await expect.poll(() => syncNotifications.mock.calls.length).toBe(1);
  // Comment ids come first, then event ids. A surviving timer of the first timeline would have
  // fired earlier and would show up here as a call with "left".
  expect(markNotificationsAsRead.mock.calls).toEqual([[["new"], [5]]]);
});

test("a comment stays in the box until it is sent", async () => {
  // Only the first call fails; later ones resolve.
  const onSubmit = vi.fn(async (_content: object) => {}).mockRejectedValueOnce(new Error("offline"));
  await render(<Post_CommentAdd onSubmit={onSubmit} users={people} />);
  const send = page.getByRole("button", { name: "Send" });
  const box = page.getByRole("textbox", { name: "Write a comment..." });
  await box.click();
  // Leaves a single blank in the box, which counts as nothing to send.
  await userEvent.keyboard("x{Backspace} ");
  // The button is aria-disabled now, and a click through the locator could wait for it to become
  // enabled. The click of the DOM goes through at once.
  (send.element() as HTMLElement).click();
  expect(onSubmit).not.toHaveBeenCalled();

  await userEvent.keyboard("{Backspace}Well done");
  await send.click();
  await expect.element(page.getByRole("alert")).toBeVisible();
  await expect.element(box).toHaveTextContent("Well done");
  await send.click();
  await expect.element(page.getByRole("alert")).not.toBeInTheDocument();
  await expect.element(box).not.toHaveTextContent("Well done");
  // The second attempt sends the same text again, which shows that the failure did not change it.
  expect(onSubmit.mock.calls).toEqual([[text("Well done")], [text("Well done")]]);
});

test("a comment is sent once, also when the second of two taps comes right after it", async () => {
  const onSubmit = vi.fn(() => new Promise<void>((resolve) => setTimeout(resolve)));
  await render(<Post_CommentAdd onSubmit={onSubmit} users={people} draft={text("Well done")} />);
  const send = (await page.getByRole("button", { name: "Send" }).findElement()) as HTMLElement;
  send.click();
  // The result exists only if the click has called onSubmit synchronously. Once it resolves, the
  // second click follows at once, when React may not have drawn the emptied box yet and the
  // handler may still hold the old text.
  await onSubmit.mock.results[0]!.value;
  send.click();
  expect(onSubmit).toHaveBeenCalledOnce();
});

test.each(["Android", "iOS"])(
  "on %s a comment that has arrived leaves the box for good, unless something was typed since",
  async (platform) => {
    // Must be set before the render, since the box asks for the platform while rendering and uses
    // the plain editor on Android.
    vi.stubGlobal("deviceShell", { device: { platform } });
    onTestFinished(() => void vi.unstubAllGlobals());
    const onChange = vi.fn();
    const box = page.getByRole("textbox", { name: "Write a comment..." });
    const commentAdd = (arrived?: CommentContent) => (
      <Post_CommentAdd onSubmit={vi.fn()} users={people} draft={text("Done")} {...{ onChange, arrived }} />
    );
    const { rerender } = await render(commentAdd());
    await box.click();
    await userEvent.keyboard("{End}!");
    // The box holds "Done!" by now, which differs from what arrived, so it must stay.
    await rerender(commentAdd(text("Done")));
    await userEvent.keyboard("{Backspace}");
    await expect.poll(() => onChange.mock.lastCall).toEqual([text("Done")]);
    // The same words in a new array: the effect in the box depends on identity and so runs again.
    // This time the content matches and the box is emptied.
    await rerender(commentAdd(text("Done")));
    await expect.poll(() => onChange.mock.lastCall).toEqual([text("")]);
    // If the editor had kept the old text inside, this would come out as "DoneNext".
    await userEvent.keyboard("Next");
    await expect.poll(() => onChange.mock.lastCall).toEqual([text("Next")]);
  },
);
