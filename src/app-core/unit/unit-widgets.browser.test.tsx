/*
 * Draws the unit dropdown and the barcode button in a real browser. The first test reads the order
 * and pictures of the opened list, with and without a tree; the second takes one button through a
 * scan that succeeds, one that fails and a drawing without units.
 */
import { expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { settled } from "../../../test/settled.ts";
import { Base_commonDeps } from "../common-deps.ts";
import { AppCore__unit__BarcodeButton } from "./barcode-button.tsx";
import { AppCore__unit__UnitDropdown } from "./unit-dropdown.tsx";
import { type KnownUnit, Unit_toUnknown } from "./unit-ref.ts";

/**
 * The cast is needed because fields such as `type` are left out, and `data` may be undefined.
 */
const unit = (id: number, name: string, image?: string) =>
  ({
    kind: "KnownUnit",
    id,
    name,
    data: image ? { image } : undefined,
    parents: [],
    children: [],
  }) as unknown as KnownUnit;

test("the list goes by character code, the tree whatever the case; each unit has its picture", async () => {
  const units = [unit(1, "alpha", "alpha.png"), unit(2, "Zeta"), Unit_toUnknown(3)];
  // Draws a new dropdown, opens it and gives each row as its text and the address of its picture.
  const shown = async (ancestors?: KnownUnit[]) => {
    const { container } = await render(
      <AppCore__unit__UnitDropdown
        deps={Base_commonDeps()}
        renderCachedImage={(src) => <img src={src ?? ""} alt="" />}
        selectedUnitId={null}
        onSelect={() => {}}
        {...{ units, ancestors }}
      />,
    );
    container.querySelector<HTMLElement>("quelby-select-box")!.click();
    await settled();
    const rows = [...container.querySelectorAll(".AppCore__ui__SearchableDropdown__option")];
    return rows.map((row) => `${row.textContent} ${row.querySelector("img")!.getAttribute("src")}`);
  };
  const missing = "shared/images/missing-unit.svg";
  // By character code "U" (85) comes before "Z" (90), and "a" (97) after both.
  expect(await shown()).toEqual([`Unrecognised unit ${missing}`, `Zeta ${missing}`, "alpha alpha.png"]);
  expect(await shown([])).toHaveLength(3);
  // One category is enough to switch to the order of the tree. None of the units is below "Empty",
  // so all three stand at the top.
  expect(await shown([unit(4, "Empty")])).toEqual([
    "alpha alpha.png",
    `Unrecognised unit ${missing}`,
    `Zeta ${missing}`,
  ]);
});

test("one scan at a time; its result is handed on, and a failure is told once", async () => {
  // Each scan stays open until the test settles it by its index here.
  const scans: { resolve: (result: string) => void; reject: (error: Error) => void }[] = [];
  const scan = vi.fn(
    (_: readonly KnownUnit[]) => new Promise<string>((resolve, reject) => scans.push({ resolve, reject })),
  );
  const onSelect = vi.fn();
  const reportError = vi.fn();
  const units = [unit(1, "Pump")];
  const deps = { ...Base_commonDeps(), reportError };
  // A locator searches again at each use, so it also finds the button that is drawn anew after a
  // scan.
  const button = page.getByRole("button");
  const { rerender } = await render(
    <AppCore__unit__BarcodeButton {...{ deps, units, onSelect }} barcodeScanForUnits={scan}>
      Barcode
    </AppCore__unit__BarcodeButton>,
  );
  await button.click();
  // The pulse has taken the button's place, so no second scan can be started.
  await expect.element(button).not.toBeInTheDocument();
  expect(scan.mock.calls).toEqual([[units]]);
  scans[0]!.resolve("NotFound");
  await button.click();
  const failure = new Error("No scanner");
  scans[1]!.reject(failure);
  await expect.element(button).toBeVisible();
  // The failed scan adds no call: `onSelect` has heard only of the first.
  expect(onSelect.mock.calls).toEqual([["NotFound"]]);
  expect(reportError.mock.calls).toEqual([[failure]]);

  await rerender(
    <AppCore__unit__BarcodeButton {...{ deps, onSelect }} units={[]} barcodeScanForUnits={scan} />,
  );
  await expect.element(button).toBeDisabled();
});
