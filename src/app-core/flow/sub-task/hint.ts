/*
 * Picks a hint by which limits count, then fills in the numbers. Each limit becomes a part of a
 * key, and the two parts together select the text from one of two tables.
 */
import { I18N_pick, type LanguageTexts } from "../../../i18n/inline-texts.ts";

type Limit = number | null | undefined;

/** Says how many reports are expected. A maximum of one is not mentioned. */
export function Flow_subtaskHint(minReports: Limit, maxReports: Limit, required: boolean, language: string) {
  // Null, undefined and 0 all give an empty part, so limits of 0 and 5 make the key "max".
  const min = minReports && minReports > 0 ? "min" : "";
  const max = maxReports && maxReports > 1 ? "max" : "";
  const texts = (required ? requiredTexts : optionalTexts)[`${min}${max}`];
  if (!texts) return "";
  return I18N_pick(language, texts).replace("{min}", `${minReports}`).replace("{max}", `${maxReports}`);
}

type Texts = Record<"minmax" | "min" | "max" | "", LanguageTexts | null>;

const requiredTexts: Texts = {
  minmax: { enGB: "Complete between {min} and {max} reports" },
  min: { enGB: "Complete at least {min} reports" },
  max: { enGB: "Complete up to {max} reports" },
  "": { enGB: "This is a mandatory field" },
};

/**
 * Without limits an optional element has nothing to say, so null leads to an empty hint.
 */
const optionalTexts: Texts = {
  minmax: { enGB: "You can complete between {min} and {max} reports" },
  min: { enGB: "You can complete at least {min} reports" },
  max: { enGB: "You can complete up to {max} reports" },
  "": null,
};
