import { I18N_pick, type LanguageTexts } from "../../i18n/inline-texts.ts";

const names: Record<string, LanguageTexts> = {
  task: { enGB: "task" },
  training: { enGB: "training" },
  guide: { enGB: "guide" },
  action: { enGB: "action" },
};

/** The kind of a workflow, as it stands in a sentence. Nothing for one that this release does not know. */
export function workflowTypeName(type: string, language: string): string {
  return Object.hasOwn(names, type) ? I18N_pick(language, names[type]!) : "";
}
