/*
 * Opens the report pages and recognises them again, by pattern for the page on show and by path
 * for the open visit. The steps of a visit share ReportApp and have addresses without a report id,
 * while a report opened for viewing has its own page and carries its id. Steps can be pushed or,
 * for some, put in place of the current history entry.
 */
import { type BackAction, Rout_setBackAction } from "../back-action.ts";
import { Rout_push, Rout_replace } from "../navigate.ts";
import type { PageTable } from "../page-names.ts";
import { Rout_fill, Rout_match } from "../pattern.ts";
import { type MatchedRoute, Rout_route } from "../route.ts";

const addPhoto = "/report/addPhoto/issues";
const addUnitsOfType = "/report/addUnits/:unitTypeId";
const addUnits = "/report/addUnits";
const processFlow = "/report/processFlow";
const simpleUnit = "/report/simple-unit";
const addNote = "/report/addNote";
const selectProduct = "/report/selectProduct";
const view = "/report/view/:reportId";

/**
 * Feeds both the routes and isReportOfVisit, so a pattern added here is shown by ReportApp and
 * also counts as part of the visit. The view pattern is kept out for that reason: "/report/view/8"
 * matches none of these.
 */
const ofVisit = [addPhoto, addUnitsOfType, addUnits, processFlow, simpleUnit, addNote, selectProduct];

export function reportRoutes(pages: PageTable) {
  return [
    ...ofVisit.map((pattern) => Rout_route(pattern, pages.ReportApp)),
    Rout_route(view, pages.Rpts_View),
  ];
}

/** Whether a step of the open visit is reported on there. Finished reports have addresses like these, too. */
export const isReportOfVisit = (pathname: string): boolean =>
  ofVisit.some((pattern) => Rout_match(pattern, pathname));

/**
 * The screen travels in the query, as in "/report/addPhoto/issues?screen=camera", so both choices
 * share one route.
 */
export function Rout_toReportAddPhoto(screen: "gallery" | "camera"): void {
  Rout_push(addPhoto, { screen });
}

export function Rout_toReportAddUnits(unitTypeId?: number | null, parentIds?: number[] | null): void {
  // The test is for null and undefined only, so a unit type 0 would still get its own address.
  // Parent ids are joined into one value and are passed on only with a unit type.
  if (unitTypeId == null) Rout_push(addUnits);
  else Rout_push(Rout_fill(addUnitsOfType, { unitTypeId }), { parentIds: parentIds?.join(",") });
}

export function Rout_toReportProcessFlow(): void {
  Rout_push(processFlow);
}

export function Rout_toReportSelectProduct(): void {
  Rout_push(selectProduct);
}

export function Rout_toReportSimpleUnit(): void {
  Rout_push(simpleUnit);
}

export function Rout_replaceReportSelectProduct(): void {
  Rout_replace(selectProduct);
}

export function Rout_replaceReportSimpleUnit(): void {
  Rout_replace(simpleUnit);
}

export function Rout_replaceReportProcessFlow(): void {
  Rout_replace(processFlow);
}

export function Rout_toReportAddNote(): void {
  Rout_push(addNote);
}

export function Rout_toReportView(reportId: string | number, backAction?: BackAction): void {
  // Comes before the push, so the back action is already handed on when the address changes.
  Rout_setBackAction(backAction);
  Rout_push(Rout_fill(view, { reportId }));
}

/**
 * Six pages for the seven patterns of a visit, as both ways of adding units count as one.
 */
export type ReportPage =
  "addPhoto" | "addUnits" | "processFlow" | "simple-unit" | "addNote" | "selectProduct";

export function reportPageFromRoute({ pattern }: MatchedRoute): ReportPage {
  switch (pattern) {
    case addPhoto:
      return "addPhoto";
    case addUnits:
    case addUnitsOfType:
      return "addUnits";
    case processFlow:
      return "processFlow";
    case simpleUnit:
      return "simple-unit";
    case addNote:
      return "addNote";
    // Stands for the selectProduct pattern, but would also take in any pattern that is added
    // without a case of its own.
    default:
      return "selectProduct";
  }
}
