import { decimalOf } from "../../engine/decimal.ts";
import type { FlowElement } from "../../engine/model.ts";
import type { FailureReason } from "../../engine/validation.ts";
import { I18N_pick, type LanguageTexts } from "../../i18n/inline-texts.ts";
import type { CommonDeps } from "../common-deps.ts";

type Rule = {
  reason: FailureReason;
  /** The kinds of element that the text is for. Absent for all. */
  of?: FlowElement["type"][];
  /** The element's own limit, named like the reason, stands in the place of "{limit}". */
  texts: LanguageTexts;
};

const choices: FlowElement["type"][] = ["checkbox", "dropdown", "image-select"];

/** The first rule that applies gives the text. */
const rules: Rule[] = [
  { reason: "min", of: ["number"], texts: { enGB: "Must be {limit} or more" } },
  { reason: "max", of: ["number"], texts: { enGB: "Must be {limit} or less" } },
  { reason: "minChoices", of: choices, texts: { enGB: "Must select {limit} or more options" } },
  { reason: "maxChoices", of: choices, texts: { enGB: "Must select {limit} or less options" } },
  { reason: "minPhotos", of: ["photo"], texts: { enGB: "Must take {limit} photos or more" } },
  { reason: "maxPhotos", of: ["photo"], texts: { enGB: "Must take {limit} photos or less" } },
  { reason: "required", of: ["section"], texts: { enGB: "Must complete section" } },
  { reason: "required", texts: { enGB: "Must provide an answer" } },
  { reason: "invalidSection", texts: { enGB: "Subsection is invalid" } },
  { reason: "minChars", of: ["text-capture"], texts: { enGB: "Must be at least {limit} characters" } },
  { reason: "maxChars", of: ["text-capture"], texts: { enGB: "Must be at most {limit} characters" } },
  {
    reason: "futureLimitInDays",
    of: ["datetime"],
    texts: { enGB: "Must be less than {limit} days after the report was started" },
  },
  {
    reason: "pastLimitInDays",
    of: ["datetime"],
    texts: { enGB: "Must be less than {limit} days before the date the report was started" },
  },
  { reason: "minUnits", of: ["unit-select"], texts: { enGB: "Must select {limit} units or more" } },
  { reason: "maxUnits", of: ["unit-select"], texts: { enGB: "Must select {limit} units or less" } },
  { reason: "minReports", of: ["flow"], texts: { enGB: "Must complete at least {limit} reports" } },
  { reason: "maxReports", of: ["flow"], texts: { enGB: "Must complete at most {limit} reports" } },
  { reason: "incompleteSubtask", of: ["flow"], texts: { enGB: "All subtasks must be completed" } },
  { reason: "uploadLimit", of: ["files-select"], texts: { enGB: "Must select at most {limit} file(s)" } },
];

/** The text for a broken rule, if there is one for that kind of element. */
export function Flow_validationMessage(
  { language }: Pick<CommonDeps, "language">,
  element: FlowElement,
  reason: FailureReason,
): string | undefined {
  const rule = rules.find((rule) => rule.reason === reason && (rule.of?.includes(element.type) ?? true));
  const limit = decimalOf((element as Record<string, unknown>)[reason])?.toFixed() ?? "";
  return rule && I18N_pick(language, rule.texts).replace("{limit}", limit);
}
