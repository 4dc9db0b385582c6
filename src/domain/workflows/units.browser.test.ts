/*
 * Checks the reading of units and of type names against a real browser database. Four units of two
 * types, one of them deleted, and a single translated word are set up once, and the one test only
 * reads them.
 */
import { beforeAll, expect, test, vi } from "vitest";
import { openDatabases } from "../../../test/signed-in-device.ts";
import { QuietClientLogger } from "../../base/log/logger.ts";
import { DS_setData } from "../../base/store/data-store.ts";
import { Util_range } from "../../base/util/collections.ts";
import { IDB_unitTypesWrite } from "../../storage/legacy-db/repositories.ts";
import { units } from "../../storage/main-db/main-db.ts";
import type { Unit } from "../../storage/rows/unit.ts";
import { fetchUnit, fetchUnitsByIds, fetchUnitsByType, fetchUnitTypeName } from "./units.ts";

const unit = (id: number, type: number, isDeleted = false) =>
  ({ kind: "KnownUnit", id, type, name: "Pump", data: {}, parents: [], children: [], isDeleted }) as Unit;

beforeAll(async () => {
  await openDatabases();
  DS_setData("LanguageInitialized", () => ({ slugs: { Pump: "Bilge pump" } }));
  await units().bulkPut([unit(1, 10), unit(2, 20), unit(3, 10, true), unit(4, 10)]);
  await IDB_unitTypesWrite([{ id: 10, name: "Pump", parents: [] }]);
});

const ids = (found: Unit[]) => found.map(({ id }) => id);

test("units come in the order asked for, in the customer's words", async () => {
  // Id 9 is not stored and is left out; the deleted unit 3 is kept, and 4 comes twice because it
  // was asked for twice.
  expect(ids(await fetchUnitsByIds([4, 9, 3, 4]))).toEqual([4, 3, 4]);
  // Thousands of ids without a unit must change neither the order nor the repetition.
  expect(ids(await fetchUnitsByIds([4, ...Util_range(5, 6000), 1, 4]))).toEqual([4, 1, 4]);
  // The order of the types decides: unit 2 of type 20 comes first, and the deleted 3 is missing.
  expect(ids(await fetchUnitsByType([20, 10]))).toEqual([2, 1, 4]);
  expect(await fetchUnitTypeName(10)).toBe("Bilge pump");
  expect(await fetchUnitTypeName(11)).toBeUndefined();

  const logger = new QuietClientLogger();
  const warn = vi.spyOn(logger, "warn");
  expect(await fetchUnit(logger, 1)).toMatchObject({ id: 1, name: "Bilge pump" });
  expect(await fetchUnit(logger, 9)).toBeNull();
  // The lookup of unit 1 must not warn.
  expect(warn).toHaveBeenCalledExactlyOnceWith("failed to find unit", { unitId: 9 });
});
