/*
 * Finds the focus lists that contain a location and tells whether a list is active at a given
 * moment.
 */
import type { FocusList } from "../../storage/rows/focus-list.ts";

export function Plan_focusListsOfLocation<List extends Pick<FocusList, "locations">>(
  focusLists: readonly List[],
  locationId: number,
): List[] {
  return focusLists.filter(({ locations }) => locations.some(({ id }) => id === locationId));
}

/** From the first day's beginning until the end, to the minute. */
export function Plan_isFocusListActiveOn({ range }: Pick<FocusList, "range">, date: Date): boolean {
  const start = new Date(range.startDate);
  // Midnight is in the device's time zone. Only the start is widened to its whole day.
  start.setHours(0, 0, 0, 0);
  return start <= date && date < new Date(range.endDate);
}
