import type { ApiService } from "../src/api/operations.ts";
import type { ServerOwnership } from "../src/domain/account/sync/common.ts";
import type { SyncData } from "../src/domain/account/sync/save/sync-data.ts";
import type { ServerEvent } from "../src/domain/planner/calendar-sync.ts";
import type { PostSync } from "../src/domain/posts/sync.ts";
import type { ServerReport } from "../src/domain/reports/server-report.ts";
import type { Form } from "../src/storage/rows/form.ts";
import type { Fix } from "../src/storage/rows/issue-and-fix.ts";
import type { ProcessFlow } from "../src/storage/rows/process-flow.ts";
import type { Workflow } from "../src/storage/rows/workflow.ts";
import type { ProfileChanges } from "../src/sync/user-profiles.ts";
import type { OperationName } from "./operations.ts";
import type { Sent } from "./sent.ts";

/** Those of server methods; the REST operations say theirs themselves. */
type MethodReplies = {
  "sync.v2": { result: SyncData; time: Date };
  "forms.getAll": { forms: Form[] };
  "buzz.getFixes": { fixes: Fix[] };
  "v2.processFlow.getAll": { processFlows: ProcessFlow[] };
  "workflows.sync": { workflows: Workflow[]; syncTime: Date };
  "posts.sync": PostSync;
  "posts.get": Pick<PostSync, "posts">;
  "user.syncProfiles": ProfileChanges;
  "v2.calendar.get": { events: ServerEvent[] };
  "v2.locations.getOwnerships": { locationOwnerships: ServerOwnership[] };
  "v2.reports.get": ServerReport | undefined;
};

type Replies = MethodReplies & {
  [Name in keyof ApiService]: Awaited<ReturnType<ApiService[Name]>>;
};

/** What the app reads of an operation's answer. A field that a row of the app's gets is missing here until it is sent. */
export type ReplyTo<Name extends OperationName> = Name extends keyof Replies
  ? Replies[Name] extends void
    ? unknown
    : Sent<Replies[Name]>
  : unknown;
