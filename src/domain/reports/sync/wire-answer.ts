import type { FlowAnswer } from "../../../engine/answer-model.ts";
import { Flow_toWireAnswer } from "../../../engine/answers.ts";

/** The answer as the customer's server takes it: an older one knows no time zones. */
export function toSentAnswer(answer: FlowAnswer, features: readonly string[]): FlowAnswer {
  const knowsZones = features.includes("datetime-element-timezones");
  return Flow_toWireAnswer(knowsZones ? answer : withoutZone(answer));
}

function withoutZone(answer: FlowAnswer): FlowAnswer {
  if (answer.type !== "datetime" || !answer.value) return answer;
  const { timezone: _, timezoneOffsetInMs: __, ...value } = answer.value;
  return { ...answer, value };
}
