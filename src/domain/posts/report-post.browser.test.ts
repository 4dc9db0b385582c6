/*
 * Checks how a report's post is built from its input and how the stored post then follows the
 * report. The first test calls the row builder with fixed dates and compares fields. The second
 * goes through the `posts` table, where saving, finding and the setters meet on a shared
 * `reportClientId`. Before each test that table is emptied and a user is signed in, because saving
 * takes the author's id from the session.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { ann, setSignIn } from "../../../test/signed-in-device.ts";
import { QuietClientLogger } from "../../base/log/logger.ts";
import { DB_open, posts } from "../../storage/main-db/main-db.ts";
import type { Post } from "../../storage/rows/post.ts";
import {
  Post_findReportPost,
  Post_reportPostRow,
  Post_saveReportPost,
  Post_setReportPostInProgress,
  Post_setReportPostTitle,
} from "./report-post.ts";

const logger = new QuietClientLogger();
const startDate = new Date(1);
const now = new Date(2);

beforeEach(async () => {
  DB_open();
  setSignIn({ status: "complete" }, { user: ann });
  await posts().clear();
});

test("a post says what the report is about, and only what it knows", () => {
  const context = { userId: 1, now };
  // Both dates of the post come from `startDate`; `now` reaches only `serverSyncTime`.
  const always = {
    id: "post",
    contentType: "report",
    status: "pendingReportUpload",
    reportClientId: "report",
    createdAt: startDate,
    createdBy: 1,
    lastModifiedAt: startDate,
    lastModifiedBy: 1,
    lastModifiedType: "created",
    serverSyncTime: now,
    isDeleted: false,
    commentCount: 0,
  };
  const bare = { postId: "post", reportClientId: "report", startDate, stepsCompleted: 0, inProgress: true };
  // The strict comparison also fails on a key that holds undefined, so a null title or parent has
  // to leave its key out altogether.
  expect(Post_reportPostRow({ ...bare, title: null, reportParentClientId: null }, context)).toStrictEqual({
    ...always,
    unit: -1,
    location: null,
    procedure: -1,
    workflow: -1,
    reportActivities: 0,
    inProgress: true,
  });
  const full = {
    ...bare,
    title: "Round",
    locationId: 3,
    subjectUnitId: 4,
    procedure: { id: 5 },
    workflow: { id: 6, name: "Harbour round" },
    reportStatusId: 7,
    reportParentClientId: "above",
  };
  expect(Post_reportPostRow(full, context)).toMatchObject({
    unit: 4,
    location: 3,
    procedure: 5,
    workflow: 6,
    reportWorkflowId: 6,
    reportWorkflowName: "Harbour round",
    reportTitle: "Round",
    reportStatus: 7,
    reportParentClientId: "above",
  });
});

test("the post of a report is stored once, and follows its report", async () => {
  const warn = vi.spyOn(logger, "warn");
  expect(await Post_findReportPost(logger, "report")).toBeNull();
  expect(warn).toHaveBeenCalledExactlyOnceWith("report post not found", { reportClientId: "report" });

  const input = { postId: "post", reportClientId: "report", startDate, inProgress: true };
  const saved = await Post_saveReportPost(logger, input);
  // The same `postId` makes the second `add` fail on its key, which the save turns into null.
  expect(await Post_saveReportPost(logger, input)).toBeNull();
  // This one shares the `reportClientId`, so the setters' lookup reaches it too, and only their
  // check of `contentType` spares it.
  const other: Post = { ...saved!, id: "reference", contentType: "reportReference" };
  await posts().put(other);

  await Post_setReportPostTitle("report", "Round");
  await Post_setReportPostInProgress("report", false);
  expect(await Post_findReportPost(logger, "report")).toEqual({
    ...saved,
    reportTitle: "Round",
    inProgress: false,
  });
  expect(await posts().get("reference")).toEqual(other);
});
