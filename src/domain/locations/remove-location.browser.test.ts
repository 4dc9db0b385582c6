/*
 * Checks that a removed location does not come back through a sync that was already under way.
 * Before each test, shop 12 is stored and a sync starts that waits for endSync and then writes the
 * shop again, as a server answer from before the removal would. The tests remove the shop while
 * that sync hangs, and look at the device after it has ended.
 */
import { beforeAll, beforeEach, expect, test } from "vitest";
import { openDatabases } from "../../../test/signed-in-device.ts";
import { IDB_locationKeysReadAll, IDB_locationsWrite } from "../../storage/legacy-db/repositories.ts";
import { syncTurn } from "../../sync/ask.ts";
import { oneRunAtATime } from "../../sync/one-run.ts";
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

/** Runs a sync, in whichever tab. */
const sync = (run: () => Promise<void>) => oneRunAtATime(syncTurn, run)();

let endSync = () => {};
let running: Promise<void>;

beforeAll(openDatabases);
beforeEach(async () => {
  await bringShop();
  const answer = new Promise<void>((resolve) => {
    endSync = resolve;
  });
  running = sync(() => answer.then(bringShop));
});

test("a location that was removed during a sync is gone when that has ended", async () => {
  await Loca_removeStoreFromUser(12, { send });
  // The shop goes from the device at once, without waiting for the sync that still hangs.
  expect(await IDB_locationKeysReadAll()).toEqual([]);
  endSync();
  await running;
  // The second removal is awaited by nobody, so its result can only be polled for.
  await expect.poll(IDB_locationKeysReadAll).toEqual([]);
  await expect.poll(() => LocationStore.get().locations).toEqual([]);
});

test("one that was added again meanwhile stays", async () => {
  const next = sync(bringShop);
  await Loca_removeStoreFromUser(12, { send });
  const added = Loca_addLocationToUser(12, {} as any, { send, sync: () => next });
  endSync();
  await added;
  await sync(async () => {}); // after all that still waits for its turn
  expect(await IDB_locationKeysReadAll()).toEqual([12]);
});
