import type { FlowElement, FlowSection, FlowStep } from "./model.ts";

/** The step's elements, each followed by those that its value may reveal, and so on. */
export function Flow_stepElements(step: FlowStep): Generator<FlowElement> {
  return withRevealed(step.elements);
}

function* withRevealed(elements: FlowElement[]): Generator<FlowElement> {
  for (const element of elements) {
    yield element;
    for (const showIf of element.showIfs ?? []) yield* withRevealed(showIf.elements);
  }
}

/** The elements of the section's own steps; a nested section counts as one of them. */
export function* Flow_ownElements(section: FlowSection): Generator<FlowElement> {
  for (const step of section.steps) yield* Flow_stepElements(step);
}

export function* Flow_sectionsOf(section: FlowSection): Generator<FlowSection> {
  yield section;
  for (const element of Flow_ownElements(section)) {
    if (element.type === "section") yield* Flow_sectionsOf(element);
  }
}

/** Every element of the section, those of its own steps before those of nested sections. */
export function Flow_allElements(section: FlowSection): FlowElement[] {
  return [...walkAllElements(section)];
}

export function Flow_findElement(section: FlowSection, elementId: string): FlowElement | null {
  return findById(walkAllElements(section), elementId);
}

export function Flow_findOwnElement(section: FlowSection, elementId: string): FlowElement | null {
  return findById(Flow_ownElements(section), elementId);
}

function* walkAllElements(section: FlowSection): Generator<FlowElement> {
  for (const inner of Flow_sectionsOf(section)) yield* Flow_ownElements(inner);
}

function findById(elements: Iterable<FlowElement>, id: string): FlowElement | null {
  for (const element of elements) if (element.id === id) return element;
  return null;
}
