import { Util_unique } from "../../../base/util/collections.ts";
import type { ReportedIssue, UnitInstance } from "../../../storage/rows/unit-report.ts";
import {
  PF_addIssuePhotos,
  PF_addIssues,
  PF_removeIssues,
  PF_setIssueNote,
} from "./process-flow/reported-issues.ts";
import { answeredSteps } from "./process-flow/trail.ts";

// Units get issues, photos and a note also besides their answers. These stay when an answer is corrected.

type Added = NonNullable<UnitInstance["added"]>;

/** Notes what the unit has just got, with what it got earlier. */
export function noteAdded(
  unit: UnitInstance,
  { issues = [], images = [], note }: Partial<Added>,
): UnitInstance {
  const { added: earlier, reportedIssues } = unit;
  const photos = Util_unique([...(earlier?.images ?? []), ...images]);
  const steps = answeredSteps(unit.processFlow).length + 1;
  if (earlier && issues.length === 0 && note === undefined) {
    // Photos alone take nothing back: what was answered since stays newer than the rest.
    const taken = images.length > 0 && { photoSteps: steps };
    return { ...unit, added: { ...earlier, images: photos, ...taken } };
  }
  const isThere = (id: number) => reportedIssues.some(({ issue }) => issue.id === id);
  const added = {
    issues: Util_unique([...(earlier?.issues ?? []), ...issues]).filter(isThere),
    images: photos,
    note: note ?? earlier?.note,
    steps,
  };
  return { ...unit, added };
}

/** Takes off issues that came without an answer, once nothing else is said of them. */
export function withoutEmptyIssues(unit: UnitInstance, answered: ReadonlySet<number>): UnitInstance {
  const { added, reportedIssues } = unit;
  if (!added) return unit;
  const isEmpty = ({ issue, fix }: ReportedIssue) =>
    added.issues.includes(issue.id) && !answered.has(issue.id) && !issue.value && !issue.note && !fix;
  const empty = reportedIssues.filter(isEmpty).map(({ issue }) => issue.id);
  return {
    ...unit,
    reportedIssues: PF_removeIssues(reportedIssues, empty),
    added: { ...added, issues: added.issues.filter((id) => !empty.includes(id)) },
  };
}

/** Puts on again what the unit got when it had that many answers. */
export const withAddedAt = (unit: UnitInstance, answers: number): UnitInstance =>
  putOn(unit, (then) => then === answers);

/** Puts on again what the unit got when it had more answers. Notes that are there may be newer. */
export const withAddedAfter = (unit: UnitInstance, answers: number): UnitInstance =>
  putOn(unit, (then) => then > answers, false);

function putOn(
  unit: UnitInstance,
  isMeant: (answers: number) => boolean,
  replacesNotes = true,
): UnitInstance {
  if (!unit.added) return unit;
  const { issues, images, note, steps = Number.POSITIVE_INFINITY, photoSteps = steps } = unit.added;
  const isAllMeant = isMeant(steps - 1);
  let reported = unit.reportedIssues;
  if (isAllMeant) reported = PF_addIssues(reported, issues, { type: "null" });
  if (isAllMeant || isMeant(photoSteps - 1)) reported = PF_addIssuePhotos(reported, images);
  if (isAllMeant && note !== undefined) {
    reported = reported.flatMap((one) =>
      replacesNotes || !one.issue.note ? PF_setIssueNote([one], note) : one,
    );
  }
  return { ...unit, reportedIssues: reported };
}
