/*
 * Declares the device database and gives typed access to its stores. `deviceDBInitialise` has to
 * run first: it sets `current`, which every accessor reaches through `handle`. The accessors are
 * functions that look their table up at each call, so they can be exported before a database is
 * declared. Settings share one store, `deviceLookup`, with the setting's name as the key.
 */
import type Dexie from "dexie";
import type { Table } from "dexie";
import type { RecentUser } from "../../base/store/session-records.ts";
import { declareDatabase } from "../declare-database.ts";
import { usable } from "../disk.ts";
import type { DeviceSettings } from "../rows/device-settings.ts";
import type { CompletedDataRecord, InProgressDataRecord } from "../rows/kept-work.ts";
import type { CachedImage } from "../rows/photo.ts";
import type { FileChunk, UploadRecord } from "../rows/upload.ts";
import type { deviceStores } from "../stored-data.ts";
import { takeOverInactivitySettings } from "./upgrade-steps.ts";
import { deviceVersions } from "./versions.ts";

let current: Dexie | undefined;

/** Declares the database of this device, which outlives every sign-out. The first operation opens it. */
export function deviceDBInitialise(): void {
  // Every write also names `recentUsers`, so that writes take turns; a read of that store may have
  // to wait for them.
  current = declareDatabase("DeviceDB", deviceVersions, { commonStore: "recentUsers" });
  // Dexie fires "populate" only when it creates the database, not when it upgrades one. The
  // handler is added before any operation can open it.
  current.on("populate", takeOverInactivitySettings);
}

function handle(): Dexie {
  if (!current) throw new Error("The device database is used before deviceDBInitialise");
  // After a failed opening, `usable` resets the database so that this use tries again.
  return usable(current);
}

const store =
  <Row, Key>(name: keyof typeof deviceStores) =>
  (): Table<Row, Key> =>
    handle().table(name);

export const deviceInProgressData = store<InProgressDataRecord, number>("deviceInProgressData");
/** Keyed by the id of the file. */
export const uploads = store<UploadRecord, string>("uploads");
/** Keyed by the id of the file, "-" and the index of the piece. */
export const fileChunks = store<FileChunk, string>("fileChunks");
export const deviceCompletedData = store<CompletedDataRecord, number>("deviceCompletedData");
export const recentUsers = store<RecentUser, number>("recentUsers");
/** Keyed by the address of the image. */
export const cachedImages = store<CachedImage, string>("cachedImages");

export function DeviceDB_lookup<Key extends keyof DeviceSettings>(key: Key) {
  const settings = () => handle().table("deviceLookup");
  return {
    get: async (): Promise<DeviceSettings[Key] | undefined> => settings().get(key),
    set: async (value: DeviceSettings[Key]): Promise<void> => {
      await settings().put(value, key);
    },
    // Reading and writing share one transaction, so two changes at once cannot both start from the
    // same old value and lose one of the results. `change` gets undefined when nothing is stored
    // yet.
    change: (change: (value: DeviceSettings[Key] | undefined) => DeviceSettings[Key]): Promise<void> =>
      handle().transaction("rw", "deviceLookup", async () => {
        await settings().put(change(await settings().get(key)), key);
      }),
  };
}

export async function DeviceDB_clearUploads(): Promise<void> {
  await Promise.all([uploads().clear(), fileChunks().clear()]);
}
