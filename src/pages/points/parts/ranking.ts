/** One person or one team, as the server lists them. */
export type RankingEntry = { id: number; name: string; totalPoints: number; pos: number };

export type Leaderboard = {
  teamsByUser: RankingEntry[];
  globalByTeam: RankingEntry[];
  globalByUser: RankingEntry[];
};

const shownRows = 7;

/**
 * The first rows. Somebody further down is shown between their neighbours, after the first three and a gap, which is
 * null.
 */
export function shorten(rankings: RankingEntry[], userId?: number): (RankingEntry | null)[] {
  const own = rankings.findIndex(({ id }) => id === userId);
  if (own < shownRows) return rankings.slice(0, shownRows);
  return [...rankings.slice(0, 3), null, ...rankings.slice(own - 1, own + 2)];
}
