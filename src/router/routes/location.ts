/*
 * Maps the location addresses to pages, opens them, and tells from a matched pattern which view to
 * show. Ownership has its own page; the other patterns share LocationApp, which can be told the
 * view by locationPageFromRoute. Only the ownership and timeline addresses name a location. The
 * others are fixed texts, so the location concerned has to be known by other means.
 */
import { Rout_push, Rout_replace } from "../navigate.ts";
import type { PageTable } from "../page-names.ts";
import { Rout_fill } from "../pattern.ts";
import { type MatchedRoute, Rout_route } from "../route.ts";

const ownership = "/locationOwnership/:locationId";
/**
 * The parameter is called id here but locationId in the ownership pattern. Rout_fill looks values
 * up by that name, and a wrong key would put the text "undefined" into the address.
 */
const timelineReportEnd = "/location/:id/timeline/report-end";
const timeline = "/location/:id/timeline";
const map = "/location/map";
const detail = "/location/detail";
const addNote = "/location/addnote";
const editInfo = "/location/editinfo";
const addLocation = "/location/addLocation";
const locations = "/location";

export function locationRoutes(pages: PageTable) {
  // A new LocationApp pattern belongs in this list and, unless it should show "select", in the
  // switch of locationPageFromRoute.
  const ofLocation = [timelineReportEnd, timeline, map, detail, addNote, editInfo, addLocation, locations];
  return [
    Rout_route(ownership, pages.Loca_OwnershipPage),
    ...ofLocation.map((pattern) => Rout_route(pattern, pages.LocationApp)),
  ];
}

export function Rout_toTimeline(locationId: number): void {
  Rout_push(Rout_fill(timeline, { id: locationId }));
}

export function Rout_replaceTimeline(locationId: number): void {
  Rout_replace(Rout_fill(timeline, { id: locationId }));
}

export function Rout_toTimelineReportEnd(locationId: number): void {
  Rout_push(Rout_fill(timelineReportEnd, { id: locationId }));
}

export function Rout_toLocationDetail(): void {
  Rout_push(detail);
}

export function Rout_toLocationMap(): void {
  Rout_push(map);
}

export function Rout_toLocationAddNote(): void {
  Rout_push(addNote);
}

export function Rout_toLocationEditInfo(): void {
  Rout_push(editInfo);
}

export function Rout_toAddLocation(): void {
  Rout_push(addLocation);
}

export function Rout_toLocations(): void {
  Rout_push(locations);
}

export function Rout_replaceLocations(): void {
  Rout_replace(locations);
}

export function Rout_toLocationOwnership(locationId: number): void {
  Rout_push(Rout_fill(ownership, { locationId }));
}

type LocationPage = "timeline" | "map" | "detail" | "addnote" | "editinfo" | "addLocation" | "select";

/**
 * Compares the pattern, not the visited path, so "/location/7/timeline" arrives here as
 * "/location/:id/timeline". Both timeline patterns give the same page, and timelineModeFromRoute
 * separates them. The plain "/location", like any pattern not listed, ends up as "select".
 */
export function locationPageFromRoute({ pattern }: MatchedRoute): LocationPage {
  switch (pattern) {
    case timeline:
    case timelineReportEnd:
      return "timeline";
    case map:
      return "map";
    case detail:
      return "detail";
    case addNote:
      return "addnote";
    case editInfo:
      return "editinfo";
    case addLocation:
      return "addLocation";
    default:
      return "select";
  }
}

export function timelineModeFromRoute({ pattern }: MatchedRoute): "report-end" | "normal" {
  return pattern === timelineReportEnd ? "report-end" : "normal";
}
