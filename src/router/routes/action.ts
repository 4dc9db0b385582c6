/*
 * Holds the addresses of action pages, both of an action by itself and of one within a report. The
 * same patterns serve the route list and the functions that fill and open them, so an address that
 * is opened fits its route. The push functions add a history entry, while the replace functions
 * take over the current one.
 */
import { type BackAction, Rout_setBackAction } from "../back-action.ts";
import { Rout_push, Rout_replace } from "../navigate.ts";
import type { PageTable } from "../page-names.ts";
import { Rout_fill } from "../pattern.ts";
import { Rout_route } from "../route.ts";

const action = "/action/:scheduledInstanceId";
const newReportAction = "/report/:reportId/action/new";
const editReportAction = "/report/:reportId/action/:scheduledInstanceId/edit";
const reportAction = "/report/:reportId/action/:scheduledInstanceId";

type Id = string | number;

export function actionRoutes(pages: PageTable) {
  // "/report/5/action/new" fits reportAction too, with "new" as scheduledInstanceId, so the
  // literal pattern stands ahead of it.
  return [
    Rout_route(action, pages.Actn_ActionPage),
    Rout_route(newReportAction, pages.Actn_NewAction),
    Rout_route(editReportAction, pages.Actn_EditAction),
    Rout_route(reportAction, pages.Actn_ReportActionPage),
  ];
}

export function Rout_toAction(scheduledInstanceId: Id): void {
  Rout_push(Rout_fill(action, { scheduledInstanceId }));
}

export function Rout_replaceAction(scheduledInstanceId: Id): void {
  Rout_replace(Rout_fill(action, { scheduledInstanceId }));
}

export function Rout_toReportAction(reportId: Id, scheduledInstanceId: Id, backAction?: BackAction): void {
  // Set before the push, and also when the caller gives none: undefined is then handed on.
  Rout_setBackAction(backAction);
  Rout_push(Rout_fill(reportAction, { reportId, scheduledInstanceId }));
}

export function Rout_replaceReportAction(reportId: Id, scheduledInstanceId: Id): void {
  Rout_replace(Rout_fill(reportAction, { reportId, scheduledInstanceId }));
}

export function Rout_toNewReportAction(reportId: Id): void {
  Rout_push(Rout_fill(newReportAction, { reportId }));
}

export function Rout_toEditReportAction(reportId: Id, scheduledInstanceId: Id): void {
  Rout_push(Rout_fill(editReportAction, { reportId, scheduledInstanceId }));
}
