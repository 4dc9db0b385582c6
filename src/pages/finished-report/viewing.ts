import type { CommonDeps } from "../../app-core/common-deps.ts";
import type { ViewedReport } from "./viewed-report.ts";

/** What everything that shows a report's answers needs. */
export type Viewing = { deps: CommonDeps; report: ViewedReport; routeToReturnHere: () => void };
