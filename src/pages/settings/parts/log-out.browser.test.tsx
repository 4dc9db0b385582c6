import { beforeEach, expect, test } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { UI_closeDialog, UI_DialogHost } from "../../../app-core/ui/dialog.tsx";
import { Plat_initSounds } from "../../../base/device/sounds.ts";
import { Shared_registerElements } from "../../../shared/register.ts";
import type { UploadRecord } from "../../../storage/rows/upload.ts";
import { Sett_Logout } from "./log-out.tsx";

Plat_initSounds();
// The phone's dialog is built from custom elements, which have to be defined before they can draw
// themselves.
Shared_registerElements();
// Dialogs are opened through shared functions and not held by the button, so one left open by a
// test would still be there in the next.
beforeEach(() => UI_closeDialog());

/**
 * What the device holds that could be lost; a field left out means there is none of it.
 */
type Work = { visit?: boolean; upload?: UploadRecord["status"]; unsynced?: boolean };

async function logOut(isMobile: boolean, { visit = false, upload, unsynced = false }: Work) {
  const left: string[] = [];
  const leave = (way: string) => async () => {
    left.push(way);
    UI_closeDialog(); // as the data cleanse does
  };
  const deps = {
    isMobile: () => isMobile,
    // Only the status matters to the button, hence the cast.
    getUploads: async () => (upload ? [{ status: upload } as UploadRecord] : []),
    hasCurrentActivity: () => visit,
    hasUnsyncedData: async () => unsynced,
    logout: leave("plain"),
    safeLogout: leave("safe"),
  };
  await render(
    <>
      <Sett_Logout deps={deps} />
      <UI_DialogHost />
    </>,
  );
  await page.getByRole("button", { name: "Log Out" }).click();
  return left;
}

const dialog = page.getByRole("dialog");

// Each row gives the work on the device and the buttons to press, in the order in which their
// dialogs must appear. A visit with unsynced data takes two answers, a finished upload none.
test.each<[string, Work, string[]]>([
  ["nothing", {}, []],
  ["a finished upload", { upload: "Uploaded" }, []],
  ["a visit", { visit: true, unsynced: true }, ["Lose current report", "Lose unsynced data"]],
  [
    "an upload",
    { upload: "UploadPendingSendFileMeta", unsynced: true },
    ["Lose current uploads", "Lose unsynced data"],
  ],
  ["an upload that cannot be sent", { upload: "UploadInvalid" }, ["Lose current uploads"]],
  ["anything else", { unsynced: true }, ["Lose unsynced data"]],
])("a browser with %s to lose asks about it", async (_, work, answers) => {
  const left = await logOut(false, work);
  for (const answer of answers) {
    // Nobody may be logged out while a question is still open.
    expect(left).toEqual([]);
    await dialog.getByRole("button", { name: answer }).click();
  }
  // Polled, because the logout comes after checks that are awaited.
  await expect.poll(() => left).toEqual(["plain"]);
});

test("whoever says no stays", async () => {
  const left = await logOut(false, { unsynced: true });
  await expect.element(dialog).toHaveTextContent("Warning");
  await dialog.getByRole("button", { name: "No" }).click();
  await expect.element(dialog).not.toBeInTheDocument();
  expect(left).toEqual([]);
});

test.each<[string, Work]>([
  ["a visit", { visit: true }],
  ["an upload", { upload: "UploadPendingSendFileMeta" }],
  ["anything else", { unsynced: true }],
])("a phone with %s tells that it is kept", async (_, work) => {
  const left = await logOut(true, work);
  await expect.element(dialog.getByRole("heading", { name: "Syncing in progress" })).toBeVisible();
  await dialog.getByRole("button", { name: "Go back" }).click();
  await expect.element(dialog).not.toBeInTheDocument();
  expect(left).toEqual([]);
  // The exact match also minds capitals, which tells this button from the dialog's "Log out".
  await page.getByRole("button", { name: "Log Out", exact: true }).click();
  await dialog.getByRole("button", { name: "Log out" }).click();
  expect(left).toEqual(["safe"]);
});

// Even with nothing to keep, a phone goes the safe way.
test("a phone with nothing to keep asks nothing", async () => {
  const left = await logOut(true, {});
  await expect.poll(() => left).toEqual(["safe"]);
});
