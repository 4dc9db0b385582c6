import { Flow_findOwnElement, Flow_ownElements, Flow_sectionsOf } from "../../../engine/all-elements.ts";
import type { FlowAnswer } from "../../../engine/answer-model.ts";
import { Flow_isAutomaticAnswer } from "../../../engine/answers.ts";
import type { FlowElement, FlowSection } from "../../../engine/model.ts";
import { Flow_isElementVisible, type SectionSummary } from "../../../engine/summary.ts";

/** The section that a page shows: the root without an id, nothing for an unknown one. */
export function shownSection(flow: FlowSection, sectionId: string | undefined): FlowSection | undefined {
  if (!sectionId) return flow;
  return [...Flow_sectionsOf(flow)].find(({ id }) => id === sectionId);
}

/** The section in which the element stands. */
export function Flow_parentSection(
  flow: FlowSection,
  elementId: string | undefined,
): FlowSection | undefined {
  if (!elementId) return undefined;
  return [...Flow_sectionsOf(flow)].find((section) => Flow_findOwnElement(section, elementId));
}

/** Where a report lists its sub-task: the element, and the section in which it stands. */
export function placeOfSubTask(flow: FlowSection, answers: FlowAnswer[], subTaskId: string) {
  const answer = answers.find(({ type, value }) => type === "reports" && value?.includes(subTaskId));
  const section = answer && Flow_parentSection(flow, answer.element);
  return section && { elementId: answer.element, sectionId: section.id };
}

/** The element to go on to after one that takes a single choice; none when it is answered already. */
export function nextToAnswer(
  section: FlowSection,
  summary: SectionSummary,
  answeredId: string,
): FlowElement | undefined {
  const own = [...Flow_ownElements(section)];
  const at = own.findIndex(({ id }) => id === answeredId);
  if (at === -1 || !isSingleChoice(own[at]!)) return undefined;
  const next = own.slice(at + 1).find((element) => Flow_isElementVisible(summary, element));
  const answer = next && summary.answers[next.id];
  return !answer || Flow_isAutomaticAnswer(answer) ? next : undefined;
}

function isSingleChoice(element: FlowElement): boolean {
  return element.type === "radio" || (element.type === "image-select" && element.maxChoices === 1);
}
