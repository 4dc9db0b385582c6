import { Serv_send } from "../../api/server-methods.ts";
import { Logg_trackEvent } from "../../base/log/analytics.ts";
import { simpleError } from "../../base/log/crash-report.ts";
import { User_get } from "../../session/user.ts";
import { IDB_locationsWrite } from "../../storage/legacy-db/repositories.ts";
import { selectCoordinates, store } from "../../storage/legacy-state/state-store.ts";
import { holdSession } from "../../sync/session.ts";
import type { LocationAddress } from "./location-store.ts";

type Country = { id: number; name: string };

/** Creates a location on the server, in one of its focus lists, and stores it here. Gives its id. */
export async function createLocation(
  { name, street, city, postcode, state, xCoord, yCoord }: LocationAddress,
  focusList: number,
  { send = Serv_send } = {},
): Promise<number> {
  Logg_trackEvent("Start", { label: "location.createStore" });
  const session = holdSession();
  const { countries }: { countries: Country[] } = await send("locations.getAll", {});
  session.check();
  const country = countries.findLast((one) => one.name === User_get()?.country)?.id;
  const { lat, lon } = selectCoordinates(store.getState());
  const position = xCoord && yCoord ? { xCoord, yCoord } : { xCoord: lat || 0, yCoord: lon || 0 };
  const location = {
    ...{ localId: "", name, address1: street, address2: "", city, postCode: postcode, state },
    ...{ type: "User created", ...position, country },
  };
  const created = await send("locations.addWithFocusLists", { location, focusLists: [focusList] });
  session.check();
  const { id }: { id: number } = created.location;
  // The server has it: the sync brings it, should the device fail to keep it now.
  await IDB_locationsWrite([{ ...location, id, locationId: id }]).catch(simpleError);
  store.dispatch({ type: "SYNC_LOCATIONS" });
  return id;
}
