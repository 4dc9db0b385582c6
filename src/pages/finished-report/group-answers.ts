/*
 * Sorts a flat list of answers into a tree of steps, units, cycles and forms. For each answer
 * placeOf walks down from the step, and findOrAdd reuses or appends a group at each level that
 * applies. The tree is filled in place, so the order of the answers decides the order of the
 * groups.
 */
import type { ReportAnswer } from "../../domain/reports/server-report.ts";
import { I18N_slug } from "../../i18n/translate.ts";
import type { Unit } from "../../storage/rows/unit.ts";
import type { ActionType } from "../../storage/rows/workflow.ts";

/** The answers of one place in a visit, with the places within it. Each stands where it first appeared. */
export type AnswerGroup = {
  answers: ReportAnswer[];
  formGroups: (AnswerGroup & { id: number })[];
  nodeGroups: (AnswerGroup & { cycle: number | string })[];
  unitGroups: (AnswerGroup & { instance: number | string; name: string; image?: string })[];
};
export type ActivityGroup = AnswerGroup & { id: number; name: string; color?: string; logo?: string };

export type GroupedAnswers = { activityGroups: ActivityGroup[]; answers: ReportAnswer[] };

type Known = { steps: ReadonlyMap<unknown, ActionType>; units: ReadonlyMap<unknown, Unit> };

/** Puts each answer where in the visit it was given, as far as this device knows its steps and units. */
export function groupAnswers(answers: readonly ReportAnswer[], known: Known): GroupedAnswers {
  const grouped: GroupedAnswers = { activityGroups: [], answers: [] };
  for (const answer of answers) {
    const place = answer.activityIds && placeOf(answer.activityIds, grouped.activityGroups, known);
    // An answer without a place, or in a step that is not known, stays in the outer list, so none
    // is dropped.
    (place ?? grouped).answers.push(answer);
  }
  return grouped;
}

function placeOf(
  { activity, unit, node, form }: NonNullable<ReportAnswer["activityIds"]>,
  activityGroups: ActivityGroup[],
  { steps, units }: Known,
): AnswerGroup | undefined {
  const step = steps.get(activity);
  if (!step) return undefined;
  const { id, name, display } = step;
  const shownStep = { id, name: I18N_slug(name), color: display?.color, logo: display?.logo };
  let place: AnswerGroup = findOrAdd(activityGroups, "id", shownStep);
  // An unknown unit is skipped as a level, and its cycles and forms hang directly from the step.
  // Two unknown units that both have cycle 0 therefore share one group.
  const knownUnit = unit && units.get(unit.id);
  if (knownUnit) {
    const shownUnit = { instance: unit.instance, name: knownUnit.name, image: knownUnit.data?.image };
    place = findOrAdd(place.unitGroups, "instance", shownUnit);
  }
  if (node) place = findOrAdd(place.nodeGroups, "cycle", { cycle: node.cycle });
  // The form comes last, so a form within a cycle of a unit ends up three levels below the step.
  if (form) place = findOrAdd(place.formGroups, "id", { id: form.id });
  return place;
}

function findOrAdd<Own extends object>(
  groups: (AnswerGroup & Own)[],
  key: keyof Own,
  own: Own,
): AnswerGroup & Own {
  // The comparison is strict: cycle 1 and cycle "1" are two groups. When a group is found, its
  // first name and image stay and the new ones are ignored.
  const found = groups.find((group) => group[key] === own[key]);
  if (found) return found;
  // Each group needs arrays of its own, because later answers are pushed into them.
  const added = { ...own, answers: [], formGroups: [], nodeGroups: [], unitGroups: [] };
  groups.push(added);
  return added;
}
