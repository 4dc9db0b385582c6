/*
 * Turns the streamed answers of a report into labels and values to show, counts its answered steps
 * and finds its title. An element can have several answers in the stream, of which the newest
 * decides. The flow is walked in depth, through nested sections and the steps that hang on
 * conditions, so results follow the order of the flow, not that of the answers. One table of
 * converters, by type of answer, gives the values their form.
 */
import type { AnswerType, AnswerValues, DatetimeValue } from "../../src/engine/answer-model.ts";
import type { FlowChoice, FlowElement, FlowSection } from "../../src/engine/model.ts";
import type { ReportAnswerType } from "../../src/engine/report-answer-value.ts";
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
  // A step counts once, however many of its elements are answered. A step around a nested section
  // counts as well as the step inside: one answer in there makes two. Steps under `showIfs` don't
  // count themselves; their answers count for the step that holds them.
  return steps.filter((step) => elementsOfStep(step).some(isAnswered)).length;
}

/** A flow may name the element whose answer is the report's title. */
export function titleFrom(flow: FlowSection, answers: StreamedAnswer[]): string | undefined {
  const element = elementsOf(flow).find(({ id }) => id === flow.titleAssigningElement);
  const answer = element && currentAnswer(answers, element);
  if (!answer) return undefined;
  const { value } = toValue(element, answer);
  // A choice from a list comes as an array, whose first label becomes the title.
  return Array.isArray(value) ? value[0] : value;
}

function labelOf(element: FlowElement): string {
  const { label = "" } = element;
  // "Pressure" measured in "bar" becomes "Pressure (bar)".
  return element.type === "number" && element.unitOfMeasurement
    ? `${label} (${element.unitOfMeasurement})`
    : label;
}

function currentAnswer(answers: StreamedAnswer[], { id }: FlowElement): StreamedAnswer | undefined {
  const answer = newestAnswer(answers, id);
  // Null, an empty text and an empty list are no answer, but `false` and 0 are, as they have no
  // length. Only the newest is looked at, so emptying a field doesn't bring back an older value.
  const isEmpty = answer?.value == null || answer.value.length === 0;
  return isEmpty ? undefined : answer;
}

export function newestAnswer(answers: StreamedAnswer[], element: string): StreamedAnswer | undefined {
  // The filter makes a new array, so sorting leaves the caller's list alone. Of two answers with
  // the same time the one that came first in the list wins.
  return answers
    .filter((answer) => answer.element === element)
    .sort((a, b) => b.timestamp.localeCompare(a.timestamp))[0];
}

const elementsOf = (section: FlowSection): FlowElement[] => section.steps.flatMap(elementsOfStep);

/**
 * An element comes before all that it holds. This and `elementsOf` call each other until no
 * section or condition is left.
 */
const elementsOfStep = ({ elements }: { elements: FlowElement[] }): FlowElement[] =>
  elements.flatMap((element) => [
    element,
    ...(element.type === "section" ? elementsOf(element) : []),
    ...(element.showIfs ?? []).flatMap(elementsOfStep),
  ]);

function toValue(element: FlowElement, { type, value }: StreamedAnswer): TypedValue {
  // The type on the answer picks the converter, not the type of the element. One that the table
  // lacks makes the call throw.
  const inWords = typedValues[type as AnswerType] as (value: unknown, choices: FlowChoice[]) => TypedValue;
  return inWords(value, "choices" in element ? element.choices : []);
}

type TypedValue = { type: ReportAnswerType; value: any };

const typedValues: {
  [Type in AnswerType]: (value: AnswerValues[Type], choices: FlowChoice[]) => TypedValue;
} = {
  "yes-no": (value) => ({ type: "boolean", value: value === "yes" }),
  confirmation: (value) => ({ type: "boolean", value }),
  number: (value) => ({ type: "number", value }),
  radio: (value, choices) => ({ type: "string", value: choiceOf(choices, value)?.label }),
  checkbox: labelsOf,
  "image-select": labelsOf,
  dropdown: (value, choices) => {
    const chosen = value.map((id) => choiceOf(choices, id));
    // An empty value falls back to the label, too, which `??` would not do. An unknown id leaves
    // `undefined` in its place.
    return { type: "select", value: chosen.map((choice) => choice?.value || choice?.label) };
  },
  "text-capture": (value) => ({ type: "string", value }),
  // A time without a day can't be shown as a date, so it goes out as plain text.
  datetime: (value) => ({ type: value.type === "time" ? "string" : "date", value: momentText(value) }),
  signature: (value) => ({ type: "photos", value: [value] }),
  photo: (value) => ({ type: "photos", value }),
  "extensible-files": (value) => ({ type: "extensible-files", value }),
  "files-select": (value) => ({ type: "files", value }),
  "unit-select": (value) => ({ type: "units", value }),
  reports: (value) => ({ type: "reports", value }),
  section: (value) => ({ type: "section", value }),
};

const choiceOf = (choices: FlowChoice[], id: string) => choices.find((choice) => choice.id === id);

function labelsOf(value: string[], choices: FlowChoice[]): TypedValue {
  return { type: "select", value: value.map((id) => choiceOf(choices, id)?.label) };
}

/**
 * Months are taken as they stand, counted from 1: 1 March 2026 at 8:05 gives "2026-03-01T08:05".
 * With one half missing the other stands alone, without the "T".
 */
function momentText({ date, time }: DatetimeValue): string {
  const two = (number: number) => String(number).padStart(2, "0");
  const day = date && `${date.year}-${two(date.month)}-${two(date.day)}`;
  const clock = time && `${two(time.hour)}:${two(time.minute)}`;
  return [day, clock].filter(Boolean).join("T");
}
