/*
 * Builds the `Actn_EditAction` component with `missingPage`, in the `plain` variant.
 */
import { notBuilt } from "../base/not-built.ts";
import { missingPage } from "../frame/missing-page.tsx";

export const Actn_EditAction = missingPage(notBuilt("Actn_EditAction", "plain"));
