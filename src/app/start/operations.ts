/*
 * Puts functions of the server, domain, router and sync modules into one object around the bus it
 * is given. The object stores no values of its own: the time and the smart data are asked for anew
 * at every call.
 */
import { Serv_send } from "../../api/server-methods.ts";
import { Base_commonDeps } from "../../app-core/common-deps.ts";
import type { Operations } from "../../app-core/operations.ts";
import type { Bus } from "../../base/bus.ts";
import { Loca_addLocationToUser } from "../../domain/locations/add-location-to-user.ts";
import { Loca_getLocalAddress } from "../../domain/locations/local-address.ts";
import { Loca_ownersGet } from "../../domain/locations/owners.ts";
import { SmartDataStore } from "../../domain/smart-data/smart-data-store.ts";
import { Rout_toTimeline } from "../../router/routes/location.ts";
import { Sync_sync } from "../../sync/ask.ts";

/** What every screen finds in its root context. */
export function App_buildOperations(bus: Bus): Operations {
  return {
    now: () => new Date(),
    getBus: () => bus,
    Serv_send,
    Sync_sync,
    Rout_toTimeline,
    Loca_ownersGet,
    Loca_addLocationToUser,
    Loca_getLocalAddress,
    // The arrow keeps the call a method call on SmartDataStore; handing over the bare method would
    // lose its this.
    SmartDataStore_getStatus: () => SmartDataStore.getStatus(),
    SmartDataStore_getData: () => SmartDataStore.getData(),
    SmartDataStore_getOrdering: () => SmartDataStore.getOrdering(),
    Base_commonDeps,
  };
}
