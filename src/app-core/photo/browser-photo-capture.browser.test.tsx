/*
 * Runs the capture component in a real browser with cameras made from canvases, and checks which
 * cameras it asks for, which streams it stops and what photos come out. `setUp` renders it with
 * fake media devices and a fake lookup for the chosen camera. The tests then read "live" or "dark"
 * and the number of cameras from the output element, and act through the buttons beside it.
 */
import { expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { Base_commonDeps } from "../common-deps.ts";
import { AppCore__photo__BrowserPhotoCapture } from "./browser-photo-capture.tsx";

/** A camera whose picture has the given size. */
function picture(width: number, height: number): MediaStream {
  const canvas = document.createElement("canvas");
  Object.assign(canvas, { width, height });
  const context = canvas.getContext("2d")!;
  // Repaints in every animation frame, because a captured canvas stream gets a new frame only when
  // the canvas is painted. Painted just once, it might leave the video with nothing to play.
  const draw = () => {
    context.fillRect(0, 0, width, height);
    requestAnimationFrame(draw);
  };
  draw();
  return canvas.captureStream();
}

type Device = {
  cameras?: string[];
  /**
   * What the browser lists until a first stream has been granted; `[""]` is one camera whose id is
   * still withheld.
   */
  beforePermission?: string[];
  stored?: number;
  /** Cameras that do not open, and what the browser says of them. */
  failing?: string[];
  failure?: string;
};

async function setUp({
  cameras = ["front", "back"],
  beforePermission = cameras,
  stored,
  failing = [],
  failure,
}: Device = {}) {
  const streams: MediaStream[] = [];
  // The list depends on whether a stream has been granted yet, as in browsers that hide ids before
  // permission. The microphone is in both lists, so the number of cameras shown is right only if
  // other kinds of device are filtered out.
  const enumerateDevices = async () =>
    ["microphone", ...(streams.length > 0 ? cameras : beforePermission)].map((deviceId) => ({
      deviceId,
      kind: deviceId === "microphone" ? "audioinput" : "videoinput",
    })) as MediaDeviceInfo[];
  const getUserMedia = vi.fn(async (wanted?: MediaStreamConstraints) => {
    // Searches the whole request as JSON for the camera's name, so a name in `failing` must not
    // occur elsewhere in it, as "width" would. A request without a `deviceId` matches neither
    // "front" nor "back".
    if (failing.some((camera) => JSON.stringify(wanted).includes(camera)))
      throw new DOMException("", failure);
    // Reached only when the request succeeds, so `streams` holds the granted ones in order, and
    // `streams[0]` is the first camera that opened.
    streams.push(picture(1920, 1080));
    return streams.at(-1)!;
  });
  const onFailure = vi.fn();
  const reportError = vi.fn();
  const lookup = { get: vi.fn(async () => stored), set: vi.fn(async () => {}) };
  // Keeps undefined results too, so that a photo that was refused can be told from one that has
  // not been answered yet.
  const photos: (Blob | undefined)[] = [];
  const screen = await render(
    <AppCore__photo__BrowserPhotoCapture
      deps={{ ...Base_commonDeps(), reportError }}
      onFailure={onFailure}
      browserCameraDeviceIndexLookup={lookup}
      mediaDevices={{ enumerateDevices, getUserMedia }}
    >
      {(camera) => (
        <>
          <div style={{ height: 200 }}>{camera.videoElement}</div>
          <output>{`${camera.devices.length} ${camera.recording ? "live" : "dark"}`}</output>
          <button type="button" onClick={camera.toggleCamera}>
            Switch
          </button>
          {[720, 4000].map((size) => (
            <button
              type="button"
              key={size}
              onClick={async () => photos.push(await camera.takePhoto(size))}
            >{`Photo ${size}`}</button>
          ))}
        </>
      )}
    </AppCore__photo__BrowserPhotoCapture>,
  );
  const asked = () => getUserMedia.mock.calls.map(([wanted]) => wanted);
  return { screen, streams, getUserMedia, asked, onFailure, reportError, lookup, photos };
}

/**
 * The request expected for a camera of that id. Without an id there is no `deviceId` at all, which
 * leaves the choice to the browser.
 */
const from = (camera?: string) => ({
  audio: false,
  video: { ...(camera && { deviceId: { exact: camera } }), width: { ideal: 1920 }, height: { ideal: 1080 } },
});
/**
 * An output element has the role "status" by default.
 */
const state = page.getByRole("status");
const tap = (name: string) => page.getByRole("button", { name }).click();
const isStopped = (stream: MediaStream) =>
  stream.getTracks().every(({ readyState }) => readyState === "ended");

test("photos are as large as asked for at most, and never enlarged", async () => {
  const { photos } = await setUp();
  await expect.element(state).toHaveTextContent("2 live");
  await tap("Photo 720");
  await tap("Photo 4000");
  await expect.poll(() => photos.length).toBe(2);
  // The picture is 1920 by 1080. For 720 the scale is the smallest of 1, 720/1920 and 720/1080,
  // which is 0.375 and gives 720 by 405. For 4000 both ratios are above 1, so the scale stays 1.
  const sizes = await Promise.all(photos.map((photo) => createImageBitmap(photo!)));
  expect(sizes.map(({ width, height }) => [width, height])).toEqual([
    [720, 405],
    [1920, 1080],
  ]);
  expect(photos[0]!.type).toBe("image/jpeg");
});

test("people switch round the cameras, and the choice is kept", async () => {
  const { screen, asked, lookup, streams } = await setUp({ stored: 1 });
  await expect.element(state).toHaveTextContent("live");
  await tap("Switch");
  await expect.element(state).toHaveTextContent("live");
  await tap("Switch");
  await expect.poll(asked).toEqual([from("back"), from("front"), from("back")]);
  // Index 1 is "back". The first switch goes to (1 + 1) % 2 = 0, the second back to 1. Opening the
  // remembered camera stores nothing; only the two switches do.
  expect(lookup.set.mock.calls).toEqual([[0], [1]]);
  // Each start stops the stream before it, so just the latest still runs, until unmounting stops
  // that as well.
  expect(streams.map(isStopped)).toEqual([true, true, false]);
  await screen.unmount();
  expect(isStopped(streams[2]!)).toBe(true);
});

test("the chosen camera opens, too, where browsers name the cameras only once people have allowed one", async () => {
  // At first index 1 is not in the list, so index 0 is opened without an id. Once that is granted
  // the cameras are listed again, the stored index 1 now has an id, and the change of index starts
  // "back" and stops the first stream.
  const { asked, streams } = await setUp({ beforePermission: [""], stored: 1 });
  await expect.element(state).toHaveTextContent("2 live");
  expect(asked()).toEqual([from(), from("back")]);
  expect(streams.map(isStopped)).toEqual([true, false]);
});

test("a picture that begins to play when another camera is already opening promises no photo", async () => {
  const { getUserMedia, photos } = await setUp();
  await expect.element(state).toHaveTextContent("live");
  // This request is never answered, which holds the component between two cameras: the old stream
  // is stopped and dropped, and no new one is there.
  getUserMedia.mockReturnValue(new Promise(() => {}));
  await tap("Switch");
  await expect.element(state).toHaveTextContent("dark");
  // Plays the part of a late event from the earlier camera. Without a stream it must not set
  // `recording`, or the page would offer a photo that `takePhoto` cannot give.
  document.querySelector("video")!.dispatchEvent(new Event("playing"));
  await tap("Photo 720");
  await expect.poll(() => photos).toEqual([undefined]);
  await expect.element(state).toHaveTextContent("dark");
});

test("a remembered camera that is gone gives way to the first one", async () => {
  const { asked, onFailure } = await setUp({ cameras: ["front"], stored: 2 });
  await expect.element(state).toHaveTextContent("1 live");
  expect(asked()).toEqual([from("front")]);
  expect(onFailure).not.toHaveBeenCalled();
});

// The columns are the case, the error's name, the cameras that fail, those asked for in order, and
// the number of calls to `onFailure`. Index 1 is stored, so "back" comes first and the next one
// wraps round to "front". If both fail, the second failure brings the count to 2, which is no
// longer below the two devices, and the search ends.
test.each([
  ["another program uses it: the next one opens", "NotReadableError", ["back"], ["back", "front"], 0],
  ["it was unplugged: the next one opens", "OverconstrainedError", ["back"], ["back", "front"], 0],
  ["programs use all: each is tried once", "NotReadableError", ["back", "front"], ["back", "front"], 1],
  ["people refuse: they are not asked again", "NotAllowedError", ["back", "front"], ["back"], 1],
])("the chosen camera cannot be had, for %s", async (_case, failure, failing, tried, failures) => {
  const { asked, onFailure, lookup } = await setUp({ stored: 1, failing, failure });
  await expect.element(state).toHaveTextContent(failures ? "2 dark" : "2 live");
  await expect.poll(() => onFailure.mock.calls.length).toBe(failures);
  expect(asked()).toEqual(tried.map(from));
  expect(lookup.set).not.toHaveBeenCalled(); // next time it is tried again
});

test("without a camera there is no photo, and the failure is told once", async () => {
  const { onFailure, reportError, photos } = await setUp({ cameras: [] });
  // Even with an empty list the index goes from null to 0, which starts the camera; finding none
  // there, it fails once and tries no other.
  await expect.poll(() => onFailure.mock.calls.length).toBe(1);
  expect(reportError).toHaveBeenCalledTimes(1);
  await tap("Photo 720");
  await expect.poll(() => photos).toEqual([undefined]);
});

test("a camera that is granted after the screen has gone is switched off", async () => {
  const { screen, getUserMedia, asked } = await setUp();
  await expect.element(state).toHaveTextContent("live");
  let grant = (_: MediaStream) => {};
  getUserMedia.mockReturnValue(
    new Promise((resolve) => {
      grant = resolve;
    }),
  );
  await tap("Switch");
  // Waits until the second request is out, so that unmounting falls between the request and its
  // grant. The component does not hold this stream yet when it unmounts, so it has to stop it on
  // arrival.
  await expect.poll(() => asked().length).toBe(2);
  await screen.unmount();
  const stream = picture(10, 10);
  grant(stream);
  await expect.poll(() => isStopped(stream)).toBe(true);
});
