/*
 * Exports what missingPage makes of a notBuilt call with "plain".
 */
import { notBuilt } from "../base/not-built.ts";
import { missingPage } from "../frame/missing-page.tsx";

export const Todo_AdHocReportSummary = missingPage(notBuilt("Todo_AdHocReportSummary", "plain"));
