/*
 * Turns attribute texts into typed values for the elements' store() methods. A schema is a plain
 * function: null passes through, valid text gives its value and other text throws, so callers
 * choose their own default with `??`. Most of those for fixed words are built by Shared_oneOf from
 * lists.
 */
import { I18N_languages, I18N_locales } from "../i18n/languages.ts";
import { Shared_iconNames } from "./icon-names.ts";
import { Noti_NotificationReason } from "./notification-reasons.ts";

/** Checks an attribute's text and gives the value to keep, or throws. An absent attribute gives null. */
type Schema<Value> = (text: string | null) => Value | null;

/**
 * The `const` type parameter keeps the literal words, so the result is typed as their union and
 * not as string. The comparison is exact, case included.
 */
export function Shared_oneOf<const Text extends string>(...texts: readonly Text[]): Schema<Text> {
  return (text) => {
    if (text === null || isOneOf(texts, text)) return text;
    throw new Error(`Expected one of "${texts.join('", "')}"`);
  };
}

export const Shared_booleanSchema: Schema<boolean> = (text) => {
  if (text === null) return null;
  // An attribute written without a value has the text "", which counts as true, as in plain HTML.
  if (text === "" || text === "true") return true;
  if (text === "false") return false;
  throw new Error('Expected "true" or "false"');
};

export const Shared_nonNegativeIntegerSchema: Schema<number> = (text) => {
  if (text === null) return null;
  // Digits only: "", "-1", "1.5" and " 5" throw, while "007" gives 7.
  if (/^\d+$/.test(text)) return Number(text);
  throw new Error("Expected a whole number of 0 or more");
};

export const Shared_dateSchema: Schema<Date> = (text) => {
  if (text === null) return null;
  const date = new Date(text);
  // An unreadable text doesn't make the Date constructor throw; it gives a date whose time is NaN.
  if (Number.isNaN(date.getTime())) throw new Error("Expected a date");
  return date;
};

export const Shared_languageSchema = Shared_oneOf(...I18N_languages);
export const Shared_localeSchema = Shared_oneOf(...I18N_locales);

export const Shared_profileColorSchema = Shared_oneOf("purple", "blue", "green", "pink", "orange", "red");

export const Shared_notificationReasonSchema = Shared_oneOf(...Noti_NotificationReason);
export const Shared_iconNameSchema = Shared_oneOf(...Shared_iconNames);

export const Shared_stackAlignSchema = Shared_oneOf("start", "center", "end");
export const Shared_stackSpaceSchema = Shared_oneOf("around", "between", "none");
export const Shared_chevronDirectionSchema = Shared_oneOf("up", "down");
export const Shared_buttonColorSchema = Shared_oneOf("purple", "red", "green", "white");

/**
 * Both the type and the schema follow from this list, so a word added here is accepted at once;
 * WorkflowIcon's picture table then needs a key for it.
 */
export const Shared_workflowIconTypes = ["guide", "task", "training", "action"] as const;
export const Shared_workflowIconModes = ["active", "passive", "negative"] as const;
export type WorkflowIconType = (typeof Shared_workflowIconTypes)[number];
export const Shared_workflowTypeSchema = Shared_oneOf(...Shared_workflowIconTypes);
export const Shared_workflowModeSchema = Shared_oneOf(...Shared_workflowIconModes);

function isOneOf<Text extends string>(texts: readonly Text[], text: string): text is Text {
  // includes() on the narrow array would accept only its own words, hence the wider view of it.
  return (texts as readonly string[]).includes(text);
}
