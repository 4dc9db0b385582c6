/*
 * Sorts elements, answers and routes into kinds, mostly with type guards that narrow the type for
 * the caller. Two tables say which elements can be answered and which types allow several choices;
 * the other checks look at `type` or at whether a field is present. A type that the tables lack
 * yields false and raises no error.
 */
import type { AnswerType, FlowAnswer } from "./answer-model.ts";
import type {
  CheckboxElement,
  ConditionalRoute,
  DropdownElement,
  ElementConditionalRoute,
  FlowElement,
  ImageSelectElement,
  SubjectType,
  UnitDataConditionalRoute,
} from "./model.ts";

/** Whether people can answer an element of each type. The types check that all that can be `required` are. */
const answerable: {
  /**
   * A new element type does not compile until it is listed here, and it must be true exactly when
   * the type declares `required`, even as an optional field.
   */
  [Type in FlowElement["type"]]: "required" extends keyof Extract<FlowElement, { type: Type }> ? true : false;
} = {
  checkbox: true,
  confirmation: true,
  datetime: true,
  dropdown: true,
  "image-select": true,
  number: true,
  photo: true,
  radio: true,
  signature: true,
  section: true,
  "text-capture": true,
  "yes-no": true,
  "files-select": true,
  "unit-select": true,
  flow: true,
  calculation: false,
  "image-content": false,
  "text-content": false,
  "video-content": false,
  link: false,
};

/**
 * `satisfies` checks the spelling against the answer types, while the set of plain strings can be
 * asked about any type.
 */
const multiChoice = new Set<string>(["checkbox", "dropdown", "image-select"] satisfies AnswerType[]);

type MultiChoiceElement = CheckboxElement | DropdownElement | ImageSelectElement;
/**
 * Has to name the same types as `multiChoice`: the guard below asserts this type, and the compiler
 * does not compare the two.
 */
type MultiChoiceAnswer = Extract<FlowAnswer, { type: "checkbox" | "dropdown" | "image-select" }>;

export function Flow_isAnswerableElement(element: FlowElement): boolean {
  return (answerable[element.type] as boolean | undefined) === true; // a newer server may send others
}

export function Flow_isMultiChoiceElement(element: FlowElement): element is MultiChoiceElement {
  return multiChoice.has(element.type);
}

export function Flow_isMultiChoice(answer: FlowAnswer): answer is MultiChoiceAnswer {
  return multiChoice.has(answer.type);
}

/**
 * Only the presence of the field counts, so an element with an empty `showIfs` list passes as
 * well.
 */
export function Flow_hasShowIfs(element: FlowElement): boolean {
  return "showIfs" in element;
}

/**
 * Builds a guard for one type, so that filtering a list with it also narrows the items, for
 * example to those that have `unitTypes`.
 */
function isOfType<Type extends FlowElement["type"]>(type: Type) {
  return (element: FlowElement): element is Extract<FlowElement, { type: Type }> => element.type === type;
}

export const Flow_isUnitSelectElement = isOfType("unit-select");
export const Flow_isFlowElement = isOfType("flow");

export function Flow_isSubjectTypeUnit(
  subjectType: { type: string } | null | undefined,
): subjectType is SubjectType {
  return subjectType?.type === "SubjectTypeUnit";
}

/**
 * This kind of route is recognised by its `elementId` field, the unit data kind below by the text
 * in `type`.
 */
export function Flow_isElementConditionalRoute(route: ConditionalRoute): route is ElementConditionalRoute {
  return "elementId" in route;
}

export function Flow_isUnitDataConditionalRoute(route: ConditionalRoute): route is UnitDataConditionalRoute {
  return "type" in route && route.type === "UnitDataConditionalRoute";
}
