/**
 * One award of points: `pointIncrease` is the amount added, not a total.
 */
export type PointsAwardedEvent = { time: Date; pointIncrease: number };
