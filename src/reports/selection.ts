/*
 * Reads the issues reported on the units that ReportState.actionUnits holds at the moment of the
 * call. One function picks a note from them, the other the distinct images.
 */
import { Util_unique } from "../base/util/collections.ts";
import type { ReportedIssue } from "../storage/rows/unit-report.ts";
import { ReportState } from "./report-state.ts";

const issuesOfSelection = (): ReportedIssue["issue"][] =>
  ReportState.actionUnits.get().flatMap(({ reportedIssues }) => reportedIssues.map(({ issue }) => issue));

/** The first note that says something. */
export function Rpts_selectionNote(): string {
  // A note of blanks alone is passed over; the chosen one comes back untrimmed.
  return issuesOfSelection().find(({ note }) => note.trim())?.note ?? "";
}

export function Rpts_selectionImages(): number[] {
  return Util_unique(issuesOfSelection().flatMap(({ images }) => images));
}
