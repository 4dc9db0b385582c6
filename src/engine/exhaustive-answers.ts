/*
 * Turns the answers and calculations of a section summary into labelled, typed records, keyed by
 * element id. The flow is flattened into a lookup by id; an answer that has content and a known
 * element is converted to its wire form, and its typed value is read from that form. Calculations
 * follow in a second pass, so they would replace an answer's entry under the same id.
 */
import { Util_unreachable } from "../base/util/errors.ts";
import { Util_padZeros as pad } from "../base/util/texts.ts";
import { Flow_allElements } from "./all-elements.ts";
import type { DatetimeValue, FlowAnswer } from "./answer-model.ts";
import { Flow_isAnswerEmpty, Flow_toWireAnswer } from "./answers.ts";
import { Flow_choiceLabel, Flow_choiceValue } from "./choices.ts";
import type { FlowElement, FlowSection } from "./model.ts";
import type { ReportAnswerType } from "./report-answer-value.ts";
import type { SectionSummary } from "./summary.ts";

/** An answer that explains itself: with its element's label and a typed, readable value. */
export type ExhaustiveAnswer = {
  label: string;
  /**
   * `rawAnswer` is set for given answers and left out for calculations, which have no answer
   * behind them.
   */
  value: { type: string; value: unknown; rawAnswer?: FlowAnswer };
  timestamp: string;
  /** The step of a visit that it was given in, and what it was about there. */
  activityIds?: {
    activity: string | number;
    node?: { id: number; cycle?: number };
    unit?: { id: number; instance: string };
    form?: { id: number; question?: number };
  };
};

type TypedValue = { type: ReportAnswerType; value: unknown };

export function Flow_toExhaustiveAnswers(
  flow: FlowSection,
  summary: SectionSummary,
  activityId?: string | number | null,
): Record<string, ExhaustiveAnswer> {
  const entries: Record<string, ExhaustiveAnswer> = {};
  const allElements = Flow_allElements(flow).map((element) => [element.id, element] as const);
  // A Map keeps the last entry of a repeated key, so the list is reversed to let the first element
  // win.
  const elements = new Map(allElements.reverse()); // of equal ids the first holds
  // The loose comparison leaves the field out for null and undefined alike, while an id of 0 still
  // counts as given.
  const activity = activityId == null ? {} : { activityIds: { activity: activityId } };
  for (const answer of Object.values(summary.answers)) {
    if (Flow_isAnswerEmpty(answer)) continue;
    const element = elements.get(answer.element);
    // An answer to an element that the flow does not contain is dropped, since there is no label
    // or choice list to explain it with.
    if (!element) continue;
    const rawAnswer = Flow_toWireAnswer(answer);
    entries[element.id] = {
      label: labelOf(element),
      value: { ...typedValue(rawAnswer, element), rawAnswer },
      timestamp: answer.timestamp.toISOString(),
      ...activity,
    };
  }
  for (const [id, { value, timestamp }] of Object.entries(summary.calculations)) {
    if (value === null) continue;
    // Unlike an answer, a calculation without a known element is kept, with an empty label.
    entries[id] = {
      label: elements.get(id)?.label ?? "",
      value: { type: "calculation", value },
      timestamp: timestamp.toISOString(),
      ...activity,
    };
  }
  return entries;
}

function labelOf(element: FlowElement): string {
  const label = element.label ?? "";
  // A number element labelled "Pressure" with the unit "bar" becomes "Pressure (bar)".
  return element.type === "number" && element.unitOfMeasurement
    ? `${label} (${element.unitOfMeasurement})`
    : label;
}

function typedValue(answer: FlowAnswer, element: FlowElement): TypedValue {
  // Handling null here lets the cases below use the value without checking it again.
  if (answer.value === null) return { type: "string", value: undefined };
  switch (answer.type) {
    case "yes-no":
      return { type: "boolean", value: answer.value === "yes" };
    case "confirmation":
      return { type: "boolean", value: answer.value };
    case "number":
      return { type: "number", value: answer.value };
    case "radio":
      return { type: "string", value: Flow_choiceLabel(choicesOf(element, "radio"), answer.value) };
    case "checkbox":
    case "image-select": {
      const choices = choicesOf(element, answer.type);
      return { type: "select", value: answer.value.map((id) => Flow_choiceLabel(choices, id)) };
    }
    case "dropdown": {
      const choices = choicesOf(element, "dropdown");
      // With `||` an empty text as the choice's value also falls back to the label, which `??`
      // would not do.
      const read = (id: string) => Flow_choiceValue(choices, id) || Flow_choiceLabel(choices, id);
      return { type: "select", value: answer.value.map(read) };
    }
    case "text-capture":
      return { type: "string", value: answer.value };
    case "datetime":
      return datetimeValue(answer.value);
    case "photo":
      return { type: "photos", value: answer.value };
    case "signature":
      // A signature is a single file, wrapped in a list because the "photos" type holds a list.
      return { type: "photos", value: [answer.value] };
    case "files-select":
      return { type: "files", value: answer.value };
    case "unit-select":
      return { type: "units", value: answer.value };
    case "extensible-files":
    case "reports":
    case "section":
      return { type: answer.type, value: answer.value };
    default:
      // An answer type outside the union keeps its own type name, and a null value is turned into
      // undefined.
      return { type: (answer as unknown as TypedValue).type, value: Util_unreachable(answer) ?? undefined };
  }
}

type WithChoices = "radio" | "checkbox" | "image-select" | "dropdown";

function choicesOf(element: FlowElement, type: WithChoices) {
  // The error is not caught in this module, so one answer whose type differs from its element's
  // ends the whole conversion. The check is also what justifies the cast below.
  if (element.type !== type) throw new Error(`Element type is not ${type}`);
  return (element as Extract<FlowElement, { type: WithChoices }>).choices;
}

/**
 * Year 2024, month 3, day 7 with 9:05 gives "2024-03-07T09:05". A time alone is typed as "string",
 * because the report types have none for a time without a day.
 */
function datetimeValue({ type, date, time }: DatetimeValue): TypedValue {
  const day = date && [pad(date.year, 4), pad(date.month, 2), pad(date.day, 2)].join("-");
  const clock = time && `${pad(time.hour, 2)}:${pad(time.minute, 2)}`;
  if (type === "time") return { type: "string", value: clock };
  if (type === "date") return { type: "date", value: day };
  return { type: "date", value: type === "datetime" ? `${day}T${clock}` : undefined };
}
