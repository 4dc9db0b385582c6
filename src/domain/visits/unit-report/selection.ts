/*
 * Reads notes and photos of the selected units, both from their issues and from what was added to
 * them besides.
 */
import { Util_unique } from "../../../base/util/collections.ts";
import type { UnitInstance } from "../../../storage/rows/unit-report.ts";
import { ReportState } from "../report-state.ts";

/** The first note that says something. */
export function Rpts_selectionNote(): string {
  // Goes unit by unit, with the notes of the issues before the added one. A note of blanks is
  // skipped; the chosen one is returned untrimmed.
  const notes = ReportState.actionUnits
    .get()
    .flatMap(({ reportedIssues, added }) => [...reportedIssues.map(({ issue }) => issue.note), added?.note]);
  return notes.find((note) => note?.trim()) ?? "";
}

export function Rpts_selectionImages(): number[] {
  return Util_unique(ReportState.actionUnits.get().flatMap(photosOf));
}

/** A unit without issues has its photos, too. */
export function photosOf({ reportedIssues, added }: UnitInstance): number[] {
  return Util_unique([...reportedIssues.flatMap(({ issue }) => issue.images), ...(added?.images ?? [])]);
}
