/*
 * Times the start of a visit that asks for a crane, and then the opening of its report step, with
 * 100 and with 20,000 units on the device. Before each measurement both databases are emptied and
 * filled to the wanted size, outside the timed part. The shop, the unit type and the list of
 * twenty cranes are written once and stay the same, so only the total number of units differs. The
 * visit is cancelled after each measurement, so the next one starts without it.
 */
import { test, vi } from "vitest";
import { cdp } from "vitest/browser";
import { testBus } from "../src/base/test-bus.ts";
import { Util_range } from "../src/base/util/collections.ts";
import { Acti_startTask } from "../src/domain/visits/start-task.ts";
import { openDeviceWithShop, shop, startVisit } from "../src/domain/visits/test-visit.ts";
import { Acti_cancelCurrentActivity } from "../src/domain/visits/visit.ts";
import { ActivityStore } from "../src/domain/visits/visit-store.ts";
import { storeUnits } from "../src/domain/workflows/unit-sync.ts";
import { section, step } from "../src/engine/test-flow.ts";
import { IDB_connection } from "../src/storage/legacy-db/connection.ts";
import { IDB_clear } from "../src/storage/legacy-db/raw.ts";
import {
  IDB_locationsWrite,
  IDB_unitListsWrite,
  IDB_unitsWrite,
  IDB_unitTypesWrite,
} from "../src/storage/legacy-db/repositories.ts";
import { DB_lookup } from "../src/storage/main-db/lookup.ts";
import { units } from "../src/storage/main-db/main-db.ts";
import { median, reportRatio, timed } from "./measure.ts";
import { unitRow } from "./unit-row.ts";

const rounds = 5;
const crane = 21;
const flow = section("root", [
  step("only", [{ id: "crane", type: "unit-select", label: "Crane", unitTypes: [crane] }]),
]);
const [question, report] = [101, 102];

/** Both databases then hold so many cranes. Twenty of them are at the shop. */
async function holdCranes(count: number): Promise<void> {
  // The type comes after the spread and so replaces the one from the row: unit 45 would have type
  // 5, but becomes a crane of type 21.
  const cranes = Util_range(0, count).map((id) => ({
    ...unitRow(id),
    kind: "KnownUnit" as const,
    type: crane,
  }));
  // All three are emptied before anything is written. Otherwise the 20,000 cranes of one round
  // would still be there when the next asks for 100.
  await Promise.all([
    units().clear(),
    DB_lookup("activeUnits").set([]),
    IDB_clear(IDB_connection(), "units"),
  ]);
  // Both databases get the same rows, so whichever one a step reads, it meets the full number.
  await storeUnits(cranes);
  await IDB_unitsWrite(cranes);
}

/** How long a visit takes to start that asks for a crane, and then its step on the cranes at the shop to open. */
async function startTimes() {
  // Only the timed part runs at a sixth of the speed; filling the databases and cancelling the
  // visit do not.
  await cdp().send("Emulation.setCPUThrottlingRate", { rate: 6 });
  const visit = await timed(() =>
    startVisit([
      { id: question, type: "flow", flow },
      { id: report, type: "report" },
    ]),
  );
  // The activity exists only once the visit has started, so it is looked up between the two
  // timings, by the id the report was given above.
  const activity = ActivityStore.get().activity!.activities.find(({ id }) => id === report)!;
  const opening = await timed(() => Acti_startTask(activity, testBus()));
  await cdp().send("Emulation.setCPUThrottlingRate", { rate: 1 });
  await Acti_cancelCurrentActivity();
  return { visit, opening };
}

test("a visit and its steps start soon, also where there are 20,000 units", async () => {
  vi.spyOn(console, "log").mockImplementation(() => {});
  vi.spyOn(console, "warn").mockImplementation(() => {});
  await openDeviceWithShop();
  await IDB_locationsWrite([shop]);
  await IDB_unitTypesWrite([{ id: crane, name: "Crane", parents: [] }]);
  // Ids 1 to 20 exist at both sizes, so the step has the same twenty cranes to show among 100 as
  // among 20,000.
  const listed = Util_range(1, 20).map((id) => ({ id }));
  await IDB_unitListsWrite([{ id: 4, name: "Cranes", locations: [shop.id], units: listed }]);
  const few: Awaited<ReturnType<typeof startTimes>>[] = [];
  const many: typeof few = [];
  // The sizes take turns within each round, so a slow spell of the machine does not fall on one of
  // them alone.
  for (const _ of Util_range(1, rounds)) {
    await holdCranes(100);
    few.push(await startTimes());
    await holdCranes(20_000);
    many.push(await startTimes());
  }
  // The log was silenced for the measurements and has to be back before the medians are printed.
  vi.restoreAllMocks();
  for (const key of ["visit", "opening"] as const) {
    const [short, long] = [few, many].map((times) => median(times.map((time) => time[key])));
    console.log("medians in ms", { [key]: { short, long } });
    reportRatio(`${key} with 20,000 units against 100`, long! / short!, 4);
  }
});
