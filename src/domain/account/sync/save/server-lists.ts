/*
 * Stores the lists of a sync's answer in the older database. A function in `storeList` takes the
 * whole answer and picks out its own part, so a caller needs no more than the name of a list.
 * `listsInAnyOrder` is derived from the same names and tells which of them can be stored side by
 * side; the others are left to the caller, who has to store locations before forms.
 */
import {
  IDB_actionTypesWrite,
  IDB_campaignsWrite,
  IDB_fixesWrite,
  IDB_formsWriteKnownLocations,
  IDB_issuesWrite,
  IDB_locationFocusListsWrite,
  IDB_locationsWrite,
  IDB_smartDataOrderingsWrite,
  IDB_unitListsWrite,
  IDB_unitsWrite,
  IDB_unitTypesWrite,
} from "../../../../storage/legacy-db/repositories.ts";
import { writeAccepted } from "../../../../sync/put-rows.ts";
import { Sync_storeSmartData } from "../../../smart-data/store-smart-data.ts";
import { Rpts_sync } from "../../../visits/store-reports.ts";
import type { SyncData } from "./sync-data.ts";

/**
 * The two keys left out have no function of their own: `deletedSmartData` reaches
 * `Sync_storeSmartData` with the rest of the answer, and the sync handles the language itself. Any
 * other key that is added to `SyncData` has to get a function in `storeList`, or the `satisfies`
 * below fails to compile.
 */
type ServerList = Exclude<keyof SyncData, "deletedSmartData" | "language">;

/** Stores one list of what came down. A row that the database itself refuses is reported and left out. */
export const storeList = {
  // The server sends only `id`; the stored row carries it twice, so that location 5 also has
  // `locationId: 5`.
  locations: ({ locations }: SyncData) =>
    writeAccepted(
      IDB_locationsWrite,
      (locations ?? []).map((location) => ({ ...location, locationId: location.id })),
    ),
  locationFocusLists: ({ locationFocusLists }: SyncData) =>
    writeAccepted(
      IDB_locationFocusListsWrite,
      (locationFocusLists ?? []).map((list) => ({ ...list, locationFocusListId: list.id })),
    ),
  issues: ({ issues }: SyncData) => writeAccepted(IDB_issuesWrite, issues ?? []),
  smartDataOrdering: ({ smartDataOrdering }: SyncData) =>
    writeAccepted(IDB_smartDataOrderingsWrite, smartDataOrdering ?? []),
  actions: ({ actions }: SyncData) => writeAccepted(IDB_actionTypesWrite, actions ?? []),
  units: ({ units }: SyncData) => writeAccepted(IDB_unitsWrite, units ?? []),
  unitTypes: ({ unitTypes }: SyncData) => writeAccepted(IDB_unitTypesWrite, unitTypes ?? []),
  unitLists: ({ unitLists }: SyncData) => writeAccepted(IDB_unitListsWrite, unitLists ?? []),
  campaigns: ({ campaigns }: SyncData) => writeAccepted(IDB_campaignsWrite, campaigns ?? []),
  // Reports are not simply written over: one that still waits on the device must not be replaced
  // by its downloaded copy.
  reports: ({ reports }: SyncData) => Rpts_sync(reports),
  smartData: Sync_storeSmartData,
  fixes: ({ fixes }: SyncData) => writeAccepted(IDB_fixesWrite, fixes ?? []),
  /** Forms keep only locations that are stored: those come first. */
  forms: ({ forms }: SyncData) =>
    writeAccepted(
      IDB_formsWriteKnownLocations,
      (forms ?? []).map((form) => ({ ...form, locations: form.locations ?? [] })),
    ),
} satisfies Record<ServerList, (response: SyncData) => Promise<void>>;

/**
 * A name in here is skipped by `listsInAnyOrder`, so it is stored only if the caller asks for it
 * by name.
 */
const inTheirOwnOrder: ServerList[] = ["locations", "forms", "fixes"];

/** The first download and every sync store all of these, and need not wait for any. */
export const listsInAnyOrder = (Object.keys(storeList) as ServerList[]).filter(
  (list) => !inTheirOwnOrder.includes(list),
);
