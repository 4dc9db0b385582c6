/*
 * Asks for confirmation in the current language before a report is deleted, and hands the caller's
 * remove function on to askToDelete instead of calling it here.
 */
import { I18N_pickCurrent } from "../../i18n/inline-texts.ts";
import { askToDelete } from "../ui/ask-first.tsx";

export function askToDeleteReport(remove: () => Promise<unknown>): void {
  askToDelete(
    I18N_pickCurrent({ enGB: "Delete report?" }),
    I18N_pickCurrent({ enGB: "Are you sure you want to delete this report? This action cannot be undone." }),
    remove,
  );
}
