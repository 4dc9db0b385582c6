import type { Collection } from "dexie";
import type { Logger } from "../../base/log/logger.ts";
import { User_get } from "../../session/user.ts";
import { posts } from "../../storage/main-db/main-db.ts";
import type { Post } from "../../storage/rows/post.ts";
import { Post_newPostId } from "./server-post.ts";

/** What a report's post and its entry among the finished work are written from. */
export type ReportPostInput = {
  postId?: string;
  reportClientId: string;
  title?: string | null;
  origin?: number | null;
  locationId?: number | null;
  procedure?: { id: number } | null;
  workflow?: { id: number; name: string } | null;
  startDate: Date;
  endDate?: Date;
  scheduledInstance?: {
    id: string;
    dueDate?: Date | null;
    showOverdue?: boolean | null;
    description?: string | null;
  } | null;
  teamDoneFor?: number | null;
  stepsCompleted?: number;
  reportStatusId?: number | null;
  subjectUnitId?: number | null;
  reportParentClientId?: string | null;
  inProgress?: boolean;
};

/**
 * The post by which colleagues see the report. Whoever stores other records with it adds it to `posts` in the same
 * transaction.
 */
export function Post_reportPostRow(
  input: ReportPostInput,
  { userId, now }: { userId: number; now: Date },
): Post {
  const { workflow, title, reportParentClientId, reportStatusId } = input;
  return {
    id: input.postId ?? Post_newPostId(),
    contentType: "report",
    status: "pendingReportUpload",
    reportClientId: input.reportClientId,
    unit: input.subjectUnitId ?? -1,
    location: input.locationId ?? null,
    procedure: input.procedure?.id ?? -1,
    workflow: workflow?.id ?? -1,
    ...(workflow && { reportWorkflowId: workflow.id, reportWorkflowName: workflow.name }),
    ...(title != null && { reportTitle: title }),
    ...(reportParentClientId != null && { reportParentClientId }),
    ...(reportStatusId != null && { reportStatus: reportStatusId }),
    reportActivities: input.stepsCompleted,
    inProgress: input.inProgress,
    createdAt: input.startDate,
    createdBy: userId,
    lastModifiedAt: input.startDate,
    lastModifiedBy: userId,
    lastModifiedType: "created",
    serverSyncTime: now,
    isDeleted: false,
    commentCount: 0,
  };
}

/** Never fails: a post that cannot be stored is reported, and there is none. */
export async function Post_saveReportPost(logger: Logger, input: ReportPostInput): Promise<Post | null> {
  const { reportClientId } = input;
  try {
    logger.log("saving report post", { reportClientId });
    const post = Post_reportPostRow(input, { userId: User_get()!.id, now: new Date() });
    await posts().add(post);
    logger.log("saved report post", { reportClientId, postId: post.id });
    return post;
  } catch (error) {
    logger.error(error);
    return null;
  }
}

/** At most one is expected. This one logs nothing, so that a transaction can use it. */
export function Post_reportPosts(reportClientId: string): Collection<Post, string> {
  return posts()
    .where({ reportClientId })
    .and(({ contentType }) => contentType === "report");
}

export async function Post_findReportPost(logger: Logger, reportClientId: string): Promise<Post | null> {
  const post = await Post_reportPosts(reportClientId).first();
  if (!post) logger.warn("report post not found", { reportClientId });
  return post ?? null;
}

// These functions keep a post in step with its report. They mark nothing as unsent: the post is not sent again for it.

const setter =
  <Field extends keyof Post>(field: Field) =>
  async (reportClientId: string, value: Post[Field]): Promise<void> => {
    await Post_reportPosts(reportClientId).modify((post) => {
      post[field] = value;
    });
  };

export const Post_setReportPostInProgress = setter("inProgress");
export const Post_setReportPostTitle = setter("reportTitle");
export const Post_setReportPostUnit = setter("unit");
/** The number of steps completed. */
export const Post_setReportPostActivities = setter("reportActivities");
export const Post_setReportPostStatus = setter("reportStatus");
