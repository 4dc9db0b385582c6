/*
 * Builds the routes of the to-do pages and the functions that go to them, both from the same
 * pattern constants. Reports are opened with a push, while leaving work that is gone replaces the
 * current address.
 */
import { type Query, Rout_push, Rout_replace } from "../navigate.ts";
import type { PageTable } from "../page-names.ts";
import { Rout_fill } from "../pattern.ts";
import { Rout_route } from "../route.ts";
import { Rout_setTodoReturn } from "../tab-returns.ts";

const todo = "/todo";
const current = "/todo/current";
const openFlow = "/todo/open-flow/:reportId";
const scheduled = "/todo/:scheduledInstanceId";
const adHoc = "/todo/adhoc/:procedure/:workflow";

export function todoRoutes(pages: PageTable) {
  return [
    Rout_route(todo, pages.Todo_ToDoPage),
    Rout_route(current, pages.Todo_CurrentReportSummary),
    Rout_route(openFlow, pages.Todo_OpenFlowReportSummary),
    Rout_route(scheduled, pages.Todo_ScheduledReportSummary),
    Rout_route(adHoc, pages.Todo_AdHocReportSummary),
  ];
}

export function Rout_toTodo(): void {
  Rout_push(todo);
}

export function Rout_replaceTodo(): void {
  Rout_replace(todo);
}

/** Leaves the page of work that is gone. The To-do button does not return there, either. */
export function Rout_leaveForTodo(): void {
  Rout_setTodoReturn(null);
  Rout_replaceTodo();
}

export function Rout_toCurrentReport(): void {
  Rout_push(current);
}

export function Rout_toOpenFlowReport(reportId: string): void {
  Rout_push(Rout_fill(openFlow, { reportId }));
}

/**
 * The team goes into the query and not into the path, so the route's pattern stays the same with
 * or without one.
 */
export function Rout_toScheduledInstance(scheduledInstanceId: string | number, teamId?: number | null): void {
  Rout_push(Rout_fill(scheduled, { scheduledInstanceId }), { teamId });
}

export function Rout_toAdHocReport(procedure: number, workflow: number, query?: Query | null): void {
  Rout_push(Rout_fill(adHoc, { procedure, workflow }), query);
}
