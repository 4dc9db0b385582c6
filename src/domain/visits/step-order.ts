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
    blocked: waitsAtStart(step, index),
    selected: index === 0,
  }));
}

const waitsAtStart = ({ dependencies }: Activity, index: number) => index > 0 && dependencies.length > 0;

/** What the flags of steps depend on besides the steps themselves. */
type Rules = { actionTypes: readonly ActionType[]; overwrites: readonly ActivityOverwrite[] };

/**
 * The steps once one of them is done: those that waited for it open, unless something else was said about them, and
 * the next one is proposed. What a person has selected in the meantime stays selected.
 */
export function stepsAfter(finishedId: number, steps: readonly Activity[], rules: Rules): Activity[] {
  const after = changeStep(steps, finishedId, () => ({ completed: true, finished: true }));
  return proposeNext(finishedId, lockSteps(after, rules));
}

/** The steps once one that was done has open questions again. */
export function stepsReopened(reopenedId: number, steps: readonly Activity[], rules: Rules): Activity[] {
  return lockSteps(
    changeStep(steps, reopenedId, ({ completed, finished }) => ({
      completed: false,
      finished: false,
      wasFinished: completed && finished,
    })),
    rules,
  );
}

/**
 * The steps without the locks that nothing needs any more, if there are any: an answer may have ticked what a step waited
 * for, and nobody has finished one since.
 */
export function stepsUnlocked(steps: readonly Activity[], rules: Rules): Activity[] | undefined {
  const after = lockSteps(steps, rules);
  const isFree = ({ blocked }: Activity, index: number) => blocked && !after[index]!.blocked;
  if (!steps.some(isFree)) return undefined;
  return steps.map((step, index) => (isFree(step, index) ? { ...step, blocked: false } : step));
}

/** The steps once some of what was said about them no longer holds. What a person has finished stays done. */
export function stepsWithout(
  withdrawn: readonly Pick<ActivityOverwrite, "activity" | "field">[],
  steps: readonly Activity[],
  rules: Rules,
): Activity[] {
  const after = withdrawn.reduce(
    (changed, { activity, field }) =>
      changeStep(changed, activity, (step, index) => {
        const rest = rules.overwrites.findLast((row) => row.activity === activity && row.field === field);
        if (field === "blocked") return { blocked: rest?.value ?? waitsAtStart(step, index) };
        const completed = rest?.value ?? !!step.finished;
        return { completed, ...(step.completed && !completed && { finished: false }) };
      }),
    [...steps],
  );
  return lockSteps(after, rules);
}

const changeStep = (
  steps: readonly Activity[],
  id: number,
  change: (step: Activity, index: number) => Partial<Activity>,
): Activity[] => steps.map((step, index) => (step.id === id ? { ...step, ...change(step, index) } : step));

/** Locks what waits for other steps. Only a route opens those with a lock of their own. */
function lockSteps(steps: readonly Activity[], { actionTypes, overwrites }: Rules): Activity[] {
  const manual = new Set(actionTypes.flatMap(({ id, options }) => (options?.manualBlock ? id : [])));
  const isShut = ({ id, blocked }: Activity) => {
    const said = overwrites.findLast(({ activity, field }) => activity === id && field === "blocked");
    return !!(manual.has(id) ? blocked : said?.value);
  };
  const after = steps.map((step) => ({ ...step }));
  // The steps are gone through in order: what was said about one counts for those that come after it.
  for (const step of after) {
    if (manual.has(step.id)) continue;
    step.blocked = isWaiting(step, after, isShut);
    for (const { activity, field, value } of overwrites) if (activity === step.id) step[field] = value;
  }
  return after;
}

/**
 * A step that is open again holds up also what comes after those that were done since. One that a route keeps locked
 * does not: nobody could ever finish it. What waits for that very step goes on only if a person had finished it: where
 * only an answer had ticked it, the lock is meant for both.
 */
function isWaiting(
  waiting: Activity,
  steps: readonly Activity[],
  isShut: (step: Activity) => boolean,
): boolean {
  const { dependencies } = waiting;
  const needed = new Set(dependencies);
  for (const id of needed) {
    const step = steps.find((one) => one.id === id);
    const isDirect = dependencies.includes(id);
    const isOpenAgain = step?.finished === false && !step.completed;
    const isPassed = isOpenAgain && isShut(step) && (!isDirect || step.wasFinished);
    if (!isPassed && (isDirect ? !step?.completed : isOpenAgain && step !== waiting)) return true;
    for (const further of step?.dependencies ?? []) needed.add(further); // the loop comes to them, too
  }
  return false;
}

function proposeNext(finishedId: number, steps: Activity[]): Activity[] {
  const finished = steps.find(({ id }) => id === finishedId);
  const selected = steps.find((step) => step.selected);
  if (!finished || (selected && selected !== finished)) return steps;
  const next = steps.find(({ position, completed }) => position > finished.position && !completed);
  return steps.map((step) => ({ ...step, selected: step === next }));
}
