import { test, vi } from "vitest";
import { cdp } from "vitest/browser";
import { Util_range } from "../src/base/util/collections.ts";
import { openDeviceWithShop, startVisit } from "../src/domain/visits/test-visit.ts";
import { Acti_cancelCurrentActivity } from "../src/domain/visits/visit.ts";
import { storeUnits } from "../src/domain/workflows/unit-sync.ts";
import type { FlowElement } from "../src/engine/model.ts";
import { section, step } from "../src/engine/test-flow.ts";
import { IDB_unitTypesWrite } from "../src/storage/legacy-db/repositories.ts";
import { DB_lookup } from "../src/storage/main-db/lookup.ts";
import { units } from "../src/storage/main-db/main-db.ts";
import { median, reportRatio, timed } from "./measure.ts";
import { unitRow } from "./unit-row.ts";

const rounds = 7;
const crane = 21;

/** The device then holds so many cranes, one in ten above others. */
async function holdCranes(count: number): Promise<void> {
  await Promise.all([units().clear(), DB_lookup("activeUnits").set([])]);
  await storeUnits(Util_range(0, count).map((id) => ({ ...unitRow(id), kind: "KnownUnit", type: crane })));
}

/** How long a visit takes to start whose one step asks for a crane. */
async function startTime(): Promise<number> {
  const question: FlowElement = { id: "crane", type: "unit-select", label: "Crane", unitTypes: [crane] };
  const flow = section("root", [step("only", [question])]);
  await cdp().send("Emulation.setCPUThrottlingRate", { rate: 6 });
  const time = await timed(() => startVisit([{ id: 101, type: "flow", flow }]));
  await cdp().send("Emulation.setCPUThrottlingRate", { rate: 1 });
  await Acti_cancelCurrentActivity();
  return time;
}

test("a visit that asks for a unit starts soon, also where there are 20,000", async () => {
  vi.spyOn(console, "log").mockImplementation(() => {});
  await openDeviceWithShop();
  await IDB_unitTypesWrite([{ id: crane, name: "Crane", parents: [] }]);
  const times = { few: [] as number[], many: [] as number[] };
  for (const _ of Util_range(1, rounds)) {
    await holdCranes(100);
    times.few.push(await startTime());
    await holdCranes(20_000);
    times.many.push(await startTime());
  }
  vi.restoreAllMocks();
  const [few, many] = [median(times.few), median(times.many)];
  console.log("medians in ms", { few, many }, JSON.stringify(times));
  reportRatio("the start of a visit with 20,000 units against 100", many / few, 4);
});
