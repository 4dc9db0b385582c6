/*
 * Uses one pattern for a location's smart data and for a unit within it. The unit part stands in
 * parentheses, and navigation to a location fills the pattern without a `unitId`.
 */
import { Rout_push } from "../navigate.ts";
import type { PageTable } from "../page-names.ts";
import { Rout_fill } from "../pattern.ts";
import { Rout_route } from "../route.ts";

const smartData = "/smartdata/viewSmartData/location/:locationId(/unit/:unitId)";

export function smartDataRoutes(pages: PageTable) {
  return [Rout_route(smartData, pages.SD_ViewSmartData)];
}

export function Rout_toSmartDataLocation(locationId: number): void {
  Rout_push(Rout_fill(smartData, { locationId }));
}

export function Rout_toSmartDataUnit(locationId: number, unitId: number): void {
  Rout_push(Rout_fill(smartData, { locationId, unitId }));
}
