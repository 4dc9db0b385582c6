import type { Serv_send } from "../api/server-methods.ts";
import type { Bus } from "../base/bus.ts";
import type { LoadStatus } from "../base/dispatcher.ts";
import type { UserProfile } from "../base/store/session-records.ts";
import type { Sync_sync } from "../sync/ask.ts";
import type { Base_commonDeps } from "./common-deps.ts";

export type LocationOwner = {
  userId: number;
  name: string /** When they last reported from there. */;
  lastReport?: Date | null;
  profile?: UserProfile;
};

/** What every screen finds in its root context. The app fulfils it. */
export type Operations = {
  now(): Date;
  getBus(): Bus;
  Serv_send: typeof Serv_send;
  Sync_sync: typeof Sync_sync;
  Rout_toTimeline(locationId: number): void;
  Loca_ownersGet(locationId: number): Promise<LocationOwner[]>;
  /** Adds a location that only the server knows to the person's own. */
  Loca_addLocationToUser(locationId: number, bus: Bus): Promise<void>;
  /** Tells whether an address was found for where the device is. */
  Loca_getLocalAddress(): Promise<boolean>;
  SmartDataStore_getStatus(): LoadStatus;
  SmartDataStore_getData(): unknown[];
  SmartDataStore_getOrdering(): unknown[];
  Base_commonDeps: typeof Base_commonDeps;
};
