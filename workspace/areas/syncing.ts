import type { Person } from "../records.ts";
import { Refusal } from "../refusal.ts";

/** Where a sync starts: an ISO text, milliseconds, or nothing for the beginning. */
export function momentOf(value: string | number | null): number {
  const moment = new Date(value ?? 0).getTime();
  if (Number.isNaN(moment)) throw new Refusal(400, `Not a date: "${value}"`);
  return moment;
}

export const teamIds = (person: Person): number[] => (person.teams ?? []).map((team) => team.id);

/** Where a sync of the teams' work starts: from the beginning when the person's teams have changed. */
export function momentForTeams(
  person: Person,
  { lastSyncTime, teams }: { lastSyncTime: string; teams: number[] },
): number {
  const present = teamIds(person);
  const same = present.length === teams.length && present.every((team) => teams.includes(team));
  return same ? momentOf(lastSyncTime) : momentOf(null);
}
