/*
 * Checks the subject picker in a real browser: its label for a known, unknown or failed type name,
 * what a barcode scan chooses, and the warning for a type without units. The show helper renders
 * the picker with one crane and nothing selected, and returns the onSelect mock to look at.
 */
import { expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import type { Unit } from "../../storage/rows/unit.ts";
import { Base_commonDeps } from "../common-deps.ts";
import { renderCachedImage } from "../media/cached-image.tsx";
import type { UnitScanResult } from "../unit/unit-scan.ts";
import { AppCore__report__UnitSubjectPicker, type SummarySubjectPicker } from "./unit-subject-picker.tsx";

/**
 * Carries the fields these tests need, and the cast below covers the rest of Unit. Its id 4 is
 * what a successful scan must choose.
 */
const crane = { kind: "KnownUnit", id: 4, type: 1, name: "Crane 4", data: {}, parents: [], children: [] };
const units = [crane as unknown as Unit];
const deps = { ...Base_commonDeps(), reportError: vi.fn() };

/**
 * The given props come last and so replace the defaults.
 */
const show = (props: Partial<SummarySubjectPicker>) => {
  const onSelect = vi.fn();
  const shown = render(
    <AppCore__report__UnitSubjectPicker
      deps={deps}
      selectedUnitId={null}
      unitTypeId={1}
      onSelect={onSelect}
      fetchUnitTypeName={async () => "Crane"}
      units={units}
      ancestors={[]}
      renderCachedImage={renderCachedImage}
      {...props}
    />,
  );
  // Hands over the mock once the picker has been rendered.
  return shown.then(() => onSelect);
};

// A name that is missing and a lookup that fails lead to the same neutral label, so the picker
// stays usable in both cases.
test.each<[SummarySubjectPicker["fetchUnitTypeName"], string]>([
  [async () => "Crane", "Crane - Select one to start"],
  [async () => undefined, "Select a report subject to start"],
  [() => Promise.reject(new Error("Not stored")), "Select a report subject to start"],
])("the label names the type of unit when it is known", async (fetchUnitTypeName, label) => {
  await show({ fetchUnitTypeName });
  await expect.element(page.getByText(label)).toBeVisible();
});

// Unit 4 is selected beforehand, so the null of the last two rows means that a scan without a
// result clears an earlier choice.
test.each<[UnitScanResult, number | null]>([
  [{ type: "Success", unit: units[0]! }, 4],
  [{ type: "NotFound" }, null],
  [{ type: "Cancelled" }, null],
])("a scan that ends with $type chooses %o", async (result, chosen) => {
  const onSelect = await show({ selectedUnitId: 4, barcodeScanForUnits: async () => result });
  await page.getByRole("button", { name: "or search by Barcode" }).click();
  // Polled, because the scan answers through a promise after the click.
  await expect.poll(() => onSelect.mock.calls).toEqual([[chosen]]);
});

test("a type without units warns until the warning is taken away", async () => {
  await show({ units: [] });
  const warning = page.getByText("You can’t start this flow");
  await expect.element(warning).toBeVisible();
  await page.getByRole("button", { name: "Clear" }).click();
  await expect.element(warning).not.toBeInTheDocument();
});
