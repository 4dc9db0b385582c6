import { err } from "../../base/log/crash-report.ts";
import type { UserProfile } from "../../base/store/session-records.ts";
import { Util_compact, Util_mapBy } from "../../base/util/collections.ts";
import type { PostTarget } from "../../router/post-targets.ts";
import { User_getProfilesByIds } from "../../session/user.ts";
import { posts } from "../../storage/main-db/main-db.ts";
import type { Post } from "../../storage/rows/post.ts";
import { Post_fieldsToTarget } from "./target-fields.ts";

type Kept =
  | "id"
  | "createdAt"
  | "lastModifiedAt"
  | "lastModifiedType"
  | "isDeleted"
  | "commentCount"
  | "contentType"
  | "status"
  | "serverSyncTime"
  | (typeof content)[keyof typeof content][number];

/** A post with everything that screens show of it. */
export type PostView = Pick<Post, Kept> & {
  target: PostTarget;
  /** Null for people whom the device doesn't know. */
  createdBy: UserProfile | null;
  lastModifiedBy: UserProfile | null;
  /** The post of the report that this one refers to, if that is on the device. */
  reportPost?: PostView | null;
};

const always = [
  "id",
  "createdAt",
  "lastModifiedAt",
  "lastModifiedType",
  "isDeleted",
  "commentCount",
  "contentType",
  "status",
  "serverSyncTime",
] as const;

const ofReport = [
  "report",
  "reportTitle",
  "reportStatus",
  "reportWorkflowId",
  "reportClientId",
  "reportParentClientId",
] as const;

const content = {
  file: ["mimeType", "title", "fileSizeInBytes", "url", "fileId"],
  photo: ["title", "fileSizeInBytes", "url", "thumbnail", "fileId"],
  video: ["title", "fileSizeInBytes", "processingStatus", "url", "thumbnail", "fileId"],
  text: ["text"],
  report: [...ofReport, "reportActivities", "reportWorkflowName"],
  reportReference: ofReport,
} as const satisfies Record<Post["contentType"], readonly (keyof Post)[]>;

/**
 * In the order of the rows, without those of a type that this release does not know. Profiles and linked posts are
 * read at once, however many rows name them.
 */
export async function Post_toPostView(stored: readonly Post[], { report = err } = {}): Promise<PostView[]> {
  const rows = stored.filter(({ contentType }) => Object.hasOwn(content, contentType));
  const people = rows.flatMap(({ createdBy, lastModifiedBy }) => [createdBy, lastModifiedBy]);
  const [profiles, reportPosts] = await Promise.all([
    User_getProfilesByIds([...new Set(people)]),
    linkedReportPosts(rows),
  ]);
  const unknown = new Set<number>();
  const profileOf = (post: Post, role: "creator" | "editor", userId: number) => {
    const profile = profiles.get(userId) ?? null;
    if (!profile && !unknown.has(userId)) {
      unknown.add(userId); // somebody may have left with thousands of posts
      report(new Error(`Could not find ${role} of post`), { extra: { post } });
    }
    return profile;
  };
  return rows.map((post) => ({
    ...(pick(post, [...always, ...contentOf(post)]) as Pick<Post, Kept>),
    target: Post_fieldsToTarget(post) as PostTarget,
    createdBy: profileOf(post, "creator", post.createdBy),
    lastModifiedBy: profileOf(post, "editor", post.lastModifiedBy),
    ...(post.contentType === "reportReference" && {
      reportPost: reportPosts.get(post.reportClientId) ?? null,
    }),
  }));
}

/** The server has no id yet for a report that waits for its upload. */
function contentOf({ contentType, status }: Post): readonly (keyof Post)[] {
  const fields = content[contentType];
  return status === "pendingReportUpload" ? fields.filter((field) => field !== "report") : fields;
}

async function linkedReportPosts(rows: readonly Post[]) {
  const references = rows.filter(({ contentType }) => contentType === "reportReference");
  const clientIds = Util_compact(references.map(({ reportClientId }) => reportClientId));
  if (clientIds.length === 0) return new Map<string | undefined, PostView>();
  const linked = await posts().where("reportClientId").anyOf(clientIds).toArray();
  const views = await Post_toPostView(linked.filter(({ contentType }) => contentType === "report"));
  return Util_mapBy(views, "reportClientId");
}

function pick(post: Post, fields: readonly (keyof Post)[]): Partial<Post> {
  return Object.fromEntries(fields.filter((field) => field in post).map((field) => [field, post[field]]));
}
