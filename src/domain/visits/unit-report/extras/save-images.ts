/*
 * Applies a change of photos to the selected units and then to the answers that the office reads.
 * The difference between the two photo lists is worked out once, and each unit applies it to its
 * own photos. finishSelected stores the changed units and saves the report before it runs the
 * second callback, so the office's entries are built from the final units.
 */
import { Logg_trackEvent } from "../../../../base/log/analytics.ts";
import { I18N_slug } from "../../../../i18n/translate.ts";
import type { UnitInstance } from "../../../../storage/rows/unit-report.ts";
import { ReportState } from "../../report-state.ts";
import { noteAdded, withoutEmptyIssues } from "../added.ts";
import {
  ExhaustiveAnswerKey,
  Rpts_buildExhaustiveAnswers,
  Rpts_mergeExhaustiveAnswers,
  removePhotosFromAnswers,
} from "../exhaustive-answers.ts";
import { answeredIssues } from "../process-flow/answered-issues.ts";
import { PF_addIssuePhotos, PF_addIssues } from "../process-flow/reported-issues.ts";
import { photosOf } from "../selection.ts";
import { finishSelected } from "./finish-selected.ts";

type Photos = readonly number[];

/** Changes the photos of the selected units by what was taken and what was deleted: each keeps its own. */
export async function Rpts_saveImages(before: Photos, after: Photos): Promise<void> {
  Logg_trackEvent("Start", { label: "report.saveImages" });
  // With 1 and 2 before and 2 and 3 after, 1 is deleted and 3 is taken. Photo 2 is left alone,
  // even in units that do not have it.
  const deleted = before.filter((id) => !after.includes(id));
  const taken = after.filter((id) => !before.includes(id));
  const allowed = [...ReportState.allowedIssues.get()];
  const label = I18N_slug(ReportState.actionType.get()?.name) ?? "";
  await finishSelected(
    (unit) => {
      // Whether a unit had photos is judged before the deletion: one whose sole photo is swapped
      // for another does not get the allowed issues a second time.
      const changed = withPhotos(
        withoutPhotos(unit, deleted),
        taken,
        photosOf(unit).length === 0 ? allowed : [],
      );
      const hasLost = deleted.length > 0 && photosOf(changed).length === 0;
      return hasLost ? withoutEmptyIssues(changed, issuesOfAnswers(changed)) : changed;
    },
    async (activityId, units) => {
      const instances = units.map(({ instanceId }) => instanceId);
      // Clears the deleted photos from answers to questions as well, which the entries built below
      // do not touch.
      await removePhotosFromAnswers(activityId, instances, deleted);
      const entries = units.map((instance) => {
        const unit = { id: instance.unit.id, instance: instance.instanceId };
        const value = photosOf(instance);
        // Naming no question and adding "photos" keeps this entry apart from the unit's answers:
        // step 5, unit 8 and instance "x" give the key "a5pcffqu8uixphotos".
        const given = {
          activityId,
          label,
          value: { type: "pendingPhotos", value },
          extra: "photos",
        } as const;
        // The key must be built from the same fields as when the entry was written, or the old
        // entry would stay.
        if (value.length === 0) return { [ExhaustiveAnswerKey(given, unit)]: null };
        return Rpts_buildExhaustiveAnswers({ ...given, subject: { type: "units", units: [unit] } });
      });
      await Rpts_mergeExhaustiveAnswers(Object.assign({}, ...entries));
    },
  );
}

function issuesOfAnswers({ processFlow }: UnitInstance): ReadonlySet<number> {
  const flow = ReportState.processFlow.get();
  return flow ? answeredIssues(flow, processFlow) : new Set();
}

function withPhotos(unit: UnitInstance, taken: Photos, allowed: readonly number[]): UnitInstance {
  const present = unit.reportedIssues.map(({ issue }) => issue.id);
  // Without new photos no issue is added. With 3 and 4 allowed and 3 already reported, just 4 is
  // new.
  const issues = taken.length > 0 ? allowed.filter((id) => !present.includes(id)) : [];
  // The issues have to be there before the photos are added, so that a unit without any issue has
  // something to attach them to.
  const reported = PF_addIssues(unit.reportedIssues, issues, { type: "null" });
  return noteAdded(
    { ...unit, reportedIssues: PF_addIssuePhotos(reported, taken) },
    { issues, images: [...taken] },
  );
}

type Photographed = Pick<UnitInstance, "reportedIssues" | "processFlow" | "added">;

/** The answers lose them, too: they are gone through again whenever somebody goes back. */
export function withoutPhotos<Subject extends Photographed>(subject: Subject, deleted: Photos): Subject {
  const kept = (images: Photos) => images.filter((id) => !deleted.includes(id));
  const { reportedIssues, processFlow, added } = subject;
  // Builds new objects and leaves the given subject as it was. A photo answer that loses its last
  // photo remains an answer with an empty list, so the trail keeps its length, and fix and added
  // appear just where they were present.
  return {
    ...subject,
    reportedIssues: reportedIssues.map(({ issue, fix, ...rest }) => ({
      ...rest,
      issue: { ...issue, images: kept(issue.images) },
      ...(fix && { fix: { ...fix, images: kept(fix.images) } }),
    })),
    processFlow: processFlow.map((step) =>
      step.answer?.type === "photo"
        ? { ...step, answer: { ...step.answer, value: kept(step.answer.value) } }
        : step,
    ),
    ...(added && { added: { ...added, images: kept(added.images) } }),
  };
}
