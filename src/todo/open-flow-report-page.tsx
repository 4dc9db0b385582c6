/*
 * Exports the page that missingPage returns for this notBuilt call.
 */
import { notBuilt } from "../base/not-built.ts";
import { missingPage } from "../frame/missing-page.tsx";

export const Todo_OpenFlowReportSummary = missingPage(notBuilt("Todo_OpenFlowReportSummary", "todo"));
