/*
 * Puts the question that comes before an image is deleted; the caller's remove goes to askFirst
 * and is not called here.
 */
import { askFirst } from "../../app-core/ui/ask-first.tsx";
import { I18N_pickCurrent } from "../../i18n/inline-texts.ts";

export function askToDeleteImage(remove: () => void): void {
  askFirst(
    I18N_pickCurrent({
      enGB: "Are you sure you want to delete this image? This action cannot be undone.",
    }),
    remove,
    {
      heading: I18N_pickCurrent({ enGB: "Delete image?" }),
      yes: I18N_pickCurrent({ enGB: "Yes, delete" }),
    },
  );
}
