/*
 * Opens the content page of a procedure by its id, after handing on what the back action should
 * be.
 */
import { type BackAction, Rout_setBackAction } from "../back-action.ts";
import { Rout_push } from "../navigate.ts";
import type { PageTable } from "../page-names.ts";
import { Rout_fill } from "../pattern.ts";
import { Rout_route } from "../route.ts";

/**
 * Exported, so a change of this pattern also reaches code outside that compares or fills it.
 */
export const procedureContent = "/procedure/content/:procedureId";

export function procedureRoutes(pages: PageTable) {
  return [Rout_route(procedureContent, pages.Proc_ContentPage)];
}

export function Rout_toProcedureContent(procedureId: number, backAction?: BackAction): void {
  Rout_setBackAction(backAction);
  Rout_push(Rout_fill(procedureContent, { procedureId }));
}
