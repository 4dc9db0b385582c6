import { err } from "../../../base/log/crash-report.ts";
import { Util_unique, Util_uniqueWith } from "../../../base/util/collections.ts";
import { Util_plainNumber } from "../../../base/util/texts.ts";
import { I18N_slug } from "../../../i18n/translate.ts";
import { User_locale } from "../../../session/user.ts";
import type { Form, FormQuestion, FormQuestionOption } from "../../../storage/rows/form.ts";
import type { SmartDataItem, SmartDataSpec } from "../../../storage/rows/smart-data.ts";
import type { UnitInstance } from "../../../storage/rows/unit-report.ts";
import type { SmartDataGroup, SmartDataRequest } from "../../smart-data/records.ts";
import { changeQuestions } from "./form-answers.ts";

// Questions with a key are answered by what is known of the location or the units, and their answers become known.

type Target = NonNullable<NonNullable<FormQuestion["smartData"]>["target"]>;

/** People write the same thing in several ways. */
export function isSameText(one: unknown, other: unknown): boolean {
  return plain(one) === plain(other);
}

const plain = (text: unknown) => String(text).trim().toLowerCase();

/** What a question's answer is known from. */
export function targetSpec(
  target: Target,
  { unitId, locationId }: { unitId?: number; locationId: number },
): SmartDataSpec {
  const unit = { target: "units", id: unitId };
  const location = { target: "locations", id: locationId };
  if (target === "location") return [location];
  return target === "unit" ? [unit] : [unit, location];
}

const groupName = (target: Target, unitId?: number) =>
  target === "location" ? target : `${target}-${unitId}`;

/** All that the questions of unit forms may need. */
export function SD_formSmartDataRequests(
  units: readonly UnitInstance[],
  { id }: { id: number },
): SmartDataRequest[] {
  const unitIds = Util_unique(units.map(({ unit }) => unit.id));
  const request = (target: Target, unitId?: number) => ({
    name: groupName(target, unitId),
    spec: targetSpec(target, { unitId, locationId: id }),
  });
  return [
    ...unitIds.map((unitId) => request("unit", unitId)),
    ...unitIds.map((unitId) => request("location-unit", unitId)),
    request("location"),
  ];
}

export function itemsFor(groups: readonly SmartDataGroup[], target: Target, unitId: number): SmartDataItem[] {
  return groups.find(({ name }) => name === groupName(target, unitId))?.data ?? [];
}

/** Fills questions that nobody answered with what is known of the location. */
export function Form_applyLocationSmartData(forms: readonly Form[], items: readonly SmartDataItem[]): Form[] {
  return fillUnanswered(forms, (question, key) => {
    const known = knownAs(items, key);
    if (question.type === "smart-select") return withOptions(question, textsOf(known));
    return known[0] ? Form_textToAnswer(known[0].value, question) : question;
  });
}

/** Fills questions that nobody answered with what is known of all units alike. */
export function Form_applyUnitSmartData(
  forms: readonly Form[],
  units: readonly UnitInstance[],
  groups: readonly SmartDataGroup[],
): Form[] {
  return fillUnanswered(forms, (question, key) => {
    const target = question.smartData?.target;
    if (!target) return question;
    const known = units.map(({ unit }) => knownAs(itemsFor(groups, target, unit.id), key));
    if (question.type === "smart-select") {
      const [first = [], ...others] = known.map(textsOf);
      const isCommon = (text: string) =>
        others.every((texts) => texts.some((other) => isSameText(other, text)));
      return withOptions(question, Util_uniqueWith<string>(isSameText)(first).filter(isCommon));
    }
    const values = known.flatMap(([item]) => (item ? [item.value] : []));
    const isAgreed = values.length > 0 && values.every((value) => isSameText(value, values[0]));
    if (!isAgreed) return question;
    const lackedBy = units.flatMap(({ unit }, index) => (known[index]!.length === 0 ? unit.id : []));
    return { ...Form_textToAnswer(values[0], question), ...(lackedBy.length > 0 && { lackedBy }) };
  });
}

function fillUnanswered(
  forms: readonly Form[],
  fill: (question: FormQuestion, key: string) => FormQuestion,
): Form[] {
  return changeQuestions(forms, (question) => {
    const key = question.smartData?.key;
    if (!key || question.data) return question;
    const filled = fill(question, key);
    if (!filled.data) return filled;
    return { ...filled, knownAnswer: Form_answerToText(filled), valid: true }; // it may be marked as missing already
  });
}

/** Headings, pictures and tables can have the same key, but nobody could read them as an answer. */
const knownAs = (items: readonly SmartDataItem[], key: string): SmartDataItem[] =>
  items.filter((item) => isSameText(item.key, key) && ["string", "number"].includes(typeof item.value));

const textsOf = (items: readonly SmartDataItem[]): string[] =>
  items.flatMap(({ type, value }) => (type === "text" ? [value] : []));

const withOptions = (question: FormQuestion, labels: string[]): FormQuestion => ({
  ...question,
  dataSources: labels.map((label, index) => ({ id: index, label, data: {}, position: index })),
});

/** Takes over only what the field of the question can show: nobody would see, or could correct, anything else. */
export function Form_textToAnswer(text: string, question: FormQuestion): FormQuestion {
  switch (question.type) {
    case "question":
    case "text":
      return { ...question, data: text };
    case "number":
      return { ...question, data: numberText(text) };
    case "yesno":
      return { ...question, data: ["yes", "no"].find((answer) => isSameText(answer, text)) };
    case "select":
    case "radio":
      return { ...question, data: optionWith(question, (label) => isSameText(label, text))?.id };
    default:
      return question;
  }
}

/** As a number field holds it. */
function numberText(text: string): string | undefined {
  const number = Util_plainNumber(String(text), User_locale());
  return number && /^-?\d+(\.\d+)?$/.test(number) ? number : undefined;
}

function optionWith(
  { dataSources = [] }: FormQuestion,
  test: (label: string) => boolean,
): FormQuestionOption | undefined {
  return dataSources.find(({ label }) => test(I18N_slug(label)));
}

/** The text under which an answer is kept. Many kinds of answers are not. */
export function Form_answerToText(question: FormQuestion, { report = err } = {}): string | undefined {
  const { type, data, dataSources = [] } = question;
  switch (type) {
    case "question":
    case "text":
    case "yesno":
    case "number":
      return String(data);
    case "select":
    case "radio": {
      const chosen = dataSources.find(({ id }) => id === data);
      if (!chosen) report("answer to select question is not valid", { extra: { question: question.id } });
      return chosen && I18N_slug(chosen.label);
    }
    default:
      return undefined;
  }
}
