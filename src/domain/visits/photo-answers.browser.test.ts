/*
 * Checks that Form_storePhoto removes the camera's file only after the photo is stored, and that
 * Form_readPhoto finds the photo by its number. A fake Android shell supplies the file.
 */
import { afterEach, beforeAll, expect, test, vi } from "vitest";
import { fakeShell } from "../../base/device/fake-shell.ts";
import { readAsDataUrl } from "../../base/device/files.ts";
import { photos } from "../../storage/main-db/main-db.ts";
import { Form_readPhoto, Form_storePhoto } from "./photo-answers.ts";
import { openDeviceWithShop } from "./test-visit.ts";

beforeAll(openDeviceWithShop);
afterEach(() => {
  globalThis.deviceShell = undefined;
  vi.restoreAllMocks();
});

test("the camera's file goes once the photo is kept, and stays when it cannot be kept", async () => {
  const file = new File(["photo"], "photo.jpg", { type: "image/jpeg" });
  const remove = vi.fn(async () => {});
  const resolveFile = async () => ({ file: async () => file, remove });
  globalThis.deviceShell = fakeShell("Android", { resolveFile }).shell;
  const store = () => Form_storePhoto("visit", "file:///tmp/photo.jpg");

  // Only the first write fails, so the file must still be there for another try.
  vi.spyOn(photos(), "put").mockRejectedValueOnce(new Error("The disk is full"));
  await expect(store()).rejects.toThrow("The disk is full");
  expect(remove).not.toHaveBeenCalled();
  vi.restoreAllMocks();

  const { fileId, dataUrl } = await store();
  expect(remove).toHaveBeenCalledTimes(1);
  expect(dataUrl).toBe(await readAsDataUrl(file));
  expect((await Form_readPhoto(fileId)).photo).toMatchObject({ dataURI: dataUrl, reportClientId: "visit" });
  // A number without a row gives an undefined photo, which toEqual treats like a missing property.
  expect(await Form_readPhoto(999)).toEqual({ fileId: 999 });
});
