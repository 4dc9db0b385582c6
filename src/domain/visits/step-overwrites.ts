import { Logg_trackEvent } from "../../base/log/analytics.ts";
import { isDeepEqual } from "../../engine/deep-equal.ts";
import { IDB_connection } from "../../storage/legacy-db/connection.ts";
import { IDB_clear } from "../../storage/legacy-db/raw.ts";
import type { UnitInstance } from "../../storage/rows/unit-report.ts";
import type { ActivityOverwrite } from "../../storage/rows/visit-results.ts";
import { changeStepResults } from "./step-results.ts";

const storeName = "activity_overwrite";

/**
 * Sets a flag of a step that outlasts what the steps' order says. Of several the last one counts: one that takes the
 * place of an earlier one of the same answer about a location is a new row, too.
 */
export function Acti_addActivitiesOverwrite(added: ActivityOverwrite): Promise<unknown> {
  Logg_trackEvent("Start", { label: "activity.addActivitiesOverwrite" });
  const isReplaced = (row: ActivityOverwrite) =>
    row.origin.type === "location" && isDeepEqual({ ...saidBy(row), value: added.value }, added);
  return changeOverwrites((rows) => [...rows.filter((row) => !isReplaced(row)), added]);
}

const saidBy = ({ id: _, isSeen: _seen, ...said }: ActivityOverwrite): ActivityOverwrite => said;

/** For a step that is begun: what was said about its end until now holds as long as people only look at it. */
export function markCompletionSeen(stepId: number): Promise<unknown> {
  const isNew = ({ activity, field, isSeen }: ActivityOverwrite) =>
    activity === stepId && field === "completed" && !isSeen;
  return changeOverwrites((rows) => rows.map((row) => (isNew(row) ? { ...row, isSeen: true } : row)));
}

/** For a step that somebody finishes, or opens again. */
export function forgetSeenCompletion(stepId: number): Promise<ActivityOverwrite[]> {
  return changeOverwrites((rows) => rows.filter(({ activity, isSeen }) => activity !== stepId || !isSeen));
}

/**
 * For answers that are taken back: those of a step from one position of its trail on, about some units or all. Rows of
 * older versions do not name their answer.
 */
export function forgetAnswers(
  { step, position }: NonNullable<ActivityOverwrite["answer"]>,
  units: readonly UnitInstance[] | undefined,
  unnamed: readonly ActivityOverwrite[],
): Promise<ActivityOverwrite[]> {
  const taken = new Set(units?.map(({ instanceId }) => instanceId));
  return changeOverwrites((rows) =>
    rows.flatMap((row) => {
      const { answer, ...said } = saidBy(row);
      if (!answer) return unnamed.some((one) => isDeepEqual(one, said)) ? [] : row;
      if (answer.step !== step || answer.position < position) return row;
      const left = answer.units?.filter((id) => !taken.has(id)) ?? [];
      return left.length > 0 ? { ...row, answer: { ...answer, units: left } } : [];
    }),
  );
}

/** What the change leaves out is removed; what it adds comes last. Gives what is said from then on. */
async function changeOverwrites(
  change: (rows: ActivityOverwrite[]) => ActivityOverwrite[],
): Promise<ActivityOverwrite[]> {
  let after: ActivityOverwrite[] = [];
  await changeStepResults([storeName], async (transaction) => {
    const overwrites = transaction.objectStore(storeName);
    const before: ActivityOverwrite[] = await overwrites.getAll();
    after = change(before);
    const kept = new Set(after.map(({ id }) => id));
    for (const { id } of before) if (!kept.has(id)) await overwrites.delete(id!);
    for (const row of after) if (!before.includes(row)) await overwrites.put(row);
  });
  return after;
}

export function Acti_deleteActivitiesOverwrite(): Promise<void> {
  Logg_trackEvent("Start", { label: "activity.deleteActivitiesOverwrite" });
  return IDB_clear(IDB_connection(), storeName);
}
