/*
 * Builds the `Actn_NewAction` component with `missingPage`, in the `plain` variant.
 */
import { notBuilt } from "../base/not-built.ts";
import { missingPage } from "../frame/missing-page.tsx";

export const Actn_NewAction = missingPage(notBuilt("Actn_NewAction", "plain"));
