/*
 * Runs the whole search page in a browser against real databases, with one unit and one procedure
 * on the device. Typing, clicking and scanning go through the visible controls, and the outcome is
 * read from the rows, the address and the store. Loading and searching go on after a render, hence
 * the polling.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { openDatabases } from "../../../test/signed-in-device.ts";
import { fakeShell } from "../../base/device/fake-shell.ts";
import { DS_setData } from "../../base/store/data-store.ts";
import { DS_getData } from "../../base/store/get-data.ts";
import { hashHistory } from "../../router/history.ts";
import { Shared_registerElements } from "../../shared/register.ts";
import { IDB_unitTypesWrite } from "../../storage/legacy-db/repositories.ts";
import { DB_lookup } from "../../storage/main-db/lookup.ts";
import { procedures, units } from "../../storage/main-db/main-db.ts";
import { Srch_Page } from "./search-page.tsx";

Shared_registerElements();

beforeEach(async () => {
  // Starting from the same address each time shows that a later address comes from the click or
  // the scan.
  hashHistory.replace("/search");
  await openDatabases();
  // The type says that a unit's barcode is in `tag`, where unit 7 has SM-7.
  await IDB_unitTypesWrite([
    {
      id: 1,
      name: "Pump",
      options: { lookup: [{ type: "barcode", target: "data", keyName: "tag" }] },
    } as any,
  ]);
  await units().put({ id: 7, type: 1, name: "Bilge pump", data: { tag: "SM-7" }, isDeleted: false } as any);
  await procedures().put({ id: 3, name: "Pump check", isAssigned: true, isDeleted: false });
  // The page lists units by this set, so unit 7 would be absent without it.
  DS_setData("UpdateActiveUnits", () => ({ activeUnitIds: new Set([7]) }));
});

afterEach(() => {
  // The shell is global and would otherwise give its scanner to the next test.
  globalThis.deviceShell = undefined;
});

test("each letter narrows the list, and a row opens its page", async () => {
  const { container } = await render(<Srch_Page />);
  const names = () =>
    [...container.querySelectorAll(".Srch_SearchResult_name")].map((row) => row.textContent);
  // Procedures are fetched first, but the index sorts by name, so the unit leads.
  await expect.poll(names).toEqual(["Bilge pump", "Pump check"]);
  const box = page.getByRole("textbox", { name: "Search" });
  await box.fill("check");
  await expect.poll(names).toEqual(["Pump check"]);
  await box.fill("xyz");
  await expect.element(page.getByText("Nothing found")).toBeVisible();
  // No name contains this text, so the row can come only from the slower search for resembling
  // names.
  await box.fill("bilge pmp");
  await page.getByRole("button", { name: "Bilge pump" }).click();
  expect(hashHistory.current()).toBe("/unit/content/7");
  expect(await DB_lookup("homePage").get()).toBe("search");
});

test.each([
  ["a unit's code", "SM-7", "/unit/content/7"],
  ["the address of a page", "quelby-path:  /todo ", "/todo"],
])("a scan of %s opens it", async (_, text, address) => {
  globalThis.deviceShell = fakeShell("Android", { scanBarcode: async () => ({ text }) }).shell;
  await render(<Srch_Page />);
  await page.getByRole("button", { name: "Scan a barcode" }).click();
  await expect.poll(() => hashHistory.current()).toBe(address);
});

test("a scan that fails and one of an unknown code say so, and the list stays", async () => {
  // The first scan rejects and each later one gives SM-8, which no unit has.
  const scanBarcode = vi
    .fn()
    .mockRejectedValueOnce(new Error("No camera"))
    .mockResolvedValue({ text: "SM-8" });
  globalThis.deviceShell = fakeShell("Android", { scanBarcode }).shell;
  await render(<Srch_Page />);
  const scan = page.getByRole("button", { name: "Scan a barcode" });
  await scan.click();
  await expect.poll(() => DS_getData().snackbarMessages).toEqual([expect.stringContaining("camera")]);
  await scan.click();
  await expect.element(page.getByText("No matches")).toBeVisible();
  // The second call shows that the button came back after the failure.
  expect(scanBarcode).toHaveBeenCalledTimes(2);
  await page.getByRole("button", { name: "Okay" }).click();
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
  // Closing the dialog clears only its flag, so the rows are still in the state.
  await expect.element(page.getByRole("button", { name: "Bilge pump" })).toBeVisible();
});
