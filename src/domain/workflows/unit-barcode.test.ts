/*
 * Runs the same codes through both ways of finding a unit, one over a list at hand and one that
 * loads units by type, and expects them to agree. A second test covers the scan itself with a fake
 * shell: a hit, an empty result and a browser without a shell.
 */
import { expect, test, vi } from "vitest";
import { Devi_scanBarcode } from "../../app-core/unit/scan-barcode.ts";
import { fakeShell } from "../../base/device/fake-shell.ts";
import { DS_getData } from "../../base/store/get-data.ts";
import type { Unit } from "../../storage/rows/unit.ts";
import { Unit_findByBarcode, Unit_lookupByBarcode } from "./unit-barcode.ts";

const lookup = [{ target: "data", keyName: "serial" }];
const types = [
  { id: 1, name: "Hall", parents: [] },
  { id: 2, name: "Pump", parents: [], options: { lookup } },
];
const readUnitType = async (id: number) => types.find((type) => type.id === id);

const unit = (id: number, type: number, serial: unknown) =>
  ({ id, type, data: { serial } }) as unknown as Unit;
/**
 * Unit 1 has the right serial but a type without a lookup, unit 2 holds a number where the scan
 * gives text, and the type of unit 5 is unknown. Units 3 and 4 both match "A1", and the first one
 * wins.
 */
const units = [unit(1, 1, "A1"), unit(2, 2, 123), unit(3, 2, "A1"), unit(4, 2, "A1"), unit(5, 9, "B2")];

test.each([
  ["A1", { type: "Success", unit: units[2] }],
  ["123", { type: "NotFound" }],
  ["B2", { type: "NotFound" }],
  [undefined, { type: "Cancelled" }],
])("the scan of %s", async (code, result) => {
  expect(await Unit_lookupByBarcode(units, { scan: async () => code, readUnitType })).toEqual(result);
  const loadByType = async ([type]: readonly number[]) => units.filter((one) => one.type === type);
  // A cancelled scan is tried here as an empty code, which must find nothing.
  const found = await Unit_findByBarcode(code ?? "", { readUnitTypes: async () => types, loadByType });
  expect(found).toBe("unit" in result ? result.unit : undefined);
});

test("a phone scans, a browser says that it can't", async () => {
  const vibrate = vi.fn();
  const { shell } = fakeShell("iOS", { scanBarcode: async () => ({ text: "A1" }) });
  expect(await Devi_scanBarcode({ shell, vibrate })).toBe("A1");
  expect(vibrate).toHaveBeenCalledExactlyOnceWith(100);

  // Empty text and null both count as no scan: the result is undefined and the phone does not
  // vibrate again.
  for (const nothing of [{ text: "" }, null]) {
    const left = fakeShell("iOS", { scanBarcode: async () => nothing }).shell;
    expect(await Devi_scanBarcode({ shell: left, vibrate })).toBeUndefined();
  }
  expect(vibrate).toHaveBeenCalledOnce();

  // Without a shell the promise rejects with no error value, and the user is told by a dialog.
  await expect(Devi_scanBarcode({ shell: undefined })).rejects.toBeUndefined();
  expect(DS_getData().dialog.props).toMatchObject({ open: true, title: "Not Suppoted" });
});
