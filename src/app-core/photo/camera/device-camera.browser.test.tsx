/*
 * Checks how `Plat_DeviceCamera` opens the camera or gallery and which callback each outcome leads
 * to. `setUp` takes the answer that `getMedia` gives: an address, null for leaving without a
 * photo, or a rejection. All the callbacks are mocks, so a test can also show which of them stayed
 * silent.
 */
import { expect, onTestFinished, test, vi } from "vitest";
import { render } from "vitest-browser-react";
import { Plat_DeviceCamera } from "./device-camera.tsx";

function setUp(getMedia: () => Promise<string | null>) {
  const props = {
    ...{ addImage: vi.fn(), cameraFailed: vi.fn(), onGiveUp: vi.fn() },
    ...{ getMedia: vi.fn(getMedia), reportError: vi.fn() },
  };
  // The mocks are returned twice: singly for the assertions, and together as `props` with a target
  // size for rendering.
  return { ...props, props: { ...props, targetSize: 900 } };
}

test("without the gallery the camera opens at once, and only once", async () => {
  const { props, addImage, getMedia } = setUp(async () => "file:///a.jpg");
  const screen = await render(<Plat_DeviceCamera {...props} />);
  // Same props again: the camera opens on mounting, and a second render must not open it once
  // more.
  await screen.rerender(<Plat_DeviceCamera {...props} />);
  await expect.poll(() => addImage).toHaveBeenCalledWith("file:///a.jpg");
  expect(getMedia.mock.calls).toEqual([["camera", 900, "photo"]]);
  // Without the gallery there is nothing to choose, so the component draws nothing.
  expect(screen.container.textContent).toBe("");
});

test("with the gallery the person chooses; a failure is told", async () => {
  const { props, getMedia, cameraFailed, reportError } = setUp(() => Promise.reject("cancelled"));
  const screen = await render(<Plat_DeviceCamera {...props} allowGallery />);
  expect(getMedia).not.toHaveBeenCalled();
  await screen.getByRole("button", { name: "Take photo" }).click();
  await screen.getByRole("button", { name: "Select from gallery" }).click();
  expect(getMedia.mock.calls).toEqual([
    ["camera", 900, "photo"],
    ["gallery", 900, "photo"],
  ]);
  await expect.poll(() => cameraFailed).toHaveBeenCalledTimes(2);
  // The reason is passed on as it came, here a plain string and not an Error.
  expect(reportError).toHaveBeenCalledWith("cancelled", { tags: { context: expect.any(String) } });
});

test("who leaves the camera without a photo has not been failed by it", async () => {
  const { props, addImage, cameraFailed, onGiveUp, reportError } = setUp(async () => null);
  await render(<Plat_DeviceCamera {...props} />);
  await expect.poll(() => onGiveUp).toHaveBeenCalledOnce();
  // Leaving is an answer of its own: it must neither add a picture nor count or be reported as a
  // failure.
  for (const other of [addImage, cameraFailed, reportError]) expect(other).not.toHaveBeenCalled();
});

test("a double tap opens the camera once; whoever has left it can open it again", async () => {
  // Stops the clock but leaves timers real, so polling still works. As no time passes by `Date`,
  // the later tap can succeed only because the first request has ended.
  vi.useFakeTimers({ toFake: ["Date"] });
  onTestFinished(() => void vi.useRealTimers());
  // Gets replaced by the resolver of the pending request, so the test decides when the person
  // leaves the camera.
  let leave = (_: null) => {};
  const { props, getMedia, onGiveUp } = setUp(() => new Promise((resolve) => (leave = resolve)));
  const screen = await render(<Plat_DeviceCamera {...props} allowGallery />);
  const button = screen.getByRole("button", { name: "Take photo" });
  await button.dblClick();
  expect(getMedia).toHaveBeenCalledOnce();
  leave(null);
  await expect.poll(() => onGiveUp).toHaveBeenCalledOnce();
  await button.click();
  expect(getMedia).toHaveBeenCalledTimes(2);
});
