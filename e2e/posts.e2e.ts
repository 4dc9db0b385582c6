/*
 * The tests write, change and delete posts and comments, and follow the ways between the app's
 * pages. They act through the pages, look into the device's database with `inApp`, and check or
 * prepare the other side in `workspace.tables`. Failures are arranged beforehand, either with
 * `isOff` or with `answerNext` for a single operation, and what was typed must survive them.
 * Background changes reach a device by `sync`, so tests with two devices sync the second one
 * before looking at it.
 */
import type { Page } from "@playwright/test";
import { statusesOf, step } from "../workspace/demo/building/flows.ts";
import { marina } from "../workspace/demo/marina/marina.ts";
import type { Workflow } from "../workspace/records.ts";
import { inApp, openPath, sync } from "./running-app.ts";
import { expect, signIn, test } from "./workspace.ts";

test.use({ env: { skipPrivacyPolicyPrompt: true, locationPreferenceOverride: "single" } });

const back = (page: Page) => page.getByRole("button", { name: "Back", exact: true }).click();
/**
 * Looks in the device's own database, so it finds nothing before the sign-in has brought the
 * posts. The caller must ask for a type that the demo data contains.
 */
const findPost = async (page: Page, contentType: string) => {
  const [post] = await inApp(
    page,
    ({ main }, type) =>
      main
        .posts()
        .filter((one) => one.contentType === type)
        .toArray(),
    contentType,
  );
  return post!;
};

test("a comment waits in its box for the server, and then everybody sees it", async ({
  page,
  openDevice,
  openWorkspace,
}) => {
  const workspace = openWorkspace(marina());
  await signIn(page, workspace, "Ann Lee");
  const { id } = await findPost(page, "text");
  await openPath(page, `/post/${id}`);
  const box = page.getByRole("textbox", { name: "Write a comment..." });
  const comments = page.locator(".AppCore__commentTimeline__TimelineComment__text");
  const before = workspace.tables.comments.all().filter((comment) => comment.post === id).length;
  await expect(comments).toHaveCount(before);
  await box.click();
  await page.keyboard.type("Thanks @Ben");
  // Enter picks the suggested person here. The comment ends up with the full name, although only
  // the first part was typed.
  await page.keyboard.press("Enter");
  await page.keyboard.type("for this");

  workspace.isOff = true;
  await page.getByRole("button", { name: "Send" }).click();
  await expect(page.getByRole("alert")).toBeVisible();
  await expect(box).toContainText("for this");
  // The failed attempt reached the list of requests once. The app must not have repeated it by
  // itself.
  expect(workspace.requestsOf("postComments.add")).toHaveLength(1);

  workspace.isOff = false;
  // Emptied so that the later count covers the second attempt alone.
  workspace.requests.length = 0;
  await page.getByRole("button", { name: "Send" }).click();
  await expect(comments.last()).toContainText("Thanks @Ben Okafor");
  await expect(comments).toHaveCount(before + 1);
  // The counter must agree with the list: one more than the server held at the start.
  await expect(page.locator(".Post_CommentCount_count")).toHaveText(String(before + 1));
  expect(workspace.requestsOf("postComments.add")).toHaveLength(1);

  // The newest two are enough to look at, and their order does not matter to the check.
  const told = workspace.tables.notifications.all().slice(-2);
  expect(told).toContainEqual(expect.objectContaining({ person: 2, reason: "MentionedYou" }));
  const ben = await openDevice();
  await signIn(ben, workspace, "Ben Okafor");
  await openPath(ben, `/post/${id}`);
  await expect(ben.getByText("for this")).toBeVisible();
});

test("a mention is counted, opens its post, and is read on every device of the person", async ({
  page,
  openDevice,
  openWorkspace,
}) => {
  const workspace = openWorkspace(marina());
  const phone = await openDevice();
  const bell = (device: Page) => device.getByRole("button", { name: /notification/i });
  // The same person on both devices, so that reading on one can be observed on the other.
  for (const device of [page, phone]) await signIn(device, workspace, "Ann Lee");
  const unread = (device: Page) => inApp(device, ({ DS_getData }) => DS_getData().unreadNotifications.length);
  const before = await unread(page);
  expect(before).toBeGreaterThan(0);

  await bell(page).click();
  await page.getByText("mentioned you in a comment").first().click();
  await expect(page.locator(".AppCore__commentTimeline__TimelineComment__text").first()).toBeVisible();
  // Opening the post is what marks the notification as read, and the count drops by exactly one.
  await expect.poll(() => unread(page)).toBe(before - 1);
  await sync(phone);
  await expect.poll(() => unread(phone)).toBe(before - 1);

  // The post of another notification is gone.
  const left = await inApp(phone, async ({ main, DS_getData }) => {
    const [id] = DS_getData().unreadNotifications;
    // A notification hangs on a comment or on an event, and either one names the post.
    const { comment, event } = (await main.notifications().get(id!))!;
    await main.posts().delete((comment ?? event)!.post);
    return { id, post: (comment ?? event)!.post };
  });
  workspace.tables.posts.delete(left.post);
  await bell(phone).click();
  await phone.locator(`#Noti_NotificationsPage_item_${left.id}`).click();
  await expect(phone).toHaveURL(/#\/not-found$/);
  // The notification must count as read even though its post is gone, or it would stay unread for
  // good.
  await expect.poll(() => unread(phone)).toBeLessThan(before - 1);
});

test("people change what they said, and what they type outlasts a sync, a refusal and leaving the page", async ({
  page,
  openWorkspace,
}) => {
  const workspace = openWorkspace(marina());
  await signIn(page, workspace, "Ann Lee");
  // One of the person's own posts, since it is to be deleted at the end.
  const own = await inApp(page, ({ main }) =>
    main
      .posts()
      .filter((post) => post.contentType === "text" && post.createdBy === 1)
      .first(),
  );
  // Opened first so that Back, further down, has a page to return to.
  await openPath(page, "/procedure/content/1");
  await page.getByRole("button", { name: "Write a new post" }).waitFor();
  await openPath(page, `/post/${own!.id}`);
  const box = page.getByRole("textbox", { name: "Write a comment..." });
  // Matches the options button of a comment by the start of its id. A count of 1 later shows that
  // the lost comment was stored once.
  const options = page.locator("[id^=TimelineComment-actions-]");
  await box.click();
  await page.keyboard.type("Frist");
  // The comment is stored but its answer gets lost, so the app reports a failure and keeps the
  // text in the box until a sync brings the comment.
  workspace.answerNext("postComments.add", { answer: "lost" });
  await page.getByRole("button", { name: "Send" }).click();
  await expect(page.getByRole("alert")).toBeVisible();
  await expect(box).toHaveText("Frist");
  await box.click();
  await sync(page);
  await expect(options).toHaveCount(1);
  await expect(box).not.toHaveText("Frist"); // it has arrived
  await expect(page.getByRole("alert")).toHaveCount(0);
  await box.click();
  await page.keyboard.type("Being typed");
  // The sync must leave the unsent text alone, although the sync before it cleared the box for a
  // comment that had arrived.
  await sync(page);
  await expect(box).toHaveText("Being typed");
  // Waiting for the box to disappear makes sure that the text is read back on a page opened anew.
  await back(page);
  await expect(box).toHaveCount(0);
  await openPath(page, `/post/${own!.id}`);
  await expect(box).toHaveText("Being typed");

  const refusal = { status: 500, message: "Out of order" };
  // Each refusal holds for one request, so the first attempt to edit and to delete fails and the
  // second goes through.
  workspace.answerNext("editComment", refusal);
  workspace.answerNext("removeComment", refusal);
  await options.click();
  await page.getByRole("button", { name: "Edit", exact: true }).click();
  const editor = page.locator(".AppCore__commentTimeline__TimelineComment__text").getByRole("textbox");
  await editor.click();
  await page.keyboard.press("ControlOrMeta+a");
  await page.keyboard.type("First");
  await page.getByRole("button", { name: "Save" }).click();
  await expect(page.getByRole("alert")).toBeVisible();
  await expect(editor).toHaveText("First");
  // The refused change has to be kept on the device: after the reload the editor opens with
  // "First", not with the comment's old text.
  await page.reload();
  await options.click();
  await page.getByRole("button", { name: "Edit", exact: true }).click();
  await expect(editor).toHaveText("First");
  await page.getByRole("button", { name: "Save" }).click();
  await expect(editor).toHaveCount(0);
  await expect(page.locator(".AppCore__ui__Pulse:visible")).toHaveCount(0); // until then its options open nothing
  await expect(page.getByRole("alert")).toHaveCount(0);
  await expect(page.getByText("First", { exact: true })).toBeVisible();

  await options.click();
  await page.getByRole("button", { name: "Delete", exact: true }).click();
  // The locator is evaluated at each click, so it serves the comment's dialog, its second attempt
  // and the post's dialog alike.
  const yes = page.getByRole("button", { name: "Yes, delete" });
  await yes.click();
  await expect(page.getByText("This could not be deleted. Please try again.")).toBeVisible();
  await yes.click();
  await expect(page.getByText("This comment has been deleted")).toBeVisible();

  await page.getByRole("button", { name: "Options" }).click();
  await page.getByRole("button", { name: "Delete post" }).click();
  await yes.click();
  await expect(page).toHaveURL(/#\/search$/);
  await sync(page);
  // A deleted post stays in the server's table and is marked, so this looks for the mark and not
  // for a missing row.
  expect(workspace.tables.posts.get(own!.id)).toMatchObject({ isDeleted: true });
});

test("each page keeps its way back while others are opened from it", async ({ page, openWorkspace }) => {
  await signIn(page, openWorkspace(marina()), "Carla Mendes");
  await page.getByRole("tab", { name: "Done" }).click();
  // A post of a report that has a parent, as the test needs the way from the one to the other.
  const child = await inApp(page, ({ main }) =>
    main
      .posts()
      .filter((post) => !!post.reportParentClientId)
      .first(),
  );
  // The list shows the workflow's name when a report has no title of its own.
  const title = child!.reportTitle ?? child!.reportWorkflowName!;
  await page.getByRole("button", { name: title }).first().click();
  await page.getByRole("button", { name: "Parent report" }).click();
  // Waits until the parent has replaced the child. Going back earlier would start from the wrong
  // page.
  await expect(page).not.toHaveURL(new RegExp(child!.id));
  await back(page);
  await expect(page).toHaveURL(new RegExp(child!.id));
  await back(page);
  await expect(page).toHaveURL(/#\/todo$/);

  // Goes four pages deep, from the search to the unit, its photos and a single post, and then back
  // one page at a time. A shared way back would skip or repeat one of them.
  await page.getByRole("button", { name: "Search", exact: true }).click();
  await page.getByRole("textbox").fill("Pontoon A");
  await page.getByRole("button", { name: "Pontoon A" }).first().click();
  await page.getByRole("tab", { name: "Files" }).click();
  await page.getByRole("button", { name: "See all photos" }).click();
  await page.locator(".Post_PhotoPage .Post_ImageGrid_img").first().click();
  await expect(page).toHaveURL(/#\/post\/[-\w]{36}$/);
  await back(page);
  await expect(page).toHaveURL(/#\/post\/photos/);
  await back(page);
  await expect(page).toHaveURL(/#\/unit\/content/);
  await back(page);
  await expect(page).toHaveURL(/#\/search/);
});

test("after the device's Back a page still leads to where it was opened", async ({ page, openWorkspace }) => {
  await signIn(page, openWorkspace(marina()), "Ann Lee");
  await page.getByRole("button", { name: "Search", exact: true }).click();
  await page.getByRole("textbox").fill("Pontoon A");
  await page.getByRole("button", { name: "Pontoon A" }).first().click();
  await page.getByRole("button", { name: "Write a new post" }).click();
  await page.getByRole("textbox").fill("Low water");
  await page.getByRole("button", { name: "Post", exact: true }).click();
  await expect(page).toHaveURL(/#\/post\/[-\w]{36}$/);
  // The browser's own history, not the button in the page. The app has to notice the step without
  // having caused it.
  await page.goBack();
  await expect(page).toHaveURL(/#\/unit\/content/);
  await back(page);
  await expect(page).toHaveURL(/#\/search/);

  const { id } = await inApp(page, async ({ main }) => {
    // The ids of the units on the device. The post chosen must belong to one of them, or its
    // report's subject would have no unit page to open.
    const units = new Set(await main.units().toCollection().primaryKeys());
    return (await main
      .posts()
      .filter((post) => !!post.report && units.has(post.unit!))
      .first())!;
  });
  await openPath(page, `/post/${id}`);
  await page.locator(".Post_DetailPage_report").click();
  await page.locator(".Rpts_View_report-subject").click();
  await expect(page).toHaveURL(/#\/unit\/content/);
  await back(page);
  await expect(page).toHaveURL(/#\/report\/view/);
  await back(page);
  // Three pages were opened one from another, and Back has to lead through the report to the very
  // post that was the start.
  await expect(page).toHaveURL(new RegExp(id));
});

test("what the server fails to give hides nothing that the device has, and comes with a sync", async ({
  page,
  openWorkspace,
}) => {
  const workspace = openWorkspace(marina());
  await signIn(page, workspace, "Ann Lee");
  await sync(page);
  // Sent after a full sync, so that the posts put into the table below do not arrive before the
  // test asks for them.
  await page.evaluate(() => dispatchEvent(new Event("E2E_StopSyncing")));
  const { posts } = workspace.tables;
  const known = posts.find(({ unit, contentType }) => !!unit && contentType === "text")!;
  const lastModifiedAt = new Date().toISOString();
  // Sixty copies with their own ids and a newer time, all on the same unit. The known post is
  // older than all of them, and the device has not heard of them.
  for (let at = 0; at < 60; at++) posts.put({ ...known, id: `newer-${at}`, text: "Newer", lastModifiedAt });

  const refusal = { status: 500, message: "Out of order" };
  // Two refusals for the two pages that are opened before the next sync.
  workspace.answerNext("posts.get", refusal, refusal);
  await openPath(page, `/unit/content/${known.unit}`);
  // The unit's page must still show the post that the device has, although the request for newer
  // ones was refused.
  await expect(page.getByText(known.text)).toBeVisible();
  await openPath(page, "/post/newer-1");
  const failure = page.getByText("something went wrong").first();
  await expect(failure).toBeVisible();
  await sync(page);
  // The page stays open during the sync and must replace the failure with the post by itself.
  await expect(page.getByText("Newer")).toBeVisible();
  await expect(failure).toBeHidden();
});

for (const [place, path] of [
  ["unit", "/unit/content/6"],
  ["procedure", "/procedure/content/1"],
] as const) {
  // Two places and three states of the server make six tests with the same steps.
  for (const server of ["answers", "is offline", "never answers"]) {
    test(`a text on a ${place} is written and changed while the server ${server}`, async ({
      page,
      openWorkspace,
    }) => {
      const workspace = openWorkspace(marina());
      await signIn(page, workspace, "Ann Lee");
      await openPath(page, path);
      const newPost = page.getByRole("button", { name: "Write a new post" });
      await newPost.waitFor();
      workspace.isOff = server === "is offline";
      // A handler that neither answers nor aborts leaves the requests pending without end. Unlike
      // being offline, this gives the app no error to react to.
      if (server === "never answers") await page.route("**/api/**", () => {});
      await newPost.click();
      const text = page.getByRole("textbox");
      await text.fill("Low water on Monday");
      await page.getByRole("button", { name: "Post", exact: true }).click();
      // The text must show without any answer of the server, since in two of the three cases none
      // can come.
      await expect(page.getByText("Low water on Monday")).toBeVisible();

      await page.getByRole("button", { name: "Options" }).click();
      await page.getByRole("button", { name: "Edit post" }).click();
      await text.fill("Low water on Tuesday");
      await page.getByRole("button", { name: "Save" }).click();
      await expect(page.getByText("Low water on Tuesday")).toBeVisible();
      await back(page);
      // Back leads to the unit or procedure, not to the form in which the text was written or
      // changed.
      await expect(page).toHaveURL(new RegExp(`#${path}`));
    });
  }
}

/**
 * Thirty fields make the page long enough to be scrolled down by 700 pixels.
 */
const lines = Array.from({ length: 30 }, (_, at) => ({
  ...{ id: `line-${at}`, type: "text-capture" as const, label: `Line ${at}` },
}));
/**
 * The workflow's id goes into those of its section and step, so two workflows made here do not
 * share any.
 */
const workflow = (id: number, name: string, elements: Parameters<typeof step>[2]): Workflow => ({
  ...{ id, name, type: "task", adHoc: true, numberOfVersions: 1 },
  flow: { id: `root ${id}`, type: "section", label: name, steps: [step(`step ${id}`, name, elements)] },
});

test("who left a report for another one is led back to the same place", async ({ page, openWorkspace }) => {
  const workflows = [workflow(3, "Long round", lines), workflow(4, "Quick check", lines.slice(0, 1))];
  const procedures = [{ id: 5, name: "Harbour", activityTemplates: [3, 4] }];
  const people = [{ id: 1, name: "Ann Lee", office: 1 }];
  const seed = { people, workflows, procedures, reportStatuses: statusesOf(workflows) };
  await signIn(page, openWorkspace(seed), "Ann Lee");
  const start = async (name: string) => {
    await page.getByRole("button", { name: "Start a workflow" }).click();
    await page.getByRole("dialog").getByRole("button", { name }).first().click();
    // The next step waits for the dialog to close, as it would otherwise cover the report.
    await expect(page.getByRole("dialog")).toHaveCount(0);
  };
  const scrollBox = page.locator(".AppCore__page__Page__body");
  const done = page.getByRole("button", { name: "Done" });
  await start("Long round");
  // The last field has to be there before scrolling, or the page would be too short to reach 700.
  await page.getByRole("textbox", { name: "Line 29" }).waitFor();
  await scrollBox.evaluate((box) => box.scrollTo(0, 700));
  // Started from within the long round, which is left unfinished. This is what the banner later
  // offers to continue.
  await start("Quick check");
  await done.click();
  const banner = page.getByRole("button", { name: "Continue where you left off: Long round" });
  await expect(banner).toBeVisible();
  // The address of the finished check's post without its "#", kept to open that page again at the
  // end.
  const post = new URL(page.url()).hash.slice(1);

  await banner.click();
  await page.getByRole("textbox", { name: "Line 29" }).waitFor();
  // Polled because the position is restored some time after the fields appear, and rounded as
  // browsers may report fractions of a pixel.
  await expect.poll(() => scrollBox.evaluate((box) => Math.round(box.scrollTop))).toBe(700);
  await done.click();
  await page.waitForURL(/#\/post\//);
  await openPath(page, post);
  await expect(page.getByText("Quick check")).toBeVisible();
  // The long round is finished by now, so the same post must no longer offer to continue it. The
  // text checked before it shows that the page has loaded.
  await expect(banner).toHaveCount(0);
});
