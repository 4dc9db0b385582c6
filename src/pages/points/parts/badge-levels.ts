import type { AreaMessageKey } from "../../../i18n/translate.ts";

/** The levels in their order, each with the total of points that reaches it. */
export const BadgeLevels = [
  { level: "rookie", worth: 0 },
  { level: "apprentice", worth: 100 },
  { level: "ambassador", worth: 800 },
  { level: "professional", worth: 3000 },
  { level: "champion", worth: 8000 },
] as const;

type Badge = (typeof BadgeLevels)[number];

export const titleOf = ({ level }: Badge): AreaMessageKey => `leaderboard.badges.${level}`;
export const subtitleOf = ({ level }: Badge): AreaMessageKey => `leaderboard.badgeSub.${level}`;
export const pictureOf = ({ level }: Badge) => `res/badges/${level}.gif`;

/** `pointsLeft` is absent on the highest level. */
type Progress = { badge: Badge; pointsLeft?: number; percent: number };

/** Where a total stands between the levels. */
export function progressOf(total: number): Progress {
  const badge = BadgeLevels.findLast(({ worth }) => worth <= total) ?? BadgeLevels[0];
  const next = BadgeLevels.find(({ worth }) => worth > total);
  if (!next) return { badge, percent: 100 };
  const percent = ((total - badge.worth) / (next.worth - badge.worth)) * 100;
  return { badge, pointsLeft: next.worth - total, percent };
}
