import { simpleError } from "../../base/log/crash-report.ts";
import { Util_isValidDate } from "../../base/util/dates.ts";
import { Util_newId } from "../../base/util/new-id.ts";
import type { ContentType } from "../../base/value-sets.ts";
import type { Without } from "../../storage/rows/as-sent.ts";
import type { Post } from "../../storage/rows/post.ts";
import { type CompactTarget, Post_fieldsToTarget, Post_targetToFields } from "./target-fields.ts";

/** A post as it travels: its target without the fields that it lacks, and nothing of the device's own. */
export type ServerPost = Without<
  Post,
  keyof CompactTarget | "serverSyncTime" | "status" | "fileId" | "inProgress"
> &
  CompactTarget & { serverSyncTime?: Date | null };

const ofReport: (keyof Post)[] = ["report", "reportTitle", "reportClientId", "reportParentClientId"];
const ofActivities: (keyof Post)[] = ["reportActivities", "reportWorkflowName"];
const ofStatus: (keyof Post)[] = ["reportStatus", "reportWorkflowId"];

/** What the server sends of each type of content. */
const received: Record<ContentType, (keyof Post)[]> = {
  file: ["mimeType", "title", "url", "fileSizeInBytes"],
  photo: ["title", "url", "thumbnail", "fileSizeInBytes"],
  video: ["title", "url", "thumbnail", "fileSizeInBytes", "processingStatus"],
  text: ["text"],
  report: [...ofReport, ...ofActivities, ...ofStatus],
  reportReference: [...ofReport, ...ofStatus],
};

/** The status of a report is changed elsewhere, never with its post. */
const sent = { ...received, report: [...ofReport, ...ofActivities] };

const always = [
  "id",
  "createdBy",
  "lastModifiedBy",
  "lastModifiedType",
  "isDeleted",
  "commentCount",
  "contentType",
] as const;
const dates = ["createdAt", "lastModifiedAt", "serverSyncTime"] as const;

export const Post_newPostId = Util_newId;

/** Nothing for a type of content that this release does not know, and for what is no proper post. */
export function Post_fromServer(serverPost: ServerPost, { report = simpleError } = {}): Post | undefined {
  try {
    const { id, createdBy, lastModifiedBy, lastModifiedType, isDeleted, commentCount, contentType } =
      serverPost;
    const content = received[contentType];
    if (!content) return undefined;
    return {
      ...{ id, createdBy, lastModifiedBy, lastModifiedType, isDeleted, commentCount, contentType },
      ...pick(serverPost, content),
      ...Post_targetToFields(serverPost as any),
      createdAt: toDate(serverPost.createdAt),
      lastModifiedAt: toDate(serverPost.lastModifiedAt),
      serverSyncTime: serverPost.serverSyncTime ? toDate(serverPost.serverSyncTime) : null,
      status: "synced",
    };
  } catch (error) {
    report(error);
    return undefined;
  }
}

/** For a post that waits for the sync of posts. */
export function Post_toServer(post: Post): ServerPost {
  if (post.status !== "pendingSync") throw new Error("Post is not ready to be synced");
  const content = sent[post.contentType];
  if (!content) throw new Error("Unrecognized post contentType");
  return toServer(post, content);
}

/** For a report's post, which travels with its report. The server has no id for that yet. */
export function Post_reportPostToServer(post: Post): ServerPost {
  if (post.contentType !== "report") throw new Error("Post is not a report post");
  if (post.status !== "pendingReportUpload") throw new Error("Post is not ready to be synced");
  return toServer(
    post,
    sent.report.filter((field) => field !== "report"),
  );
}

export function Post_isInProgressReportPost({ contentType, inProgress }: Post): boolean {
  return contentType === "report" && inProgress === true;
}

function toServer(post: Post, content: (keyof Post)[]): ServerPost {
  return { ...pick(post, [...always, ...dates, ...content]), ...Post_fieldsToTarget(post) } as ServerPost;
}

function pick(record: object, names: readonly string[]): object {
  const fields = record as Record<string, unknown>;
  return Object.fromEntries(
    names.flatMap((name) => (fields[name] === undefined ? [] : [[name, fields[name]]])),
  );
}

function toDate(value: string | Date | null | undefined): Date {
  const date = new Date(value ?? Number.NaN);
  if (!Util_isValidDate(date)) throw new Error(`A post has an unreadable date: ${value}`);
  return date;
}
