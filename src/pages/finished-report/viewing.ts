import type { CommonDeps } from "../../app-core/common-deps.ts";
import type { ViewedReport } from "./viewed-report.ts";

/** What the components that show a report's answers need, each of them. */
export type Viewing = { deps: CommonDeps; report: ViewedReport; routeToReturnHere: () => void };
