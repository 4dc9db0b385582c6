import { err } from "../../../base/log/crash-report.ts";
import { Util_findOrThrow } from "../../../base/util/collections.ts";
import type { ExhaustiveAnswer } from "../../../engine/exhaustive-answers.ts";
import type { Form } from "../../../storage/rows/form.ts";
import type { Activity } from "../../../storage/rows/workflow.ts";

/**
 * The answers step by step, and those of one form in the order of its questions. What has no such place stays where
 * it was given. Without the step or the form of an answer they all do.
 */
export function inReportOrder(
  answers: readonly ExhaustiveAnswer[],
  steps: readonly Activity[],
  forms: readonly Form[],
  { report = err } = {},
): ExhaustiveAnswer[] {
  const stepOf = ({ activityIds }: ExhaustiveAnswer) => activityIds?.activity;
  const formOf = ({ activityIds }: ExhaustiveAnswer) => activityIds?.form?.id;
  const positionOfStep = (answer: ExhaustiveAnswer) =>
    Util_findOrThrow(steps, ({ id }) => id === stepOf(answer)).position;
  const positionInForm = (answer: ExhaustiveAnswer) => {
    const { questions } = Util_findOrThrow(forms, ({ id }) => id === formOf(answer));
    return questions.findIndex(({ id }) => id === answer.activityIds?.form?.question);
  };
  try {
    const byStep = sortWithin(answers, (answer) => answer.activityIds && "step", positionOfStep);
    return sortWithin(
      byStep,
      (answer) => formOf(answer) !== undefined && `${stepOf(answer)} ${formOf(answer)}`,
      positionInForm,
    );
  } catch (error) {
    report(error, { extra: { answers } });
    return [...answers];
  }
}

/** Sorts the items of each group among the places that they have. Those without a group keep theirs. */
function sortWithin<Item>(
  items: readonly Item[],
  groupOf: (item: Item) => string | false | undefined,
  rank: (item: Item) => number,
): Item[] {
  const groups = new Map<string, { item: Item; rank: number }[]>();
  for (const item of items) {
    const group = groupOf(item);
    if (group) groups.set(group, [...(groups.get(group) ?? []), { item, rank: rank(item) }]);
  }
  for (const members of groups.values()) members.sort((a, b) => a.rank - b.rank);
  return items.map((item) => {
    const group = groupOf(item);
    return group ? groups.get(group)!.shift()!.item : item;
  });
}
