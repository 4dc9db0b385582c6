import { isOnline } from "../../api/is-online.ts";
import { Serv_send } from "../../api/server-methods.ts";
import { AppDispatcher } from "../../base/dispatcher.ts";
import { err } from "../../base/log/crash-report.ts";
import { Util_withTimeout } from "../../base/util/async.ts";
import { Util_second } from "../../base/util/time.ts";
import { isDeepEqual } from "../../engine/deep-equal.ts";
import { IDB_smartDataOrderingsReadAll } from "../../storage/legacy-db/repositories.ts";
import type { SmartDataItem } from "../../storage/rows/smart-data.ts";
import { mergeGroups } from "./merge-groups.ts";
import { readLocalSmartData } from "./read-local.ts";
import type { SmartDataGroup, SmartDataRequest } from "./records.ts";
import { SmartDataStore } from "./smart-data-store.ts";

const collaborators = {
  isOnline: () => isOnline(),
  send: Serv_send,
  readOrderings: IDB_smartDataOrderingsReadAll,
  readLocal: readLocalSmartData,
  patience: 8 * Util_second,
};
type Collaborators = typeof collaborators;

/**
 * Loads smart data into `SmartDataStore`, unless a later load has taken it over. What is on the device shows at once;
 * the server's items join it. Resolves with the groups, or with nothing after a failure, which is reported.
 */
export async function SD_fetchSmartData(
  requests: readonly SmartDataRequest[],
  deps: Partial<Collaborators> = {},
): Promise<SmartDataGroup[] | undefined> {
  const { readOrderings, readLocal, ...server } = { ...collaborators, ...deps };
  const details = [...requests];
  const publish = (actionType: string, data: unknown) => {
    if (SmartDataStore.get().details === details) AppDispatcher.dispatch({ actionType, data });
  };

  const isNew = !isDeepEqual(details, SmartDataStore.get().details);
  AppDispatcher.dispatch({ actionType: "SET_DETAILS", payload: details });
  if (isNew) publish("SET_STATUS", "loading");
  try {
    const ordering = readOrderings()
      .catch((error) => {
        err(error);
        return [];
      })
      .then((orderings) => publish("SET_ORDERING", orderings));
    const answer = askServer(details, server);
    if (SmartDataStore.get().status !== "success") {
      const own = mergeGroups(details, await readLocal(details), []);
      await ordering;
      publish("SET_RESULTS", own);
      if (own.some(({ data }) => data.length > 0)) publish("SET_STATUS", "success");
    }
    const received = await answer;
    // Read after the wait: the person may have changed something meanwhile.
    const groups = mergeGroups(details, await readLocal(details, received.flat()), received);
    publish("SET_RESULTS", groups);
    await ordering;
    publish("SET_STATUS", "success");
    return groups;
  } catch (error) {
    err(error);
    publish("SET_STATUS", "failure");
    return undefined;
  }
}

export function SD_fetchLocationSmartData(locationId: number): Promise<SmartDataGroup[] | undefined> {
  return SD_fetchSmartData([{ spec: [{ id: locationId, target: "locations" }] }]);
}

/** The server's items for each request; none when it cannot be reached, refuses or is slow. */
async function askServer(
  requests: readonly SmartDataRequest[],
  { isOnline, send, patience }: Pick<Collaborators, "isOnline" | "send" | "patience">,
): Promise<SmartDataItem[][]> {
  if (!(await isOnline())) return [];
  const spec = requests.map((request) => request.spec);
  try {
    const { data } = await Util_withTimeout(patience, () => send("v2.smartData.get", { spec }));
    return requests.map((_, index): SmartDataItem[] => data[index]?.smartData ?? []);
  } catch {
    return [];
  }
}
