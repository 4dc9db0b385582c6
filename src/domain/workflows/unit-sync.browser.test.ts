/*
 * Runs unit syncs against real browser databases and checks which units a flow offers afterwards.
 * The server's answer is given by hand, while the incremental sync and the storage are the real
 * ones. The tests share the databases opened at the start; the second deletes the main one and
 * builds it anew from an earlier set of versions.
 */
import { beforeAll, expect, test, vi } from "vitest";
import { openDatabases } from "../../../test/signed-in-device.ts";
import type { ServerUnit } from "../../api/wire.ts";
import { section, step } from "../../engine/test-flow.ts";
import { declareDatabase } from "../../storage/declare-database.ts";
import { IDB_unitTypesWrite } from "../../storage/legacy-db/repositories.ts";
import { DB_handle, DB_open } from "../../storage/main-db/main-db.ts";
import { mainVersions } from "../../storage/main-db/versions.ts";
import { Sync_incremental } from "../../sync/incremental.ts";
import { fetchCandidateUnits } from "./candidate-units.ts";
import { Unit_sync } from "./unit-sync.ts";

const [pump, quay, crane] = [1, 2, 3];
const unit = (id: number, type: number, parents: number[] = [], isDeleted = false) => ({
  ...{ id, type, parents, isDeleted },
  ...{ name: `Unit ${id}`, data: {}, children: [] },
});

/**
 * Asks for pumps alone, so a quay can be offered only as a parent and a crane not at all.
 */
const flow = section("root", [
  step("only", [{ id: "a", type: "unit-select", label: "", unitTypes: [pump] }]),
]);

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
  await receive(unit(20, pump, [9]), unit(9, quay), unit(10, pump, [9]), unit(11, pump), unit(5, crane));
  // Pumps come by id, whatever the order of arrival, and the quay above them comes last.
  const before = [
    { id: 10, type: pump, parents: [9] },
    { id: 11, type: pump, parents: [] },
    { id: 20, type: pump, parents: [9] },
    { id: 9, type: quay, parents: [] },
  ];
  expect(await fetchCandidateUnits([flow])).toEqual(before);

  // Unit 10 leaves by changing its type and 20 by being deleted, 11 gains a parent, and 12 is new.
  // Quay 9 is not sent again and has to stay.
  await receive(unit(10, crane), unit(11, pump, [9]), unit(20, pump, [9], true), unit(12, pump));
  expect(await fetchCandidateUnits([flow])).toEqual([
    { id: 11, type: pump, parents: [9] },
    { id: 12, type: pump, parents: [] },
    { id: 9, type: quay, parents: [] },
  ]);
});

test("a full device that held units before they were listed starts, and offers them", async () => {
  await DB_handle().delete();
  const before = declareDatabase(
    "Quelby",
    mainVersions.filter(({ version }) => version <= 35),
  );
  // Written straight to the table, past storeUnits, so no list of active units is made along with
  // them.
  await before.table("units").bulkPut([unit(12, pump), unit(4, pump, [], true), unit(3, pump)]);
  before.close();
  // Set up only after the rows are in, since from here on every put into an object store throws.
  const full = vi.spyOn(IDBObjectStore.prototype, "put").mockImplementation(() => {
    throw new DOMException("no room", "QuotaExceededError");
  });
  DB_open();
  const offered = async () => (await fetchCandidateUnits([flow])).map(({ id }) => id);
  // Unit 4 is marked as deleted, which leaves 3 and 12.
  expect(await offered()).toEqual([3, 12]);

  full.mockRestore();
  for (const name of ["error", "log"] as const) vi.spyOn(console, name).mockImplementation(() => {});
  // One row without an id must not keep the others of its batch from being stored, nor get into
  // the active list: 5 is added, 3 goes and 12 stays.
  const withoutId = { ...unit(0, pump), id: undefined } as any;
  await receive(unit(5, pump), withoutId, unit(3, pump, [], true));
  vi.restoreAllMocks();
  expect(await offered()).toEqual([5, 12]);
});
