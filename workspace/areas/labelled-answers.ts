import type { FlowChoice, FlowElement, FlowSection } from "../../src/engine/model.ts";
import type { StreamedAnswer } from "../records.ts";

/** The newest answer of each element, with its label and in words, as the report viewer shows it. */
export function labelAnswers(flow: FlowSection, answers: StreamedAnswer[]) {
  return elementsOf(flow).flatMap((element) => {
    const answer = currentAnswer(answers, element);
    if (!answer) return [];
    return [{ label: labelOf(element), value: toValue(element, answer), timestamp: answer.timestamp }];
  });
}

/** Counts the steps that people have answered, in nested sections, too. Dates that the app filled in don't count. */
export function countAnsweredSteps(flow: FlowSection, answers: StreamedAnswer[]): number {
  const isAnswered = (element: FlowElement) => {
    const answer = currentAnswer(answers, element);
    return answer !== undefined && !answer.automaticallyGenerated;
  };
  const sections = [flow, ...elementsOf(flow).filter((element) => element.type === "section")];
  const steps = sections.flatMap((section) => section.steps);
  return steps.filter((step) => elementsOfStep(step).some(isAnswered)).length;
}

/** A flow may name the element whose answer is the report's title. */
export function titleFrom(flow: FlowSection, answers: StreamedAnswer[]): string | undefined {
  const element = elementsOf(flow).find(({ id }) => id === flow.titleAssigningElement);
  const answer = element && currentAnswer(answers, element);
  if (!answer) return undefined;
  const { value } = toValue(element, answer);
  return Array.isArray(value) ? value[0] : value;
}

function labelOf(element: FlowElement): string {
  const { label = "" } = element;
  return element.type === "number" && element.unitOfMeasurement
    ? `${label} (${element.unitOfMeasurement})`
    : label;
}

function currentAnswer(answers: StreamedAnswer[], { id }: FlowElement): StreamedAnswer | undefined {
  const answer = newestAnswer(answers, id);
  const isEmpty = answer?.value == null || answer.value.length === 0;
  return isEmpty ? undefined : answer;
}

export function newestAnswer(answers: StreamedAnswer[], element: string): StreamedAnswer | undefined {
  return answers
    .filter((answer) => answer.element === element)
    .sort((a, b) => b.timestamp.localeCompare(a.timestamp))[0];
}

const elementsOf = (section: FlowSection): FlowElement[] => section.steps.flatMap(elementsOfStep);

const elementsOfStep = ({ elements }: { elements: FlowElement[] }): FlowElement[] =>
  elements.flatMap((element) => [
    element,
    ...(element.type === "section" ? elementsOf(element) : []),
    ...(element.showIfs ?? []).flatMap(elementsOfStep),
  ]);

function toValue(element: FlowElement, { type, value }: StreamedAnswer): { type: string; value: any } {
  const choices: FlowChoice[] = "choices" in element ? element.choices : [];
  const choiceOf = (id: string) => choices.find((choice) => choice.id === id);
  const label = (id: string) => choiceOf(id)?.label;
  switch (type) {
    case "yes-no":
      return { type: "boolean", value: value === "yes" };
    case "confirmation":
      return { type: "boolean", value };
    case "radio":
      return { type: "string", value: label(value) };
    case "dropdown":
      return { type: "select", value: value.map((id: string) => choiceOf(id)?.value || label(id)) };
    case "checkbox":
    case "image-select":
      return { type: "select", value: value.map(label) };
    case "text-capture":
      return { type: "string", value };
    case "datetime":
      return { type: value.type === "time" ? "string" : "date", value: momentText(value) };
    case "signature":
      return { type: "photos", value: [value] };
    default:
      return { type: valueTypes[type] ?? type, value };
  }
}

const valueTypes: Record<string, string> = {
  photo: "photos",
  "files-select": "files",
  "unit-select": "units",
};

type DatetimeValue = {
  date?: { year: number; month: number; day: number };
  time?: { hour: number; minute: number };
};

function momentText({ date, time }: DatetimeValue): string {
  const two = (number: number) => String(number).padStart(2, "0");
  const day = date && `${date.year}-${two(date.month)}-${two(date.day)}`;
  const clock = time && `${two(time.hour)}:${two(time.minute)}`;
  return [day, clock].filter(Boolean).join("T");
}
