type UserAssignee = { userId: number; name: string };
type TeamAssignee = { teamId: number; name: string };

export function hasId<Record extends object>(record: Record): record is Record & { id: number } {
  return "id" in record;
}

export function isUserAssignee(record: object): record is UserAssignee {
  return "userId" in record;
}

export function isTeamAssignee(record: object): record is TeamAssignee {
  return "teamId" in record;
}

export function assigneeName({ name }: { name: string }): string {
  return name;
}

/** The id of a person, given as a user record or as an assignee. */
export function assigneeId(person: { id: number } | { userId: number }): number {
  return hasId(person) ? person.id : person.userId;
}
