import { isDeepEqual } from "../../../engine/deep-equal.ts";
import type { ExhaustiveAnswer } from "../../../engine/exhaustive-answers.ts";
import { Rpts_openReportChange } from "../../../storage/main-db/open-report.ts";
import type { ProcessFlowStep } from "../../../storage/rows/process-flow.ts";
import type { UnitInstance } from "../../../storage/rows/unit-report.ts";
import { ActivityStore } from "../visit-store.ts";
import { cycleAt } from "./process-flow/trail.ts";

// What the office reads: each answer of a visit with its label, told apart by where it was given.

type Entries = Record<string, ExhaustiveAnswer>;
/** Null takes an answer out of the visit. */
export type VisitAnswers = Record<string, ExhaustiveAnswer | null>;
type AnsweredUnit = { id: number; instance: string };

type Given = {
  label: string;
  value: ExhaustiveAnswer["value"];
  activityId?: number | null;
  /** The question of a process flow, and how often it was met before. */
  pfNodeId?: number | null;
  cycleId?: number | null;
  formId?: number | null;
  formQuestionId?: number | null;
  /** What a unit got besides its answers. */
  extra?: "photos" | "note";
  subject: { type: "location" } | { type: "units"; units: readonly AnsweredUnit[] };
};

export function ExhaustiveAnswerKey(given: Omit<Given, "label" | "value" | "subject">, unit?: AnsweredUnit) {
  const { activityId, pfNodeId, cycleId, formId, formQuestionId, extra } = given;
  const text = (id: unknown) => id ?? "";
  const place = `a${text(activityId)}p${text(pfNodeId)}c${text(cycleId)}f${text(formId)}`;
  return `${place}fq${text(formQuestionId)}u${text(unit?.id)}ui${text(unit?.instance)}${text(extra)}`;
}

/** One entry for the location, or one for each unit. */
export function Rpts_buildExhaustiveAnswers(given: Given): Entries {
  const { label, value, subject } = given;
  const timestamp = new Date().toISOString();
  const units = subject.type === "units" ? subject.units : [undefined];
  return Object.fromEntries(
    units.map((unit) => {
      const activityIds = placeOf(given, unit);
      return [
        ExhaustiveAnswerKey(given, unit),
        { label, value, timestamp, ...(activityIds && { activityIds }) },
      ];
    }),
  );
}

function placeOf(given: Given, unit?: AnsweredUnit): ExhaustiveAnswer["activityIds"] {
  const { activityId, pfNodeId, cycleId, formId, formQuestionId } = given;
  if (activityId == null) return undefined;
  return {
    activity: activityId,
    ...(pfNodeId != null && { node: { id: pfNodeId, cycle: cycleId ?? undefined } }),
    ...(unit && { unit: { id: unit.id, instance: unit.instance } }),
    ...(formId != null && { form: { id: formId, question: formQuestionId ?? undefined } }),
  };
}

/**
 * Lays the entries over those of the visit in which they were given, if it is still open. A visit from an old version
 * collects none.
 */
export async function Rpts_mergeExhaustiveAnswers(
  entries: VisitAnswers,
  visitId = ActivityStore.get().visitId,
): Promise<void> {
  await changeEntries((stored) => merge(stored, entries), visitId);
}

function merge(stored: Entries, entries: VisitAnswers): Entries {
  const merged = Object.entries({ ...stored, ...entries });
  return Object.fromEntries(merged.flatMap(([key, answer]) => (answer ? [[key, answer]] : [])));
}

/** For units that get the form of another one there: the office reads of them what it reads of that one. */
export async function copyFormAnswers(
  stepId: number,
  from: UnitInstance,
  units: readonly UnitInstance[],
  position: number,
): Promise<void> {
  const { question } = from.processFlow[position]!;
  const place = { activityId: stepId, pfNodeId: question, cycleId: cycleAt(from.processFlow, position) };
  const copyFor = ({ unit, instanceId }: UnitInstance, answer: ExhaustiveAnswer) => {
    const { form } = answer.activityIds!;
    const about = { id: unit.id, instance: instanceId };
    const key = ExhaustiveAnswerKey({ ...place, formId: form?.id, formQuestionId: form?.question }, about);
    return [key, { ...answer, activityIds: { ...answer.activityIds!, unit: about } }] as const;
  };

  await changeEntries((stored) => {
    const there = Object.entries(stored).filter(([, { activityIds }]) => {
      const { activity, node } = activityIds ?? {};
      return activity === stepId && node?.id === question && node.cycle === place.cycleId;
    });
    const answersAbout = (subjects: readonly UnitInstance[]) => {
      const instances = new Set<string | undefined>(subjects.map(({ instanceId }) => instanceId));
      return there.filter(([, { activityIds }]) => instances.has(activityIds?.unit?.instance));
    };
    const outdated = answersAbout(units).map(([key]) => [key, null] as const);
    const copies = answersAbout([from]).flatMap(([, answer]) => units.map((unit) => copyFor(unit, answer)));
    const told = Object.fromEntries([...outdated, ...copies]);
    const isNews = Object.entries(told).some(([key, answer]) => !isDeepEqual(answer, stored[key]));
    return isNews ? merge(stored, told) : undefined; // mostly the page has told it of all units
  });
}

type TakenBack = { trail: readonly ProcessFlowStep[]; position: number; instance?: string };

/** Removes what was answered after those positions: the office must not read what was taken back. */
export async function removeAnswersAfter(stepId: number, subjects: readonly TakenBack[]): Promise<void> {
  const nameOf = (instance: string | undefined, question: number, cycle: number | undefined) =>
    [instance, question, cycle].join();
  const dropped = new Set(
    subjects.flatMap(({ trail, position, instance }) =>
      trail.flatMap(({ question }, index) =>
        index > position ? nameOf(instance, question, cycleAt(trail, index)) : [],
      ),
    ),
  );
  if (dropped.size === 0) return;
  const isDropped = ({ activityIds }: ExhaustiveAnswer) =>
    activityIds?.activity === stepId &&
    activityIds.node !== undefined &&
    dropped.has(nameOf(activityIds.unit?.instance, activityIds.node.id, activityIds.node.cycle));
  await changeEntries((stored) =>
    Object.fromEntries(Object.entries(stored).filter(([, answer]) => !isDropped(answer))),
  );
}

/** Removes what was answered about units that have left the step. */
export async function removeUnitAnswers(stepId: number, instances: readonly string[]): Promise<void> {
  if (instances.length === 0) return;
  const left = new Set<string | undefined>(instances);
  const isOfUnit = ({ activityIds }: ExhaustiveAnswer) =>
    activityIds?.activity === stepId && left.has(activityIds.unit?.instance);
  await changeEntries((stored) =>
    Object.fromEntries(Object.entries(stored).filter(([, answer]) => !isOfUnit(answer))),
  );
}

/**
 * What was answered in a step about the units, or about the location, shows those photos no longer. A question keeps
 * its answer without the last one; what a unit got besides its answers is gone with it.
 */
export async function removePhotosFromAnswers(
  stepId: number,
  instances: readonly (string | undefined)[],
  photos: readonly number[],
): Promise<void> {
  if (photos.length === 0) return;
  const without = (answer: ExhaustiveAnswer): ExhaustiveAnswer | null => {
    const { activityIds, value } = answer;
    const isMeant = activityIds?.activity === stepId && instances.includes(activityIds.unit?.instance);
    if (!isMeant || value.type !== "pendingPhotos") return answer;
    const kept = (value.value as number[]).filter((id) => !photos.includes(id));
    return kept.length > 0 || activityIds.node ? { ...answer, value: { ...value, value: kept } } : null;
  };
  await changeEntries((stored) => {
    const changed = Object.entries(stored).map(([key, answer]) => [key, without(answer)]);
    return merge(stored, Object.fromEntries(changed));
  });
}

async function changeEntries(
  change: (stored: Entries) => Entries | undefined,
  visitId = ActivityStore.get().visitId,
): Promise<void> {
  await Rpts_openReportChange(visitId, (visit) => {
    const exhaustiveAnswers = visit.exhaustiveAnswers && change(visit.exhaustiveAnswers);
    return exhaustiveAnswers ? { ...visit, exhaustiveAnswers } : undefined;
  });
}
