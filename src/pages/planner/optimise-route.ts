/*
 * Sends the picked locations and the position of the device to a route service, which answers with
 * the id of a job, and then asks about that job until it has an outcome. The order found is turned
 * back into stored locations and put in the planner store together with its day. Much can change
 * during the waits, so the session, the day and the current page are noted at the start and
 * consulted before anything is shown. Failed requests are reported, and the person is told while
 * still signed in.
 */
import { UI_showSnackbar } from "../../app-core/ui/snackbar.tsx";
import { Logg_trackEvent } from "../../base/log/analytics.ts";
import { err } from "../../base/log/crash-report.ts";
import { serviceKeys, settings } from "../../base/settings.ts";
import { Util_sleep } from "../../base/util/async.ts";
import { Util_mapBy } from "../../base/util/collections.ts";
import { Util_fetchJson } from "../../base/util/fetch-json.ts";
import { Util_parseInteger } from "../../base/util/texts.ts";
import { Loca_readLocations } from "../../domain/locations/own-locations.ts";
import type { ListedLocation } from "../../domain/locations/with-distance.ts";
import { Plan_dispatch, PlannerStore, plannedDay } from "../../domain/planner/planner-store.ts";
import { I18N_pickCurrent } from "../../i18n/inline-texts.ts";
import { fromHere } from "../../router/from-here.ts";
import { Rout_toPlannerSelect } from "../../router/routes/planner.ts";
import { selectCoordinates, store } from "../../storage/legacy-state/state-store.ts";
import type { Location } from "../../storage/rows/location.ts";
import { holdSession, type SyncSession } from "../../sync/session.ts";

type Activity = { location_id?: string };
type Solution = {
  status?: string;
  solution?: { routes?: { activities?: Activity[] }[] };
};

/**
 * The defaults for what reaches outside; a caller can replace some of them and keep the rest.
 */
const realDeps = {
  fetchJson: Util_fetchJson,
  readLocations: Loca_readLocations,
  sleep: Util_sleep,
  report: err,
  baseUrl: settings.routePlanningUrl as string,
};
type Deps = typeof realDeps;

/**
 * Waited once before the first question about a job, and again after each answer that it is
 * waiting or processing.
 */
const pause = 500;

/** Asks a service in which order to visit the picked locations, from where the device is, and shows the route. */
export async function Plan_optimiseRoute(deps: Partial<Deps> = {}): Promise<void> {
  const { fetchJson, readLocations, sleep, report, baseUrl } = { ...realDeps, ...deps };
  if (!baseUrl) return;
  // These three are taken before the first await. The person may sign out, choose another day or
  // leave the page meanwhile, and the route still belongs to the day for which it was asked.
  const session = holdSession();
  const day = plannedDay();
  const goOn = fromHere();
  Logg_trackEvent("Start", { label: "planner.prepareDataToRoute" });
  const picked = await picksOf(readLocations);
  const { lat, lon } = selectCoordinates(store.getState());
  if (lat === null && lon === null) {
    return UI_showSnackbar(
      I18N_pickCurrent({ enGB: "Can't find your location, ensure location services are enabled" }),
    );
  }
  let answer: { job_id?: string };
  try {
    // One car starts at the device and need not return there, so the route may end at the last
    // visit.
    const request = {
      vehicles: [
        {
          vehicle_id: "vehicle1",
          start_address: { location_id: "current_location", lon, lat },
          type_id: "vehicle_type_1",
          return_to_depot: false,
        },
      ],
      vehicle_types: [{ type_id: "vehicle_type_1", profile: "car" }],
      services: picked.map(toService),
    };
    answer = await fetchJson("POST", address(baseUrl, "optimize"), request, "application/json");
  } catch (error) {
    tellNoAnswer(session);
    return report(error, { extra: { context: "Failed get graphhopper request" } });
  }
  if (!answer.job_id) {
    return report(new Error("Failed get graphhopper request"), { extra: { request: answer, lon, lat } });
  }
  await sleep(pause);
  const activities = await Plan_checkSolution(answer.job_id, session, deps);
  // Either the failure has been dealt with already or the session has ended, so nothing is left to
  // tell.
  if (!activities) return;
  const route = await routeOf(activities, readLocations);
  // Reading the locations took another await, in which a sign-out may have come; the route must
  // not reach the next session.
  if (!session.isCurrent()) return;
  Plan_dispatch("SET_ROUTE_DAY", day);
  Plan_dispatch("SET_ROUTE", route);
  // When the person has moved on to another page, goOn does not lead away from it, and a message
  // tells of the route instead.
  if (!goOn(Rout_toPlannerSelect)) UI_showSnackbar(I18N_pickCurrent({ enGB: "Your route is ready" }));
}

/** Asks for the result of a job until it is there, for as long as the person stays signed in. */
async function Plan_checkSolution(
  jobId: string,
  session: SyncSession,
  deps: Partial<Deps>,
): Promise<Activity[] | undefined> {
  const { fetchJson, sleep, report, baseUrl } = { ...realDeps, ...deps };
  while (session.isCurrent()) {
    Logg_trackEvent("Start", { label: "planner.checkSolution" });
    let solution: Solution;
    try {
      // The id is escaped because it becomes one part of the path: "a/b" is sent as "a%2Fb".
      const url = address(baseUrl, `solution/${encodeURIComponent(jobId)}`);
      solution = await fetchJson("GET", url, undefined, "application/json");
    } catch (error) {
      tellNoAnswer(session);
      report(error, { extra: { jobId, context: "Failed get graphhopper solution request" } });
      return;
    }
    const activities = solution.solution?.routes?.[0]?.activities;
    // An empty list of activities also counts as a result, and gives an empty route.
    if (solution.status === "finished" && activities) return activities;
    if (!solution.status || solution.status === "finished") {
      report(new Error("Failed get graphhopper solution request"), { extra: { jobId, solution } });
      return;
    }
    if (solution.status !== "waiting" && solution.status !== "processing") return;
    await sleep(pause);
  }
}

/** Without a network a tap would seem to do nothing. */
function tellNoAnswer(session: SyncSession): void {
  if (session.isCurrent())
    UI_showSnackbar(I18N_pickCurrent({ enGB: "Please check your connection and try again." }));
}

async function routeOf(
  activities: readonly Activity[],
  readLocations: Deps["readLocations"],
): Promise<Location[]> {
  Logg_trackEvent("Start", { label: "planner.organizeLocationsPerRoute" });
  // The locations are read anew after the wait. An activity whose id is no number, such as
  // "current_location", or is not stored, yields an empty list and drops out: "current_location",
  // "7", "5" becomes locations 7 and 5.
  const byId = Util_mapBy(await readLocations(), "id");
  return activities.flatMap(
    ({ location_id = "" }) => byId.get(Util_parseInteger(location_id) ?? Number.NaN) ?? [],
  );
}

async function picksOf(readLocations: Deps["readLocations"]): Promise<ListedLocation[]> {
  const byId = Util_mapBy(await readLocations(), "id");
  return PlannerStore.get().routeLocations.flatMap((id) => byId.get(id) ?? []);
}

/**
 * The latitude is kept in xCoord and the longitude in yCoord. The id travels as text, which
 * routeOf parses back.
 */
function toService({ id, name, xCoord, yCoord }: ListedLocation) {
  return {
    id: `location_${id}`,
    name,
    address: { location_id: String(id), lon: yCoord, lat: xCoord },
  };
}

/**
 * Adds a slash after baseUrl, which is therefore given without one at its end. The path has to be
 * escaped by the caller.
 */
function address(baseUrl: string, path: string): string {
  return `${baseUrl}/api/1/vrp/${path}?${new URLSearchParams({ key: serviceKeys.graphHopper })}`;
}
