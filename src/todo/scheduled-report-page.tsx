import { notBuilt } from "../base/not-built.ts";
import { missingPage } from "../frame/missing-page.tsx";

export const Todo_ScheduledReportSummary = missingPage(notBuilt("Todo_ScheduledReportSummary", "todo"));
