import { beforeAll, expect, test } from "vitest";
import { openDatabases } from "../../../test/signed-in-device.ts";
import type { ServerUnit } from "../../api/wire.ts";
import { section, step } from "../../engine/test-flow.ts";
import { IDB_unitTypesWrite } from "../../storage/legacy-db/repositories.ts";
import { Sync_incremental } from "../../sync/incremental.ts";
import { fetchCandidateUnits } from "./candidate-units.ts";
import { Unit_sync } from "./unit-sync.ts";

const [pump, quay, crane] = [1, 2, 3];
const unit = (id: number, type: number, parents: number[] = [], isDeleted = false) => ({
  ...{ id, type, parents, isDeleted },
  ...{ name: `Unit ${id}`, data: {}, children: [] },
});

const receive = (...units: ServerUnit[]) =>
  Unit_sync({
    incremental: (spec) => Sync_incremental(spec, { online: async () => true }),
    syncUnits: async () => ({ units, syncTime: new Date() }),
  });

beforeAll(async () => {
  await openDatabases();
  await IDB_unitTypesWrite([
    { id: pump, name: "Pump", parents: [quay] },
    { id: quay, name: "Quay", parents: [] },
    { id: crane, name: "Crane", parents: [] },
  ]);
});

test("work offers the units of its types as the last sync left them, and knows those above", async () => {
  const flow = section("root", [
    step("only", [{ id: "a", type: "unit-select", label: "", unitTypes: [pump] }]),
  ]);
  await receive(unit(20, pump, [9]), unit(9, quay), unit(10, pump, [9]), unit(11, pump), unit(5, crane));
  const before = [
    { id: 10, type: pump, parents: [9] },
    { id: 11, type: pump, parents: [] },
    { id: 20, type: pump, parents: [9] },
    { id: 9, type: quay, parents: [] },
  ];
  expect(await fetchCandidateUnits([flow])).toEqual(before);

  await receive(unit(10, crane), unit(11, pump, [9]), unit(20, pump, [9], true), unit(12, pump));
  expect(await fetchCandidateUnits([flow])).toEqual([
    { id: 11, type: pump, parents: [9] },
    { id: 12, type: pump, parents: [] },
    { id: 9, type: quay, parents: [] },
  ]);
});
