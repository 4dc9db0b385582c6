/*
 * Renders the notifications page in a real browser over a filled database. It checks the limit and
 * order of the rows, the read marks, a broken record that must not take the others down, and the
 * way to a post and back.
 */
import { expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { Rout_consumeBackAction } from "../../router/back-action.ts";
import { hashHistory } from "../../router/history.ts";
import { Shared_registerElements } from "../../shared/register.ts";
import { DB_open, notifications, userProfiles } from "../../storage/main-db/main-db.ts";
import type { NotificationRecord } from "../../storage/rows/notification.ts";
import { Noti_NotificationsPage } from "./notifications-page.tsx";

Shared_registerElements();

/**
 * createdAt equals the id, so a higher id is a newer row.
 */
const row = (id: number, own: Partial<NotificationRecord>): NotificationRecord => ({
  id,
  type: "post-comment",
  reason: "MentionedYou",
  createdAt: id,
  readAt: null,
  comment: { post: `post${id}`, createdBy: 2 },
  ...own,
});

test("the newest hundred come newest first, say who did what, and lead to their posts and back", async () => {
  DB_open();
  // The markup in the name must come out as plain text, which the button's name below proves.
  await userProfiles().bulkPut([
    { userId: 2, name: "<i>Ben</i>", profileCircleColor: "blue", isDeleted: false },
    { userId: 3, name: "Carla", profileCircleColor: "green", isDeleted: true },
  ]);
  const event = { post: "post151", user: 2, assignee: 3 };
  await notifications().bulkPut([
    ...Array.from({ length: 149 }, (_, at) => row(at + 1, {})),
    row(150, { readAt: new Date() }),
    row(151, {
      type: "post-event",
      reason: "CompletedAnActionYouCreatedForAssignee",
      event,
      comment: undefined,
    }),
    row(152, { comment: undefined }),
  ]);
  vi.spyOn(console, "error").mockImplementation(() => {});
  const { container } = await render(<Noti_NotificationsPage />);
  const rows = () => [...container.querySelectorAll("quelby-notification-item")];
  // Of 152 rows the newest hundred are 153 - 100 = 53 up to 152. Row 152 has no comment and fails
  // to render, which leaves 99.
  await expect.poll(rows).toHaveLength(99);
  expect(
    rows()
      .map(({ id }) => id.split("_").at(-1))
      .slice(0, 3),
  ).toEqual(["151", "150", "149"]);
  // Row 150, second from the top, is the one with a readAt.
  expect(
    rows()
      .slice(0, 3)
      .map((item) => item.getAttribute("read")),
  ).toEqual(["false", "true", "false"]);
  await expect.element(page.getByRole("alert")).toBeVisible(); // the one that lacks its comment

  await page.getByRole("button", { name: "<i>Ben</i> completed an action on behalf of Carla" }).click();
  expect(hashHistory.current()).toBe("/post/post151?markNotficationsAsRead=true");
  // Opening the post has set a back action; consuming it must lead here and not to the fallback.
  Rout_consumeBackAction(() => {});
  expect(hashHistory.current()).toBe("/notifications");
});
