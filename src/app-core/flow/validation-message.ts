/*
 * Turns a broken rule into a sentence for the person who fills in the element. `textsFor` finds
 * the text, either a fixed one or one from the table of limits by type and reason, and
 * `Flow_validationMessage` then picks the language and fills in the limit. A limit's reason is
 * also the name of the element's field that holds it, so the same word serves both lookups.
 */
import { decimalOf } from "../../engine/decimal.ts";
import type { FlowElement } from "../../engine/model.ts";
import type { FailureReason } from "../../engine/validation.ts";
import { I18N_pick, type LanguageTexts } from "../../i18n/inline-texts.ts";
import type { CommonDeps } from "../common-deps.ts";

/** The limits that an element of that type can have. */
type Limit<Element> = Exclude<FailureReason & keyof Element, "required">;

const choices = {
  minChoices: { enGB: "Must select {limit} or more options" },
  maxChoices: { enGB: "Must select {limit} or less options" },
};

/** The element's own limit stands in the place of "{limit}". */
const limitTexts: {
  /**
   * Drops the types without limits and demands a text for each limit of the others, so a limit
   * added to the model and to `FailureReason` fails to compile until it is worded here.
   */
  [Element in FlowElement as Limit<Element> extends never ? never : Element["type"]]: Record<
    Limit<Element>,
    LanguageTexts
  >;
} = {
  number: { min: { enGB: "Must be {limit} or more" }, max: { enGB: "Must be {limit} or less" } },
  checkbox: choices,
  dropdown: choices,
  "image-select": choices,
  photo: {
    minPhotos: { enGB: "Must take {limit} photos or more" },
    maxPhotos: { enGB: "Must take {limit} photos or less" },
  },
  "text-capture": {
    minChars: { enGB: "Must be at least {limit} characters" },
    maxChars: { enGB: "Must be at most {limit} characters" },
  },
  datetime: {
    futureLimitInDays: { enGB: "Must be less than {limit} days after the report was started" },
    pastLimitInDays: { enGB: "Must be less than {limit} days before the date the report was started" },
  },
  "unit-select": {
    minUnits: { enGB: "Must select {limit} units or more" },
    maxUnits: { enGB: "Must select {limit} units or less" },
  },
  flow: {
    minReports: { enGB: "Must complete at least {limit} reports" },
    maxReports: { enGB: "Must complete at most {limit} reports" },
  },
  "files-select": { uploadLimit: { enGB: "Must select at most {limit} file(s)" } },
};

/** The text for a broken rule, if there is one for that kind of element. */
export function Flow_validationMessage(
  { language }: Pick<CommonDeps, "language">,
  element: FlowElement,
  reason: FailureReason,
): string | undefined {
  const texts = textsFor(element, reason);
  // For "min" on an element with a `min` of 3 this gives "3". `toFixed` keeps small numbers out of
  // exponent notation. Texts without "{limit}" are unaffected by what is found here.
  const limit = decimalOf((element as Record<string, unknown>)[reason])?.toFixed() ?? "";
  return texts && I18N_pick(language, texts).replace("{limit}", limit);
}

function textsFor({ type }: FlowElement, reason: FailureReason): LanguageTexts | undefined {
  switch (reason) {
    case "required":
      return type === "section" ? { enGB: "Must complete section" } : { enGB: "Must provide an answer" };
    case "invalidSection":
      return { enGB: "Subsection is invalid" };
    case "incompleteSubtask":
      return type === "flow" ? { enGB: "All subtasks must be completed" } : undefined;
    default: {
      // Widened to plain string keys, because a type and a reason may come together that the exact
      // table type does not pair.
      const limits: { [type: string]: { [reason: string]: LanguageTexts } } = limitTexts;
      // A radio has no entry at all and a photo has none for `uploadLimit`; both give undefined,
      // and so does a reason that the table does not know.
      return limits[type]?.[reason];
    }
  }
}
