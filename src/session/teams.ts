import { Util_compareTexts } from "../base/util/texts.ts";
import { teams } from "../storage/main-db/main-db.ts";
import type { Team } from "../storage/rows/team.ts";

/** All teams, also deleted ones: what they did keeps their name. */
export async function Team_listSortedByName(): Promise<Team[]> {
  return (await teams().toArray()).sort((one, other) => Util_compareTexts(one.name, other.name));
}

export function Team_namesById(list: readonly Pick<Team, "id" | "name">[]): Record<number, string> {
  return Object.fromEntries(list.map(({ id, name }) => [id, name]));
}
