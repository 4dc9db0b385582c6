import { beforeAll, beforeEach, expect, test } from "vitest";
import { openDatabases } from "../../../test/signed-in-device.ts";
import { IDB_locationKeysReadAll, IDB_locationsWrite } from "../../storage/legacy-db/repositories.ts";
import { Sync_noteRun } from "../../sync/ask.ts";
import { Loca_addLocationToUser } from "./add-location-to-user.ts";
import { LocationStore } from "./location-store.ts";
import { Loca_removeStoreFromUser } from "./remove-location.ts";

const send = async (): Promise<any> => ({});
const bringShop = () =>
  IDB_locationsWrite([
    {
      ...{ id: 12, locationId: 12, name: "Shop", address1: "1 Quay", address2: "", city: "Town" },
      ...{ postCode: "AB1", xCoord: 1, yCoord: 1 },
    },
  ]);

let endSync = () => {};

beforeAll(openDatabases);
beforeEach(async () => {
  await bringShop();
  Sync_noteRun(
    new Promise<void>((resolve) => {
      endSync = resolve;
    }),
  );
  await Loca_removeStoreFromUser(12, { send });
  expect(await IDB_locationKeysReadAll()).toEqual([]);
  await bringShop(); // the sync has asked the server before
});

test("a location that was removed during a sync is gone when that has ended", async () => {
  endSync();
  await expect.poll(IDB_locationKeysReadAll).toEqual([]);
  await expect.poll(() => LocationStore.get().locations).toEqual([]);
});

test("one that was added again meanwhile stays", async () => {
  const sync = async () => {
    endSync();
    await expect.poll(IDB_locationKeysReadAll).toEqual([]);
    await bringShop();
  };
  await Loca_addLocationToUser(12, {} as any, { send, sync });
  expect(await IDB_locationKeysReadAll()).toEqual([12]);
});
