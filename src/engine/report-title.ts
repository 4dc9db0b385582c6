import { Flow_findElement } from "./all-elements.ts";
import { Flow_isAnswerEmpty } from "./answers.ts";
import { Flow_choiceLabel } from "./choices.ts";
import type { FlowSection } from "./model.ts";
import type { SectionSummary } from "./summary.ts";

/** The title that the flow's title-giving element has been answered with, if there is one. */
export function Flow_reportTitle(flow: FlowSection, summary: SectionSummary): string | null {
  const elementId = flow.titleAssigningElement;
  const answer = elementId ? summary.answers[elementId] : undefined;
  if (!elementId || !answer || Flow_isAnswerEmpty(answer)) return null;
  const element = Flow_findElement(flow, elementId);
  if (answer.type === "text-capture" && element?.type === "text-capture") return answer.value;
  if (answer.type === "radio" && element?.type === "radio") {
    return Flow_choiceLabel(element.choices, answer.value!) ?? null;
  }
  if (
    (answer.type === "dropdown" && element?.type === "dropdown") ||
    (answer.type === "image-select" && element?.type === "image-select")
  ) {
    return Flow_choiceLabel(element.choices, answer.value![0]!) ?? null;
  }
  return null;
}
