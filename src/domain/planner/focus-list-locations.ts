/*
 * Joins a focus list's entries with the person's locations and splits the result into open and
 * completed ones, by comparing reports with the wanted number of calls.
 */
import type { getProcessedFocusLists } from "../locations/processed-selectors.ts";
import type { ListedLocation } from "../locations/with-distance.ts";

type FocusList = ReturnType<typeof getProcessedFocusLists>[number];
export type FocusListLocation = ListedLocation & FocusList["locations"][number];

/** The locations of a focus list that are the person's own, with what the list wants of each. */
export function Loca_focusListLocations(
  locations: readonly ListedLocation[],
  focusList: Pick<FocusList, "locations">,
): FocusListLocation[] {
  const byId = new Map(locations.map((location) => [location.id, location]));
  return focusList.locations.flatMap((entry) => {
    const location = byId.get(entry.id);
    // The order is the focus list's. Entries without a matching location drop out, and the entry's
    // fields win over the location's where both have one.
    return location ? { ...location, ...entry } : [];
  });
}

/**
 * With 3 calls wanted, 2 reports leave a location open. Without a callQuantity it is completed
 * from the start.
 */
const isCompleted = ({ reports, callQuantity = 0 }: FocusListLocation) => reports.length >= callQuantity;

export function Loca_openFocusListLocations(
  ...list: Parameters<typeof Loca_focusListLocations>
): FocusListLocation[] {
  return Loca_focusListLocations(...list).filter((location) => !isCompleted(location));
}

export function Loca_completedFocusListLocations(
  ...list: Parameters<typeof Loca_focusListLocations>
): FocusListLocation[] {
  return Loca_focusListLocations(...list).filter(isCompleted);
}
