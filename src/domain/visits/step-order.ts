import { Util_sorted } from "../../base/util/collections.ts";
import type { ActivityOverwrite } from "../../storage/rows/visit-results.ts";
import type { ActionType, Activity } from "../../storage/rows/workflow.ts";

/** The steps of a new visit in their order. The first one is always open; the others may wait for earlier ones. */
export function stepsAtStart(activities: readonly Activity[]): Activity[] {
  const inOrder = Util_sorted(activities, (a, b) => a.position - b.position);
  return inOrder.map((step, index) => ({
    ...step,
    checked: false,
    completed: false,
    blocked: index > 0 && step.dependencies.length > 0,
    selected: index === 0,
  }));
}

/**
 * The steps once one of them is done: those that waited for it open, unless something else was said about them, and
 * the next one is proposed. What a person has selected in the meantime stays selected.
 */
export function stepsAfter(
  finishedId: number,
  steps: readonly Activity[],
  actionTypes: readonly ActionType[],
  overwrites: readonly ActivityOverwrite[],
): Activity[] {
  const manual = new Set(actionTypes.flatMap(({ id, options }) => (options?.manualBlock ? id : [])));
  const after = steps.map((step) => ({ ...step, completed: step.id === finishedId || step.completed }));
  const isDone = (id: number) => after.some((step) => step.id === id && step.completed);
  // In order: what was said about one step counts for those that come after it.
  for (const step of after) {
    if (manual.has(step.id)) continue;
    step.blocked = !step.dependencies.every(isDone);
    for (const { activity, field, value } of overwrites) if (activity === step.id) step[field] = value;
  }
  return proposeNext(finishedId, after);
}

function proposeNext(finishedId: number, steps: Activity[]): Activity[] {
  const finished = steps.find(({ id }) => id === finishedId);
  const selected = steps.find((step) => step.selected);
  if (!finished || (selected && selected !== finished)) return steps;
  const next = steps.find(({ position, completed }) => position > finished.position && !completed);
  return steps.map((step) => ({ ...step, selected: step === next }));
}
