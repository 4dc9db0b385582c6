import { I18N_formatDate } from "../../../i18n/dates.ts";
import { I18N_pick } from "../../../i18n/inline-texts.ts";

export function Post_formatCommentDate(date: Date | string): string {
  return I18N_formatDate(date, "MMMM DD, YYYY", "LL");
}

/** Stands for people whom the device doesn't know. */
export function Post_deletedUserName(language: string): string {
  return I18N_pick(language, { enGB: "[deleted]" });
}
