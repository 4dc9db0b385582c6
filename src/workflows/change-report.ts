/*
 * Takes changes to a report by its id. Each function calls notBuilt with its own name and a
 * resolved promise, and returns the promise that comes back.
 */
import { notBuilt } from "../base/not-built.ts";

export function saveTitle(_reportId: string, _title: string | null): Promise<void> {
  return notBuilt("saveTitle", Promise.resolve())();
}

/** Sets the unit that the report is about. */
export function saveUnitSubject(_reportId: string, _unitId: number): Promise<void> {
  return notBuilt("saveUnitSubject", Promise.resolve())();
}

export function Flow_addInvitedCollaborators(_reportId: string, _userIds: number[]): Promise<void> {
  return notBuilt("Flow_addInvitedCollaborators", Promise.resolve())();
}
