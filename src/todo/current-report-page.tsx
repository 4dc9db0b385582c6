import { notBuilt } from "../base/not-built.ts";
import { missingPage } from "../frame/missing-page.tsx";

export const Todo_CurrentReportSummary = missingPage(notBuilt("Todo_CurrentReportSummary", "todo"));
