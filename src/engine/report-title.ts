/*
 * Finds the title of a report in the answer to the element that the flow names for it. Texts are
 * used as they are and choices by their label; the other answer types give null, as do a missing
 * or empty answer and an element whose type does not match the answer's.
 */
import { Util_unreachable } from "../base/util/errors.ts";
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
  switch (answer.type) {
    case "text-capture":
      return element?.type === "text-capture" ? answer.value : null;
    case "radio":
      if (element?.type !== "radio") return null;
      return Flow_choiceLabel(element.choices, answer.value!) ?? null;
    case "dropdown":
    case "image-select":
      if (element?.type !== answer.type) return null;
      // Of several choices just the first gives the title. The empty check above has to rule out
      // an empty list before this access.
      return Flow_choiceLabel(element.choices, answer.value![0]!) ?? null;
    case "checkbox":
    case "confirmation":
    case "datetime":
    case "extensible-files":
    case "files-select":
    case "number":
    case "photo":
    case "reports":
    case "section":
    case "signature":
    case "unit-select":
    case "yes-no":
      return null;
    default:
      return Util_unreachable(answer);
  }
}
