import { sendWatched } from "../../api/server-methods.ts";
import { Logg_trackEvent } from "../../base/log/analytics.ts";
import { simpleError } from "../../base/log/crash-report.ts";
import { User_get } from "../../session/user.ts";
import { IDB_locationsWrite } from "../../storage/legacy-db/repositories.ts";
import { selectCoordinates, store } from "../../storage/legacy-state/state-store.ts";
import type { Location } from "../../storage/rows/location.ts";
import { holdSession } from "../../sync/session.ts";
import type { LocationAddress } from "./location-store.ts";

type Country = { id: number; name: string };

/**
 * Creates locations on the server, each in one of its focus lists, and stores them here. Gives their ids. When a try
 * gets no answer, the server may have created the location all the same: the next one looks for it first.
 */
export function locationCreator({ send = sendWatched } = {}) {
  let isUnsure = false;
  return async (address: LocationAddress, focusList: number): Promise<number> => {
    Logg_trackEvent("Start", { label: "location.createStore" });
    const session = holdSession();
    const { countries }: { countries: Country[] } = await send("locations.getAll", {});
    session.check();
    const country = countries.findLast((one) => one.name === User_get()?.country)?.id;
    const location = { ...fieldsOf(address), country };
    let created = isUnsure ? await findSame(location, send) : undefined;
    session.check();
    if (!created) {
      isUnsure = true;
      created = (await send("locations.addWithFocusLists", { location, focusLists: [focusList] })).location;
      session.check();
    }
    const { id } = created!;
    // The server has it: the sync brings it, should the device fail to keep it now.
    await IDB_locationsWrite([{ ...location, id, locationId: id }]).catch(simpleError);
    store.dispatch({ type: "SYNC_LOCATIONS" });
    return id;
  };
}

function fieldsOf({ name, street, city, postcode, state, xCoord, yCoord }: LocationAddress) {
  const { lat, lon } = selectCoordinates(store.getState());
  const position = xCoord && yCoord ? { xCoord, yCoord } : { xCoord: lat || 0, yCoord: lon || 0 };
  const address = { localId: "", name, address1: street, address2: "", city, postCode: postcode, state };
  return { ...address, type: "User created", ...position };
}

type Fields = Pick<Location, "name" | "address1" | "city" | "postCode">;

async function findSame(location: Fields, send: typeof sendWatched): Promise<Location | undefined> {
  const { locations = [] } = await send<{ locations?: Location[] }>("locations.search", {
    locationName: location.name,
  });
  const text = ({ name, address1, city, postCode }: Fields) => [name, address1, city, postCode].join("\n");
  return locations.find((one) => text(one) === text(location));
}
