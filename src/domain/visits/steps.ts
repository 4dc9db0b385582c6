import { UI_showSnackbar } from "../../app-core/ui/snackbar.tsx";
import { Logg_trackEvent } from "../../base/log/analytics.ts";
import { Util_taskQueue } from "../../base/util/async.ts";
import { I18N_pickCurrent } from "../../i18n/inline-texts.ts";
import { IDB_activityOverwritesReadAll } from "../../storage/legacy-db/repositories.ts";
import type { OpenReport } from "../../storage/rows/open-report.ts";
import type { UnitInstance } from "../../storage/rows/unit-report.ts";
import type { ActivityOverwrite } from "../../storage/rows/visit-results.ts";
import type { Activity } from "../../storage/rows/workflow.ts";
import { stepsAfter, stepsReopened, stepsUnlocked, stepsWithout } from "./step-order.ts";
import {
  Acti_addActivitiesOverwrite,
  forgetAnswers,
  forgetSeenCompletion,
  markCompletionSeen,
} from "./step-overwrites.ts";
import { Acti_changeVisit } from "./visit.ts";
import { Acti_dispatch, ActivityStore } from "./visit-store.ts";

/**
 * Steps change one at a time. What answers say about them is stored beside the visit: both have to be written before
 * anybody reads them.
 */
const inTurn = Util_taskQueue();

/** Proposes a step in place of the one that was. */
export function Acti_selectStep(stepId: number): Promise<void> {
  Logg_trackEvent("Start", { label: "activity.selectAction" });
  return Acti_changeVisit((visit) =>
    withSteps(
      visit,
      visit.workflow.activities.map((step) => ({ ...step, selected: step.id === stepId })),
    ),
  );
}

/** Makes a step the current one. It can be finished again, even if a route has set it back. */
export async function Acti_beginStep(step: Activity): Promise<void> {
  Acti_dispatch({ actionType: "SET_CURRENT_ACTION", data: step });
  await inTurn(() => markCompletionSeen(step.id));
}

/** What a step itself keeps of what was done. It is stored twice: with the step, and with the step's definition. */
type Kept = Pick<Activity, "checked" | "note" | "form" | "isIncomplete">;

export function Acti_changeStep(
  stepId: number,
  kept: Kept,
  visitId = ActivityStore.get().visitId,
): Promise<void> {
  const change = <Step extends { id: number }>(step: Step): Step =>
    step.id === stepId ? { ...step, ...kept } : step;
  const fields = Object.keys(kept) as (keyof Kept)[];
  return Acti_changeVisit((visit) => {
    const step = visit.workflow.activities.find(({ id }) => id === stepId);
    if (!step || fields.every((field) => step[field] === kept[field])) return undefined; // visits can be large
    return {
      ...withSteps(visit, visit.workflow.activities.map(change)),
      actionTypes: visit.actionTypes.map(change),
    };
  }, visitId);
}

/**
 * Marks a step as done and proposes the next one. Who finishes a step after a wait hands in the visit that it began
 * in: when that one is no longer open, nothing happens.
 */
export function Acti_finishTask(
  stepId = ActivityStore.get().currentAction?.id,
  visitId = ActivityStore.get().visitId,
): Promise<void> {
  Logg_trackEvent("Start", { label: "activity.finishTask" });
  return inTurn(async () => {
    if (stepId === undefined || ActivityStore.get().visitId !== visitId) return;
    const overwrites = await forgetSeenCompletion(stepId);
    await changeByRules((...steps) => stepsAfter(stepId, ...steps), overwrites, visitId);
  });
}

/** For a step that was done, and has open questions again: it is to be finished again, before what waits for it. */
export const Acti_reopenStep = (stepId: number): Promise<void> =>
  reopen(stepId, ({ completed, finished }) => !!completed || !!finished);

/**
 * For a step that gets more to do. One that only an answer has ticked stays so: nobody may be able to finish it. Whether
 * there is more can take long to tell: only a finished step asks.
 */
export const Acti_reopenFinishedStep = (stepId: number, hasMore = async () => true): Promise<void> =>
  reopen(stepId, async ({ finished }) => !!finished && hasMore());

function reopen(stepId: number, isMeant: (step: Activity) => boolean | Promise<boolean>): Promise<void> {
  const visitId = ActivityStore.get().visitId;
  return inTurn(async () => {
    const step = ActivityStore.get().activity?.activities.find(({ id }) => id === stepId);
    if (!step || !(await isMeant(step))) return;
    const overwrites = await forgetSeenCompletion(stepId);
    await changeByRules((...steps) => stepsReopened(stepId, ...steps), overwrites, visitId);
  });
}

/** For people who come back to the steps: some may have waited for what an answer has ticked since. */
export function Acti_unlockSteps(): Promise<void> {
  const visitId = ActivityStore.get().visitId;
  return inTurn(async () => changeByRules(stepsUnlocked, await IDB_activityOverwritesReadAll(), visitId));
}

type Rules = Parameters<typeof stepsAfter>[2];

function changeByRules(
  change: (steps: readonly Activity[], rules: Rules) => Activity[] | undefined,
  overwrites: ActivityOverwrite[],
  visitId: string | undefined,
): Promise<void> {
  return Acti_changeVisit((visit) => {
    const { actionTypes, workflow } = visit;
    const changed = change(workflow.activities, { actionTypes, overwrites });
    return changed && withSteps(visit, changed);
  }, visitId);
}

const withSteps = (visit: OpenReport, activities: Activity[]): OpenReport => ({
  ...visit,
  workflow: { ...visit.workflow, activities },
});

type StepFlag = { id: number; value: boolean };

/** The steps that a route of a process flow completes or locks, or sets back. */
export type StepsChange = { complete?: StepFlag[]; lock?: StepFlag[] };

type Target = { id: number } | readonly UnitInstance[];

/** An answer about the visited location or some units: its step, and its position in the trail. */
export type AnswerPlace = { step: number; position: number };

/** Changes steps because of an answer about the location, or about some units. */
export function Acti_changeActivities(
  target: Target,
  change: StepsChange,
  place?: AnswerPlace,
): Promise<void> {
  Logg_trackEvent("Start", { label: "activity.changeActivities" });
  const visitId = ActivityStore.get().visitId;
  return inTurn(async () => {
    if (ActivityStore.get().visitId !== visitId) return;
    const changes = changesOf(change);
    const said = { origin: originOf(target), ...(place && { answer: answerOf(target, place) }) };
    for (const { id, field, value } of changes) {
      await Acti_addActivitiesOverwrite({ ...said, activity: id, field, value });
    }
    await Acti_changeVisit((visit) => {
      const changed = visit.workflow.activities.map((step) => {
        const change = changes.find(({ id }) => id === step.id);
        return change ? { ...step, [change.field]: change.value } : step;
      });
      return withSteps(visit, changed);
    }, visitId);
    tellOf(changes);
  });
}

/** Takes back what answers have said about steps, from that one on. */
export function Acti_withdrawChanges(
  target: Target,
  place: AnswerPlace,
  said: readonly StepsChange[],
): Promise<void> {
  const visitId = ActivityStore.get().visitId;
  return inTurn(async () => {
    const origin = originOf(target);
    const withdrawn = said
      .flatMap(changesOf)
      .map(({ id, field, value }) => ({ origin, activity: id, field, value }));
    if (withdrawn.length === 0 || ActivityStore.get().visitId !== visitId) return;
    const overwrites = await forgetAnswers(place, "id" in target ? undefined : target, withdrawn);
    await changeByRules((...steps) => stepsWithout(withdrawn, ...steps), overwrites, visitId);
  });
}

/** The changes for the steps that the visit has. One that is named as done and as locked is only done. */
function changesOf({ complete = [], lock = [] }: StepsChange): StepChange[] {
  const steps = ActivityStore.get().activity?.activities ?? [];
  return steps.flatMap(
    ({ id }) => changeOf(id, "completed", complete) ?? changeOf(id, "blocked", lock) ?? [],
  );
}

type StepChange = StepFlag & { field: ActivityOverwrite["field"] };

function changeOf(stepId: number, field: StepChange["field"], flags: StepFlag[]): StepChange | undefined {
  const flag = flags.find(({ id }) => id === stepId);
  return flag && { ...flag, field };
}

const answerOf = (target: Target, place: AnswerPlace): ActivityOverwrite["answer"] =>
  "id" in target ? place : { ...place, units: target.map(({ instanceId }) => instanceId) };

const originOf = (target: Target): ActivityOverwrite["origin"] =>
  "id" in target
    ? { type: "location", data: target.id }
    : { type: "units", data: target.map(({ unit }) => unit.id) };

function tellOf(changes: readonly StepChange[]): void {
  const concerns = (field: StepChange["field"]) => changes.some((change) => change.field === field);
  if (concerns("completed"))
    UI_showSnackbar(I18N_pickCurrent({ enGB: "You have completed/uncompleted some activities" }));
  if (concerns("blocked"))
    UI_showSnackbar(I18N_pickCurrent({ enGB: "You have locked/unlocked some activities" }));
}
