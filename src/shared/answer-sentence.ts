/*
 * Turns one answer of a flow into a short sentence, such as `selected "Red"`. The kind of answer
 * and its value choose a wording, which has one text for the first answer and one for later
 * changes. The text is then split at its placeholder, so that the value stays a piece of its own
 * and the caller can show it differently from the words around it.
 */
import { Util_unreachable } from "../base/util/errors.ts";
import type { DatetimeValue, FlowAnswer } from "../engine/answer-model.ts";
import { I18N_pick, type LanguageTexts } from "../i18n/inline-texts.ts";

/** Names the choices of the answered element by their ids; null where there are none. */
export type ChoicesLookup = Record<string, string> | null;

/** A sentence in pieces, so that what a person typed can be emphasised and goes in as text. */
export type SentencePart = string | { value: string };

/** The value stands where the text says "{value}". */
type Wording = { first: LanguageTexts; later: LanguageTexts };

/**
 * For sentences that read the same whether the answer is the first or a later one.
 */
const same = (texts: LanguageTexts): Wording => ({ first: texts, later: texts });

const removed: LanguageTexts = { enGB: "removed the answer" };
const answered: Wording = {
  first: { enGB: "answered {value}" },
  later: { enGB: "changed the answer to {value}" },
};
const selected: Wording = {
  first: { enGB: "selected {value}" },
  later: { enGB: "changed the selection to {value}" },
};
/**
 * Only the first text is special: a later change from yes to no reads `changed the selection to
 * "No"`.
 */
const selectedOption: Wording = { first: { enGB: "selected the option {value}" }, later: selected.later };
const selectedDate: Wording = {
  first: { enGB: "selected date {value}" },
  later: { enGB: "changed date to {value}" },
};
const selectedTime: Wording = {
  first: { enGB: "selected time {value}" },
  later: { enGB: "changed time to {value}" },
};
const signed: Wording = {
  first: { enGB: "added a signature" },
  later: { enGB: "changed the signature" },
};
const confirmed = same({ enGB: "confirmed" });
const confirmationRemoved = same({ enGB: "removed confirmation" });
const completedSection = same({ enGB: "completed section" });
const capturedImages = same({ enGB: "captured {value} images" });
const addedFiles = same({ enGB: "added {value} files" });
const selectedUnits = same({ enGB: "selected the units {value}" });
const noUnits = same({ enGB: "had no units to select" });

// In these two languages the sentences around the answer are English, too.
const yes: LanguageTexts = { enGB: "Yes", ptBR: "Yes", srSP: "Yes" };
const no: LanguageTexts = { enGB: "No", ptBR: "No", srSP: "No" };

/** What one answer did, in the reader's words; nothing for a kind of answer that has no sentence. */
export function answerSentence(
  answer: Pick<FlowAnswer, "type" | "value">,
  choices: ChoicesLookup,
  language: string | null,
  isFirst: boolean,
  locale?: string,
): SentencePart[] | null {
  const sentence = wordingOf(answer as FlowAnswer, choices, language, locale);
  if (!sentence) return null;
  const [wording, value = ""] = sentence;
  // `captured {value} images` splits into `captured ` and ` images`. A text without the
  // placeholder gives one piece, and `after` is then undefined.
  const [before = "", after] = I18N_pick(language, isFirst ? wording.first : wording.later).split("{value}");
  if (after === undefined) return [before];
  // Drops the empty text after a placeholder at the end: `answered {value}` with 5 gives `answered
  // ` and the value `"5"`. The value itself always stays, as it is an object.
  return [before, { value }, after].filter((part) => part !== "");
}

/**
 * `language` picks the words, while `locale` only formats numbers, dates and times; if undefined,
 * the browser's default applies.
 */
function wordingOf(
  answer: FlowAnswer,
  choices: ChoicesLookup,
  language: string | null,
  locale?: string,
): [Wording, value?: string] | null {
  // Comes before the check for null, so a confirmation without a value reads "removed
  // confirmation" and not "removed the answer".
  if (answer.type === "confirmation") return [answer.value === true ? confirmed : confirmationRemoved];
  if (answer.type === "reports") return null;
  if (answer.value === null || answer.value === undefined) return [same(removed)];
  // A choice that the lookup lacks is shown by its id. `Object.hasOwn` keeps an id such as
  // `constructor` from finding an inherited property.
  const label = (id: string) => (choices && Object.hasOwn(choices, id) ? choices[id]! : id);
  switch (answer.type) {
    case "yes-no":
      return [selectedOption, quoted(I18N_pick(language, answer.value === "yes" ? yes : no))];
    case "number":
      return [answered, quoted(answer.value.toLocaleString(locale))];
    case "text-capture":
      return [answered, quoted(answer.value)];
    case "radio":
      return [selected, quoted(label(answer.value))];
    case "checkbox":
    case "image-select":
    case "dropdown":
      return [selected, quoted(answer.value.map(label).join(", "))];
    case "datetime":
      return datetimeWording(answer.value, locale);
    case "signature":
      return [signed];
    case "section":
      return [completedSection];
    case "photo":
    case "extensible-files":
      // Counts go in without quotation marks: three photos give `captured 3 images`.
      return [capturedImages, String(answer.value.length)];
    case "files-select":
      return [addedFiles, String(answer.value.length)];
    case "unit-select":
      // A string in place of the list means that there was nothing to select.
      return typeof answer.value === "string" ? [noUnits] : [selectedUnits, quoted(answer.value.join(", "))];
    default:
      return Util_unreachable(answer);
  }
}

/** The stored wall clock, whatever zone it was read in. */
function datetimeWording({ type, date, time }: DatetimeValue, locale?: string): [Wording, string] {
  // Fills in the part that an answer lacks, since a `Date` needs both. For a time alone, 1 January
  // 2000 is never printed.
  const { year, month, day } = date ?? { year: 2000, month: 1, day: 1 };
  const { hour, minute } = time ?? { hour: 0, minute: 0 };
  // `Date` counts months from 0, so a stored 3 for March goes in as 2.
  const moment = new Date(year, month - 1, day, hour, minute);
  if (type === "time") return [selectedTime, quoted(moment.toLocaleTimeString(locale))];
  return [
    selectedDate,
    quoted(type === "date" ? moment.toLocaleDateString(locale) : moment.toLocaleString(locale)),
  ];
}

/**
 * The quotation marks become part of the value, so they are emphasised with it.
 */
function quoted(text: string): string {
  return `"${text}"`;
}
