import type { UserProfile } from "../../base/store/session-records.ts";

/** Who did it, if the device knows them, and when. */
type Completion = { by?: UserProfile | null; at: Date };

/** Done with a report. `report` is its id on the server, once it has one. */
export type WorkflowCompletion = Completion & { reportClientId: string; report?: number };

/** Done with a comment. */
export type TextCompletion = Completion & { completionText: string | null };

export type AssigneeId = { teamId: number } | { userId: number | undefined };

/** The report from which an action was raised. */
export type ActionOrigin = { report: number; post?: string; workflowName?: string; commentCount?: number };
