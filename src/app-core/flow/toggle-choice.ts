import type { FlowChoice } from "../../engine/model.ts";

/** The picked choices in the element's order, after a tap that adds one or takes it away. */
export function Flow_toggleChoice(
  choices: FlowChoice[],
  pickedIds: readonly string[],
  tappedId: string,
): string[] {
  return choices.map(({ id }) => id).filter((id) => pickedIds.includes(id) !== (id === tappedId));
}

type Element = { choices: FlowChoice[]; maxChoices?: number | null; answerValue: string[] | null };

/** What a tap leaves picked, or null where there is no room for one more. */
export function picksAfterTap({ choices, maxChoices, answerValue }: Element, tappedId: string) {
  const pickedIds = answerValue ?? [];
  const isTakenAway = pickedIds.includes(tappedId);
  if (maxChoices === 1) return isTakenAway ? [] : [tappedId];
  const next = Flow_toggleChoice(choices, pickedIds, tappedId);
  return isTakenAway || maxChoices == null || next.length <= maxChoices ? next : null;
}
