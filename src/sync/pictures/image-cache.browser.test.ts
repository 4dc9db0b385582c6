import { beforeEach, expect, test, vi } from "vitest";
import { HttpError } from "../../api/http-error.ts";
import { DS_getData } from "../../base/store/get-data.ts";
import { cachedImages, deviceDBInitialise } from "../../storage/device-db/device-db.ts";
import {
  Imag_cacheImage,
  Imag_cacheImages,
  Imag_isAppImage,
  Imag_processFlowImageUrls,
  Imag_unitImageUrls,
  Imag_workflowImageUrls,
} from "./image-cache.ts";

const reportError = vi.fn();
const getFile = vi.fn(async (fileId: string) => `https://files/${fileId}`);
const request = vi.fn(async (address: string) =>
  address.includes("missing")
    ? new Response(null, { status: 404, statusText: "Not Found" })
    : new Response(`picture of ${address}`),
);
const deps = { commonDeps: () => ({ reportError, httpClient: { getFile } }) as any, request };

beforeEach(async () => {
  deviceDBInitialise();
  await cachedImages().clear();
  vi.clearAllMocks();
});

const requested = () => request.mock.calls.map(([address]) => address);

test("only pictures that are not there are downloaded, and one failure stays one", async () => {
  await Imag_cacheImage("https://host/b", true, deps);
  request.mockClear();
  const missing = "https://host/missing";
  await Imag_cacheImages([missing, "https://host/b", "https://host/c", "https://host/c"], deps);
  expect(requested()).toEqual([missing, "https://host/c"]);
  expect(reportError).toHaveBeenCalledWith(expect.any(HttpError), { extra: { imageUrl: missing } });
  expect(await cachedImages().toCollection().primaryKeys()).toEqual(["https://host/b", "https://host/c"]);
});

test("a web page that a Wi-Fi shows in place of a picture is not kept", async () => {
  request.mockResolvedValueOnce(new Response("<html>", { headers: { "Content-Type": "text/html" } }));
  await expect(Imag_cacheImage("https://host/a", true, deps)).rejects.toThrow("web page");
  expect(await cachedImages().count()).toBe(0);
});

test("a file of the server is resolved, and kept under the address of its record", async () => {
  const address = "https://server/api/files/f1?thumbnail=true";
  const picture = await Imag_cacheImage(address, true, deps);
  expect(getFile).toHaveBeenCalledWith("f1", { thumbnail: true, doNotRedirect: true });
  expect(await picture?.text()).toBe("picture of https://files/f1");
  expect(await (await cachedImages().get(address))?.data.text()).toBe("picture of https://files/f1");
});

test("callers that ask for one picture share its download, and each gets it", async () => {
  const address = "https://host/a";
  const pictures = await Promise.all(Array.from({ length: 20 }, () => Imag_cacheImage(address, true, deps)));
  expect(requested()).toEqual([address]);
  for (const picture of pictures) expect(picture).toBeInstanceOf(Blob);
  expect(await Imag_cacheImage(address, true, deps)).toBeUndefined();
  expect(await Imag_cacheImage("", true, deps)).toBeUndefined();
  expect(requested()).toEqual([address]);
  await Imag_cacheImage(address, false, deps);
  expect(requested()).toEqual([address, address]);
});

test("the pictures of units, process flows and flows are found", () => {
  expect(Imag_unitImageUrls([{ data: { image: "a" } }, { data: {} }, {}])).toEqual(["a"]);

  DS_getData().slugs = { a: "renamed" };
  const question = (type: string) => ({ id: 1, type, options: { sources: [{ url: "a" }, { url: "b" }] } });
  const processFlow = { questions: [question("display-image"), question("display-video")] };
  expect(Imag_processFlowImageUrls([processFlow])).toEqual(["renamed", "b"]);

  const elements = [
    { type: "image-content", url: "a" },
    { type: "image-select", choices: [{ url: "b" }, { url: "a" }, {}] },
    { type: "link", url: "c" },
  ];
  const flow = { type: "section", steps: [{ elements }] } as any;
  expect(Imag_workflowImageUrls([flow, flow])).toEqual(["a", "b"]);

  expect(
    [Imag_unitImageUrls, Imag_processFlowImageUrls, Imag_workflowImageUrls].map((urls) => urls(null)),
  ).toEqual([[], [], []]);
  expect(["shared/images/a.svg", "https://host/shared/images/a.svg"].map(Imag_isAppImage)).toEqual([
    true,
    false,
  ]);
});
