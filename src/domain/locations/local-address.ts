import { Logg_trackEvent } from "../../base/log/analytics.ts";
import { err } from "../../base/log/crash-report.ts";
import { serviceKeys, settings } from "../../base/settings.ts";
import { Util_withTimeout } from "../../base/util/async.ts";
import { Util_fetchJson } from "../../base/util/fetch-json.ts";
import { Util_second } from "../../base/util/time.ts";
import { selectCoordinates, store } from "../../storage/legacy-state/state-store.ts";
import { Loca_dispatch, type LocationAddress, LocationStore } from "./location-store.ts";

/** What the geocoding service calls the parts of an address. */
type Address = { street: string; postalCode: string; adminArea5: string; adminArea3: string };
type Answer = { results?: { locations?: Address[] }[] };

const realDeps = {
  fetchJson: Util_fetchJson<Answer>,
  report: err,
  geocodingUrl: settings.geocodingUrl as string,
  longestWait: 10 * Util_second,
};
type Deps = typeof realDeps;

/** Puts the address of where the device is into the form of a new location. Tells whether one was found. */
export async function Loca_getLocalAddress(deps: Partial<Deps> = {}): Promise<boolean> {
  Logg_trackEvent("Start", { label: "location.getLocalAddress" });
  const { lat, lon } = selectCoordinates(store.getState());
  const place = { xCoord: lat ?? undefined, yCoord: lon ?? undefined };
  const found = lat && lon ? await findAddress(`${lat},${lon}`, { ...realDeps, ...deps }) : undefined;
  // What was typed stays, but the form may still hold the coordinates of another place.
  Loca_dispatch("SET_ADDRESS", { ...(found ?? LocationStore.get().address), ...place });
  return !!found;
}

async function findAddress(
  location: string,
  { fetchJson, report, geocodingUrl, longestWait }: Deps,
): Promise<LocationAddress | undefined> {
  if (!geocodingUrl) return;
  const query = new URLSearchParams({ key: serviceKeys.mapQuest });
  try {
    const address = `${geocodingUrl}/geocoding/v1/address?${query}`;
    // People see the form only after this request: it must not take long.
    const answer = await Util_withTimeout(longestWait, () =>
      fetchJson("POST", address, { location }, "application/json"),
    );
    const found = answer.results?.[0]?.locations?.[0];
    if (!found) return;
    const { street, adminArea5: city, postalCode: postcode, adminArea3: state } = found;
    return { name: "", street, city, postcode, state };
  } catch (error) {
    report(error, { extra: { context: "Failed get mapquest address" } });
  }
}
