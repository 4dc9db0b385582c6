/*
 * Pins down how `Plat_getMedia` turns source, size and kind into a call of the device's shell, and
 * how it reads the answer. The fake shell is passed in and records its calls. What comes back is a
 * file address or null, and a rejection is left for a camera that cannot be used.
 */
import { expect, test } from "vitest";
import { fakeShell } from "../../../base/device/fake-shell.ts";
import { type MediaKind, type MediaSource, Plat_getMedia, Plat_toFileUrl } from "./get-media.ts";

const noAlbum = { saveToPhotoAlbum: false };

// The last column holds the options that vary. Among these cases only a photo from the iOS camera
// is saved to the album, "gallery" becomes "savedPhotoAlbum", and a missing kind asks for a
// picture just as "photo" does.
test.each<["iOS" | "Android", MediaSource, MediaKind | undefined, object]>([
  ["Android", "camera", undefined, { mediaType: "picture", source: "camera", ...noAlbum }],
  ["iOS", "camera", "photo", { mediaType: "picture", source: "camera", saveToPhotoAlbum: true }],
  ["iOS", "gallery", "photo", { mediaType: "picture", source: "savedPhotoAlbum", ...noAlbum }],
  ["iOS", "gallery", "video", { mediaType: "video", source: "savedPhotoAlbum", ...noAlbum }],
  ["Android", "camera", "any", { mediaType: "all", source: "camera", ...noAlbum }],
])("on %s, from the %s, kind %s", async (platform, source, kind, expected) => {
  const { shell, calls } = fakeShell(platform);
  expect(await Plat_getMedia(source, 720, kind, { shell })).toBe("file:///picture.jpg");
  // The one size is given for both width and height, whatever the source or kind.
  const size = { targetWidth: 720, targetHeight: 720, correctOrientation: true };
  expect(calls).toEqual([["takePicture", { ...size, ...expected }]]);
});

test("films one clip", async () => {
  const { shell, calls } = fakeShell("Android");
  expect(await Plat_getMedia("camera", 720, "video", { shell })).toBe("file:///clip.mp4");
  // Filming goes through another shell method, which gets a limit of one clip and no size.
  expect(calls).toEqual([["captureVideo", { limit: 1 }]]);
});

test.each<[MediaKind, unknown]>([
  ["photo", ""],
  ["photo", null],
  ["video", []],
])("who takes no %s leaves the camera with nothing, whatever the shell calls it", async (kind, nothing) => {
  // Both methods give the same answer, so each kind meets it in the method that it uses.
  const give = async () => nothing as any;
  const { shell } = fakeShell("Android", { takePicture: give, captureVideo: give });
  expect(await Plat_getMedia("camera", 720, kind, { shell })).toBeNull();
});

test("fails only with a camera that cannot be used", async () => {
  const failing = (reason: unknown) =>
    fakeShell("Android", { takePicture: () => Promise.reject(reason) }).shell;
  // A rejection with this text means that the person picked nothing, so it becomes null. Any other
  // reason, such as "No camera" below, must come through unchanged.
  expect(await Plat_getMedia("camera", 720, "photo", { shell: failing("No Image Selected") })).toBeNull();
  await expect(Plat_getMedia("camera", 720, "photo", { shell: failing("No camera") })).rejects.toBe(
    "No camera",
  );
});

// A bare path gets the scheme, an address that has it is not given a second one, and null stays
// null.
test.each([
  ["/a.jpg", "file:///a.jpg"],
  ["file:///a.jpg", "file:///a.jpg"],
  [null, null],
])("the file address of %j is %j", (value, expected) => {
  expect(Plat_toFileUrl(value)).toBe(expected);
});
