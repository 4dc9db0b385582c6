/*
 * Runs the cached pictures against the real device database, with a fetch that the tests answer by
 * hand, so that they decide which download ends first. The src of each image tells which source
 * won: the general picture, a file of the app, the device's copy or a blob. Spies on
 * revokeObjectURL and console.error show what was released and reported.
 */
import { afterEach, beforeAll, beforeEach, expect, test, vi } from "vitest";
import { render } from "vitest-browser-react";
import { patiently } from "../../../test/patiently.ts";
import { fakeShell } from "../../base/device/fake-shell.ts";
import { cachedImages, deviceDBInitialise } from "../../storage/device-db/device-db.ts";
import { AppCore_CachedImage } from "./cached-image.tsx";

const generic = "res/category_icons/generic.png";
const address = "https://pictures.test/pump.png";
const picture = new Blob(["a picture"], { type: "image/png" });
const released = vi.spyOn(URL, "revokeObjectURL");
const reported = vi.spyOn(console, "error");

/** Answers each download when the test says so. */
let answer: (url: string, response: Response) => void;
const request = vi.spyOn(globalThis, "fetch");

beforeAll(() => deviceDBInitialise());

beforeEach(async () => {
  await cachedImages().clear();
  const waiting = new Map<string, (response: Response) => void>();
  answer = (url, response) => waiting.get(url)!(response);
  // Each download hangs until answer() resolves it by its address. Answering an address that
  // nobody has asked for yet throws.
  request.mockImplementation((url) => new Promise((resolve) => waiting.set(String(url), resolve)));
  reported.mockImplementation(() => {});
});

afterEach(() => {
  vi.clearAllMocks();
  globalThis.deviceShell = undefined;
});

const sources = (container: Element) =>
  [...container.querySelectorAll("img")].map((image) => image.getAttribute("src"));
const pictures = (urls: (string | null)[]) => (
  <div>
    {urls.map((url, at) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: the places stay
      <AppCore_CachedImage key={at} src={url} />
    ))}
  </div>
);
const downloads = () => request.mock.calls.map(([url]) => url);

test("twenty pictures of one address take one download, and none the next time", async () => {
  const twenty = Array<string>(20).fill(address);
  const { container, unmount } = await render(pictures(twenty));
  expect(sources(container)).toEqual(twenty.map(() => generic));
  // The download starts only after the database was read, so the first tries to answer may come
  // too early.
  await patiently(() => answer(address, new Response(picture)));
  const shown = () => sources(container).filter((source) => source?.startsWith("blob:"));
  // Each picture makes its own blob address, although all twenty share one download.
  await expect.poll(() => new Set(shown()).size).toBe(20);
  expect(downloads()).toEqual([address]);
  const addresses = shown();
  await unmount();
  // Each address is released exactly once. The order does not matter, so both lists are sorted.
  expect(released.mock.calls.flat().sort()).toEqual(addresses.sort());

  const again = await render(pictures(twenty));
  await expect.poll(() => sources(again.container).every((source) => source?.startsWith("blob:"))).toBe(true);
  expect(downloads()).toEqual([address]);
});

test("the app's own pictures, and none at all, ask neither the device nor the network", async () => {
  const own = "shared/images/missing-unit.svg";
  const { container } = await render(pictures([own, null, ""]));
  await expect.poll(() => sources(container)).toEqual([own, generic, generic]);
  expect(await cachedImages().count()).toBe(0);
  expect(request).not.toHaveBeenCalled();
});

test("a download that ends late never replaces the picture of a newer address", async () => {
  const newer = "https://pictures.test/valve.png";
  const { container, rerender } = await render(pictures([address]));
  await patiently(() => expect(downloads()).toEqual([address]));
  await rerender(pictures([newer]));
  // The newer picture is refused, so the general one stays, and a late picture of the old address
  // would be noticed.
  await patiently(() => answer(newer, new Response("", { status: 404 })));
  answer(address, new Response(picture));
  // Once the old picture is stored, its download has got through, and still it must not show.
  await patiently(async () => expect(await cachedImages().get(address)).toBeTruthy());
  expect(sources(container)).toEqual([generic]);
  // A 404 is an answer of the server and counts as a refusal, not as an error to report.
  expect(reported).not.toHaveBeenCalled();

  await rerender(pictures([address]));
  await expect.poll(() => sources(container)[0]).toMatch(/^blob:/);
  await rerender(pictures([newer]));
  // Checked without waiting: the blob of the old address must be gone as soon as the address
  // changes.
  expect(sources(container)).toEqual([generic]);
});

test("the device's own copy shows until the download ends, and stays when that fails", async () => {
  const imageCache = { localAddress: async () => "file:///copy.png" } as any;
  globalThis.deviceShell = fakeShell("Android", { imageCache }).shell;
  // Takes the place of the hanging fetch from beforeEach: this download fails at once and without
  // a status, so it is reported.
  request.mockRejectedValue(new TypeError("Failed to fetch"));
  const { container } = await render(pictures([address]));
  await expect.poll(() => sources(container)).toEqual(["file:///copy.png"]);
  await patiently(() =>
    expect(reported).toHaveBeenCalledWith(
      expect.objectContaining({ message: "Failed to fetch" }),
      expect.objectContaining({ extra: expect.objectContaining({ url: address }) }),
    ),
  );
  expect(sources(container)).toEqual(["file:///copy.png"]);
});
