/*
 * Checks both ways that `Plat_Camera` can go: with a fake device shell it must ask for the right
 * picture size, and without one it must photograph the browser's live picture. The browser tests
 * use the camera that the test browser offers, and open the database first because the chosen
 * camera is looked up there.
 */
import { afterEach, expect, onTestFinished, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { fakeShell } from "../../../base/device/fake-shell.ts";
import { DB_open } from "../../../storage/main-db/main-db.ts";
import { Plat_Camera } from "./camera.tsx";

// Takes the fake `deviceShell` away again, so that the browser tests run without one.
afterEach(() => vi.unstubAllGlobals());

test.each([
  ["low", 720],
  ["medium", 900],
  ["high", 1080],
  [undefined, 1080],
])("on a device, the resolution %s asks for %i pixels", async (cameraResolution, size) => {
  const { shell, calls } = fakeShell("Android");
  vi.stubGlobal("deviceShell", shell);
  const addImage = vi.fn();
  await render(<Plat_Camera {...{ addImage, cameraFailed: vi.fn(), cameraResolution }} />);
  await expect.poll(() => addImage).toHaveBeenCalledWith("file:///picture.jpg");
  expect(calls).toMatchObject([["takePicture", { targetWidth: size, targetHeight: size }]]);
});

test("in a browser, takes a picture of what the camera shows", async () => {
  DB_open();
  const addImage = vi.fn();
  await render(<Plat_Camera {...{ addImage, cameraFailed: vi.fn() }} allowGallery />);
  const shutter = page.getByRole("button", { name: "Take photo" });
  // Disabled until the video plays, since there is nothing to photograph before.
  expect(shutter.element()).toHaveProperty("disabled", true);
  await expect.element(shutter).toBeEnabled();
  await shutter.click();
  await expect.poll(() => addImage).toHaveBeenCalledWith(expect.stringMatching(/^data:image\/jpeg;base64,./));
  // Just the shutter: `allowGallery` has no effect in a browser, and a single camera needs no
  // switch button.
  expect(page.getByRole("button").elements()).toHaveLength(1);
});

test("in a browser, a double tap takes one photo; once that is kept, the next can be taken", async () => {
  DB_open();
  // Each photo makes one `toBlob` call, so the spy counts photos taken, even those that never
  // reach `addImage`. The real method still runs.
  const draw = vi.spyOn(HTMLCanvasElement.prototype, "toBlob");
  onTestFinished(() => draw.mockRestore());
  let keep = () => {};
  // Stays pending until `keep` is called, which leaves the component in the middle of taking a
  // photo. The tap before `keep` must therefore add no `toBlob` call.
  const addImage = vi.fn(() => new Promise<void>((resolve) => (keep = resolve)));
  await render(<Plat_Camera {...{ addImage, cameraFailed: vi.fn() }} />);
  const shutter = page.getByRole("button", { name: "Take photo" });
  await shutter.dblClick();
  await expect.poll(() => addImage).toHaveBeenCalled();
  await shutter.click();
  expect(draw).toHaveBeenCalledOnce();
  keep();
  await shutter.click();
  expect(draw).toHaveBeenCalledTimes(2);
});
