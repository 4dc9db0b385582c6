import { Flow_isAnswerableElement } from "./element-kinds.ts";
import type { FlowChoice, FlowElement } from "./model.ts";

/** Nothing for an id that the list lacks: a choice may have been removed since it was chosen. */
export function Flow_choiceLabel(choices: FlowChoice[], choiceId: string): string | undefined {
  return choices.find((choice) => choice.id === choiceId)?.label;
}

export function Flow_choiceValue(choices: FlowChoice[], choiceId: string): FlowChoice["value"] {
  return choices.find((choice) => choice.id === choiceId)?.value;
}

/** Names the choices of an element by their ids, or null where there is nothing to choose. */
export function Flow_choicesLookup(element: FlowElement): Record<string, string> | null {
  if (!Flow_isAnswerableElement(element) || !("choices" in element)) return null;
  return Object.fromEntries(element.choices.map(({ id, label }) => [id, label]));
}
