/*
 * Opens the pages on which a visit's activities are carried out and reads back from a matched
 * route which of them to show. Apart from flows, the addresses carry the location of the visit,
 * which pushForVisit takes from visitLocation instead of asking each caller. One page component
 * serves all these patterns, so it needs activityPageFromRoute and unitFormModeFromRoute to tell
 * them apart. Flows have a page of their own and are addressed by report and action type.
 */
import { hashHistory } from "../history.ts";
import { type Query, Rout_push, Rout_replace, Rout_withQuery } from "../navigate.ts";
import type { PageTable } from "../page-names.ts";
import { Rout_fill } from "../pattern.ts";
import { type MatchedRoute, Rout_route } from "../route.ts";
import { visitLocation } from "../visit-location.ts";

const flow = "/activity/flow/:reportId/:actionTypeId";
const selectAction = "/activity/:locationId/selectAction";
const addNote = "/activity/:locationId/addNote";
const formActivity = "/activity/:locationId/formActivity";
const unitFormActivity = "/activity/:locationId/unitFormActivity";
/**
 * This and the two patterns below extend unitFormActivity, on which the prefix test in
 * activityPageFromRoute relies.
 */
const unitForm = "/activity/:locationId/unitFormActivity/form";
const addUnitsOfType = "/activity/:locationId/unitFormActivity/addUnits/:unitTypeId";
const addUnits = "/activity/:locationId/unitFormActivity/addUnits";

export function activityRoutes(pages: PageTable) {
  const ofActivity = [
    selectAction,
    addNote,
    formActivity,
    unitFormActivity,
    unitForm,
    addUnitsOfType,
    addUnits,
  ];
  return [
    Rout_route(flow, pages.Acti_FlowExecutionPage),
    ...ofActivity.map((pattern) => Rout_route(pattern, pages.Acti_ActivityPage)),
  ];
}

export function Rout_toSelectAction(): void {
  pushForVisit(selectAction);
}

/**
 * Takes the location from the caller, unlike the push functions, so it does not consult
 * visitLocation.
 */
export function Rout_replaceSelectAction(locationId: number): void {
  Rout_replace(Rout_fill(selectAction, { locationId }));
}

export function Rout_toActivityAddNote(): void {
  pushForVisit(addNote);
}

export function Rout_toFormActivity(): void {
  pushForVisit(formActivity);
}

export function Rout_toUnitFormActivity(): void {
  pushForVisit(unitFormActivity);
}

export function Rout_toUnitForm(): void {
  pushForVisit(unitForm);
}

export function Rout_toActivityAddUnits(unitTypeId?: number | null, parentIds?: number[] | null): void {
  // The parent ids go along only with a unit type. Type 4 with parents 1 and 2 at location 12
  // gives "/activity/12/unitFormActivity/addUnits/4?parentIds=1%2C2"; without parents, the
  // undefined value is dropped from the query.
  if (unitTypeId == null) pushForVisit(addUnits);
  else pushForVisit(addUnitsOfType, { unitTypeId }, { parentIds: parentIds?.join(",") });
}

/** Whether the pages for adding units still show, at whatever level. */
export function isAddingUnits(): boolean {
  // The prefix covers both the bare address and one with a unit type or a query behind it, but
  // only for the location of the current visit.
  return hashHistory.current().startsWith(Rout_fill(addUnits, { locationId: visitLocation() }));
}

export function Rout_flowActivityPath(reportId: string, actionTypeId: number, query?: Query): string {
  return Rout_withQuery(Rout_fill(flow, { reportId, actionTypeId }), query);
}

/**
 * Takes its parameters from the path function, so the two signatures cannot drift apart.
 */
export function Rout_toFlowActivity(...place: Parameters<typeof Rout_flowActivityPath>): void {
  Rout_push(Rout_flowActivityPath(...place));
}

/** For pages that are open only while a visit is in progress. */
function pushForVisit(pattern: string, params: Record<string, number> = {}, query?: Query): void {
  // The location is spread in last, so it would win over a locationId among the params.
  Rout_push(Rout_fill(pattern, { ...params, locationId: visitLocation() }), query);
}

export type ActivityPage = "selectAction" | "addNote" | "formActivity" | "unitFormActivity";

export function activityPageFromRoute({ pattern }: MatchedRoute): ActivityPage {
  // Must be a prefix test: the form and both patterns for adding units belong to this page, too.
  if (pattern.startsWith(unitFormActivity)) return "unitFormActivity";
  if (pattern === addNote) return "addNote";
  if (pattern === formActivity) return "formActivity";
  return "selectAction";
}

export type UnitFormMode = "select" | "form" | "addUnits";

/**
 * Refines "unitFormActivity" from activityPageFromRoute; null means that the route is none of the
 * unit form's patterns.
 */
export function unitFormModeFromRoute({ pattern }: MatchedRoute): UnitFormMode | null {
  if (pattern === unitFormActivity) return "select";
  if (pattern === unitForm) return "form";
  if (pattern === addUnits || pattern === addUnitsOfType) return "addUnits";
  return null;
}
