/*
 * Books awarded points on a person and ranks people and teams by their totals. The running total
 * is kept on the person record, while a team's total is summed from its members at each request,
 * so it needs no update when points are awarded.
 */
import type { Person } from "../records.ts";
import type { Area } from "./area.ts";
import { teamIds } from "./syncing.ts";

export const points = {
  awardPoints: ({ workspace, person, body }) => {
    const { pointsAwards, people } = workspace.tables;
    let totalPoints = person.totalPoints ?? 0;
    for (const { time, pointIncrease } of body.pointsAwardedEvents) {
      // Person and time identify an award, so two events of one person with the same time count
      // once, even within one request.
      const key = `${person.id} ${time}`;
      if (pointsAwards.get(key)) continue; // sent again after a lost answer
      pointsAwards.put({ key, person: person.id, pointIncrease });
      totalPoints += pointIncrease;
    }
    if (totalPoints !== person.totalPoints) people.change(person.id, { totalPoints });
    return { totalPoints };
  },

  "leaderboard.refreshV2": ({ workspace, person }) => {
    const people = workspace.tables.people.all();
    const inTeam = (team: number) => people.filter((one) => teamIds(one).includes(team));
    // Whoever shares at least one team with the person, who is included as well if they have a
    // team.
    const colleagues = people.filter((one) => teamIds(one).some((team) => teamIds(person).includes(team)));
    const teams = workspace.tables.teams.all().map((team) => ({
      ...team,
      totalPoints: inTeam(team.id).reduce((sum, one) => sum + (one.totalPoints ?? 0), 0),
    }));
    return {
      leaderboard: {
        teamsByUser: rank(colleagues),
        globalByTeam: rank(teams),
        globalByUser: rank(people),
      },
    };
  },
} satisfies Area;

/**
 * Equal totals still get different positions: 50, 50 and 20 become 1, 2 and 3, with ties left in
 * input order because the sort is stable. A missing total counts as 0.
 */
function rank(rows: Pick<Person, "id" | "name" | "totalPoints">[]) {
  return rows
    .map(({ id, name, totalPoints = 0 }) => ({ id, name, totalPoints }))
    .sort((a, b) => b.totalPoints - a.totalPoints)
    .map((row, index) => ({ ...row, pos: index + 1 }));
}
