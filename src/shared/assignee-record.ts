import type { UserProfile } from "../base/store/session-records.ts";

/** Whom an action can be given to: a person, or a team, which has no `userId`. */
export type AssigneeRecord = UserProfile | TeamRecord;

export type TeamRecord = { id: number; name: string; isDeleted: boolean };
