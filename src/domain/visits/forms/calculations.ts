/*
 * Works out the calculated questions of forms. Each definition is walked as a tree whose leaves
 * are constants, answers found by question id, and unit properties; a calculation that another
 * refers to is worked out first and remembered, so it may stand later in the form. Every node
 * gives a decimal or an error, and errors travel up the tree with their messages until they end in
 * the question's own fields. The given forms are not modified: results come back in new records.
 */
import { Util_isActiveBetween } from "../../../base/util/dates.ts";
import { calculate, type Decimal, decimalOf } from "../../../engine/decimal.ts";
import { I18N_slug, I18N_translate } from "../../../i18n/translate.ts";
import type { CalcDefinition, Form, FormQuestion } from "../../../storage/rows/form.ts";
import type { LegacyUnit } from "../../../storage/rows/legacy-unit.ts";
import type { UnitInstance } from "../../../storage/rows/unit-report.ts";
import { canBeAnswered, changeQuestions, isUnanswered, leadingNumber } from "./form-answers.ts";

type CalcResult =
  | { resultType: "value"; value: Decimal }
  /**
   * With `showOnValidate` people read the messages only when they want to finish the form. What `isFinal` would be
   * missing whatever they answer.
   */
  | { resultType: "error"; messages: string[]; showOnValidate: boolean; isFinal: boolean };

/** What a calculation can refer to. Without units the form is about a location. */
type Subject = {
  units: LegacyUnit[] | null;
  answerTo: (questionId: number) => FormQuestion | undefined;
  time?: number;
};

/** The forms with every calculation worked out, or with what is missing for it, when they were opened at that time. */
export function Form_computeCalculations(
  forms: readonly Form[],
  unitInstances: readonly UnitInstance[] | null,
  time?: number,
): Form[] {
  const units = unitInstances?.map(({ unit }) => unit) ?? null;
  // The keys are the form and question objects themselves, not ids. Each form is worked out alone,
  // so a reference reaches only questions of its own form.
  const computed = new Map(forms.map((form) => [form, computeForm(form, units, time)]));
  return changeQuestions(forms, (question, form) => computed.get(form)!.get(question) ?? question);
}

/** Each calculation with its new value. One that needs another comes after it. */
function computeForm(
  { questions }: Form,
  units: LegacyUnit[] | null,
  time: number | undefined,
): Map<FormQuestion, FormQuestion> {
  // Reversed so that the first question wins when an id occurs twice: a Map keeps the last entry
  // set for a key.
  const byId = new Map([...questions].reverse().map((question) => [question.id, question]));
  const computed = new Map<FormQuestion, FormQuestion>();

  const compute = (question: FormQuestion): FormQuestion => {
    const known = computed.get(question);
    if (known) return known;
    // If A needs B and B needs A, each reads the other's stored `data`, never its fresh result.
    // The check also ends the recursion, which would otherwise go round in such a circle forever.
    const answerTo = (id: number) => {
      const other = byId.get(id);
      if (other?.type !== "calculation") return other;
      // Calculations that need each other use the values from before. Without these they can never be worked out.
      return needs(other, question, byId) ? { ...other, isUnanswerable: true } : compute(other);
    };
    const result = withResult(question, evaluate(question.calcDefinition, { units, answerTo, time }));
    computed.set(question, result);
    return result;
  };

  for (const question of questions) if (question.type === "calculation") compute(question);
  return computed;
}

function needs(question: FormQuestion, wanted: FormQuestion, byId: Map<number, FormQuestion>): boolean {
  // A Set also visits entries added while it is looped over, so this follows references of
  // references, each question once even in a circle. Starting with the question itself makes a
  // calculation that refers to itself count as a circle.
  const reached = new Set([question]);
  for (const one of reached) {
    for (const id of referencesOf(one.calcDefinition)) {
      const other = byId.get(id);
      if (other) reached.add(other);
    }
  }
  return reached.has(wanted);
}

function referencesOf(node: CalcDefinition | null | undefined): number[] {
  if (node?.type === "question") return [node.questionId];
  return node?.type === "operator" ? [...referencesOf(node.left), ...referencesOf(node.right)] : [];
}

function withResult(
  { errorText, isUnanswerable, ...question }: FormQuestion,
  result: CalcResult,
): FormQuestion {
  if (result.resultType === "value") return { ...question, data: result.value.toNumber(), valid: true };
  const failed = { ...question, data: null, errorText: result.messages, isUnanswerable: result.isFinal };
  // A message that can wait leaves `valid` as it was; others make the question invalid at once.
  return result.showOnValidate ? failed : { ...failed, valid: false };
}

function evaluate(node: CalcDefinition | null | undefined, subject: Subject): CalcResult {
  switch (node?.type) {
    case "constant":
      return valueOr(decimalOf(node.constant), invalid);
    case "question":
      return valueOfQuestion(node.questionId, subject);
    case "unit-property":
      return valueOfUnits(node.unitProperty, subject.units);
    case "operator":
      // Both sides are evaluated even if the left one fails, so that the messages of both can be
      // shown together.
      return combine(node.operator, evaluate(node.left, subject), evaluate(node.right, subject));
    default:
      return invalid();
  }
}

function valueOfQuestion(questionId: number, { answerTo, time }: Subject): CalcResult {
  const question = answerTo(questionId);
  if (!question) return failure([I18N_translate("activity.form.questionDoesntExist", [questionId])]);
  const label = I18N_slug(question.label);
  if (isUnanswered(question)) {
    const { type, startDate, endDate } = question;
    // A calculation counts as asked whatever its dates. If it failed for good, `withResult` has
    // marked it unanswerable, which makes whatever refers to it final too.
    const isAsked = type === "calculation" || Util_isActiveBetween(startDate, endDate, time);
    return failure([I18N_translate("activity.form.questionNotAnswered", [label])], {
      showOnValidate: true,
      isFinal: !isAsked || !canBeAnswered(question),
    });
  }
  const isNeverNumber = question.type === "yesno" || question.type === "date";
  return valueOr(decimalOf(leadingNumber(question.data)), () =>
    failure([I18N_translate("activity.form.questionNotNumber", [label])], { isFinal: isNeverNumber }),
  );
}

function valueOfUnits(property: string, units: LegacyUnit[] | null): CalcResult {
  if (!units) return failure([I18N_translate("activity.form.unitPropNoUnit", [property])]);
  const messages: string[] = [];
  // Equal numbers fall together: 2 and "2 l" leave one entry and give 2, while 2 and 3 leave two
  // and fail, though not for good. An empty list of units leaves none, which is final.
  const numbers = new Set<number>();
  for (const { name, data } of units) {
    // When `data` itself is null, the property counts as not a number, not as missing.
    const isMissing = data === undefined || (data !== null && data[property] === undefined);
    const number = isMissing ? null : leadingNumber(data?.[property]);
    if (isMissing) {
      messages.push(I18N_translate("activity.form.unitPropMissing", [I18N_slug(name ?? ""), property]));
    } else if (number === null) {
      messages.push(I18N_translate("activity.form.unitPropNotNumber", [property]));
    } else numbers.add(number);
  }
  if (messages.length > 0) return failure(messages);
  const [value] = numbers;
  if (numbers.size !== 1) {
    // Several units can be answered for one at a time.
    const isFinal = numbers.size === 0;
    return failure([I18N_translate("activity.form.unitPropsDontMatch", [property])], { isFinal });
  }
  return valueOr(decimalOf(value), invalid);
}

function combine(operator: string, left: CalcResult, right: CalcResult): CalcResult {
  if (left.resultType === "error" && right.resultType === "error") {
    // An unanswered question (can wait, not final) combined with a missing unit property (shown at
    // once, final) gives an error that is shown at once and final.
    return failure([...left.messages, ...right.messages], {
      showOnValidate: left.showOnValidate && right.showOnValidate,
      isFinal: left.isFinal || right.isFinal,
    });
  }
  if (left.resultType === "error") return left;
  if (right.resultType === "error") return right;
  return valueOr(calculate(operator, left.value, right.value), invalid);
}

function valueOr(value: Decimal | null, otherwise: () => CalcResult): CalcResult {
  // Zero passes, as a decimal is an object. One too large for a number becomes Infinity in
  // `toNumber()` and is turned away, because that number is what `withResult` stores.
  return value && Number.isFinite(value.toNumber()) ? { resultType: "value", value } : otherwise();
}

const failure = (messages: string[], { showOnValidate = false, isFinal = true } = {}): CalcResult => ({
  resultType: "error",
  messages,
  showOnValidate,
  isFinal,
});

const invalid = () => failure([I18N_translate("activity.form.invalidExpression")]);
