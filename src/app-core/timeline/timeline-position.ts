export type TimelinePosition = "first" | "middle" | "last" | "only-child";

/** Where a row stands decides how much of the joining line it draws. */
export function AppCore_timelinePosition(index: number, count: number): TimelinePosition {
  if (count === 1) return "only-child";
  if (index === 0) return "first";
  return index === count - 1 ? "last" : "middle";
}
