/*
 * Exports a page that missingPage builds around its notBuilt call.
 */
import { notBuilt } from "../base/not-built.ts";
import { missingPage } from "../frame/missing-page.tsx";

export const Flow_ActionExecutionPage = missingPage(notBuilt("Flow_ActionExecutionPage", "todo"));
