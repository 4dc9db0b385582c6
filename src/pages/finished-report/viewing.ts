import type { CommonDeps } from "../../app-core/common-deps.ts";
import type { ViewedReport } from "./viewed-report.ts";

/** What each answer of a report is shown with. */
export type Viewing = { deps: CommonDeps; report: ViewedReport; routeToReturnHere: () => void };
