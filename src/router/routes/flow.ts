/*
 * Builds and opens the addresses under which a flow, or a single action of it, is executed for a
 * report. The path functions only return the address, with the query appended, and the navigating
 * functions push exactly that result.
 */
import { type Query, Rout_push, Rout_withQuery } from "../navigate.ts";
import type { PageTable } from "../page-names.ts";
import { Rout_fill } from "../pattern.ts";
import { Rout_route } from "../route.ts";

const execute = "/flow/execute/:reportId";
const executeAction = "/flow/action/execute/:scheduleInstanceId/:reportId";

export function flowRoutes(pages: PageTable) {
  return [
    Rout_route(execute, pages.Flow_ExecutionPage),
    Rout_route(executeAction, pages.Flow_ActionExecutionPage),
  ];
}

export function Rout_flowExecutionPath(reportId: string, query?: Query | null): string {
  return Rout_withQuery(Rout_fill(execute, { reportId }), query);
}

export function Rout_toFlowExecution(reportId: string, query?: Query | null): void {
  Rout_push(Rout_flowExecutionPath(reportId, query));
}

/**
 * For instance 3 and report "r1" this gives "/flow/action/execute/3/r1": the instance comes before
 * the report in the address.
 */
export function Rout_flowActionExecutionPath(
  scheduleInstanceId: number | string,
  reportId: string,
  query?: Query | null,
): string {
  return Rout_withQuery(Rout_fill(executeAction, { scheduleInstanceId, reportId }), query);
}

export function Rout_toFlowActionExecution(...place: Parameters<typeof Rout_flowActionExecutionPath>): void {
  Rout_push(Rout_flowActionExecutionPath(...place));
}
