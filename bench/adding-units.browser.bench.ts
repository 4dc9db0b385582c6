/*
 * Compares how long it takes to ready units for a report and for a form, and how long the page
 * stalls after a sync, with 100 units on the device and with 20,000. The test prepares the
 * databases, the entity store, one unit type and one unit list once; each measurement then refills
 * the units and runs its three timings one after another on a slowed CPU. Both sizes take turns in
 * each round, and the ratio of their medians is what gets reported.
 */
import { test, vi } from "vitest";
import { cdp } from "vitest/browser";
import { DS_setData } from "../src/base/store/data-store.ts";
import { Util_sleep } from "../src/base/util/async.ts";
import { Util_range } from "../src/base/util/collections.ts";
import { showStored } from "../src/domain/account/sync/save/show-stored.ts";
import { readyAddUnits } from "../src/domain/visits/unit-form/added-units.ts";
import { Rpts_readyAddUnits } from "../src/domain/visits/unit-report/adding/ready-add-units.ts";
import { IDB_connection } from "../src/storage/legacy-db/connection.ts";
import { IDB_clear } from "../src/storage/legacy-db/raw.ts";
import {
  IDB_unitListsWrite,
  IDB_unitsReadAll,
  IDB_unitsWrite,
  IDB_unitTypesWrite,
} from "../src/storage/legacy-db/repositories.ts";
import { createLegacyEntityStore, store } from "../src/storage/legacy-state/state-store.ts";
import { openDatabases } from "../test/signed-in-device.ts";
import { median, reportRatio, timed } from "./measure.ts";
import { unitRow } from "./unit-row.ts";

const rounds = 7;
const lastSyncTime = 9;

/** The list offers twenty of them. */
async function holdUnits(count: number): Promise<void> {
  // Sizes alternate between 100 and 20,000, so the rows of the larger round have to go before the
  // smaller one is written.
  await IDB_clear(IDB_connection(), "units");
  await IDB_unitsWrite(Util_range(0, count).map(unitRow));
  store.dispatch({ type: "RECEIVE_UNITS", data: await IDB_unitsReadAll() });
}

/** The longest time for which the page stands still while the lists are read after a sync. */
async function longestPause(): Promise<number> {
  let longest = 0;
  let last = performance.now();
  // Without a delay the timer ticks as often as the browser lets it, so a gap between two ticks is
  // time in which the main thread was busy. Ticks at 0, 4 and 90 ms give 86.
  const timer = setInterval(() => {
    longest = Math.max(longest, performance.now() - last);
    last = performance.now();
  });
  showStored(store, {}, lastSyncTime);
  await IDB_unitsWrite([unitRow(0)]); // waits for those that read
  // Leaves time for ticks after the work. The gap is only measured when the next tick comes, so a
  // stall that ended right before clearInterval would not count.
  await Util_sleep(100);
  clearInterval(timer);
  return longest;
}

async function measure(count: number) {
  await holdUnits(count);
  // Slowed only after the units are stored, so that filling the database stays quick.
  await cdp().send("Emulation.setCPUThrottlingRate", { rate: 6 });
  const times = {
    "adding units to a report": await timed(() => Rpts_readyAddUnits(4)),
    "adding units to a form": await timed(() => readyAddUnits(4)),
    "the longest pause after a sync without news": await longestPause(),
  };
  await cdp().send("Emulation.setCPUThrottlingRate", { rate: 1 });
  return times;
}

test("people add units, and go on during a sync, as well where there are 20,000", async () => {
  vi.spyOn(console, "log").mockImplementation(() => {});
  await openDatabases();
  createLegacyEntityStore(); // the one of tests reads no lists
  await IDB_unitTypesWrite([{ id: 1, name: "Crane", parents: [] }]);
  await IDB_unitListsWrite([{ id: 4, name: "Cranes", units: Util_range(1, 20).map((id) => ({ id })) }]);
  // The same time is later passed to showStored, which makes it a sync that brings nothing newer.
  DS_setData("SyncSuccess", () => ({ lastSyncTime }));
  const few: Awaited<ReturnType<typeof measure>>[] = [];
  const many: typeof few = [];
  for (const _ of Util_range(1, rounds)) {
    few.push(await measure(100));
    many.push(await measure(20_000));
  }
  // The console has to speak again before the medians are logged below.
  vi.restoreAllMocks();
  for (const name of Object.keys(few[0]!) as (keyof (typeof few)[0])[]) {
    const [short, long] = [few, many].map((times) => median(times.map((time) => time[name])));
    console.log("medians in ms", { [name]: { short, long } });
    reportRatio(`${name}, with 20,000 units against 100`, long! / short!, 4);
  }
});
