/*
 * Builds the `Acti_FlowExecutionPage` component with `missingPage`, in the `appBar` variant.
 */
import { notBuilt } from "../base/not-built.ts";
import { missingPage } from "../frame/missing-page.tsx";

export const Acti_FlowExecutionPage = missingPage(notBuilt("Acti_FlowExecutionPage", "appBar"));
