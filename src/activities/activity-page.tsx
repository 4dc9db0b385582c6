/*
 * Builds the `Acti_ActivityPage` component with `missingPage`, in the `appBar` variant.
 */
import { notBuilt } from "../base/not-built.ts";
import { missingPage } from "../frame/missing-page.tsx";

export const Acti_ActivityPage = missingPage(notBuilt("Acti_ActivityPage", "appBar"));
