/*
 * Runs the picture cache against the browser's own IndexedDB, with requests, file addresses and
 * the state of the line under the tests' control. A test hands over addresses, lets a later sync
 * follow where it needs one, and compares what was requested with what is stored. Failure counts,
 * servers that are away and downloads under way live in the tested module and outlast a test. An
 * address or server that is used again therefore brings its past along, so names and the order of
 * tests matter.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { setSignIn } from "../../../test/signed-in-device.ts";
import { HttpError } from "../../api/http-error.ts";
import { DS_getData } from "../../base/store/get-data.ts";
import { cachedImages, deviceDBInitialise } from "../../storage/device-db/device-db.ts";
import { DB_lookup } from "../../storage/main-db/lookup.ts";
import { DB_open } from "../../storage/main-db/main-db.ts";
import {
  Imag_cacheImage,
  Imag_cacheImages,
  Imag_isAppImage,
  Imag_processFlowImageUrls,
  Imag_unitImageUrls,
  Imag_workflowImageUrls,
  missingImagesTask,
} from "./image-cache.ts";
import { missingImages } from "./missing-images.ts";

const reportError = vi.fn();
const getFile = vi.fn(async (fileId: string) => `https://files/${fileId}`);
let isLineUp: boolean;
/**
 * Throws as fetch does without a line. With the line up, "dead" still throws, which counts against
 * picture and server, while "missing" gets a 404, which settles the picture.
 */
const request = vi.fn(async (address: string) => {
  if (!isLineUp || address.includes("dead")) throw new TypeError("Failed to fetch");
  return address.includes("missing")
    ? new Response(null, { status: 404, statusText: "Not Found" })
    : new Response(`picture of ${address}`);
});
const deps = {
  commonDeps: () => ({ reportError, httpClient: { getFile } }) as any,
  request,
  online: async () => isLineUp,
};
/** What a regular sync does. */
const tryAgain = missingImagesTask(deps);

beforeEach(async () => {
  DB_open();
  deviceDBInitialise();
  await Promise.all([cachedImages().clear(), DB_lookup("missingImages").set([])]);
  isLineUp = true;
  vi.clearAllMocks();
});
afterEach(() => {
  vi.restoreAllMocks();
  vi.useRealTimers();
});

/**
 * The addresses as they are requested: a file of the server appears under the one that getFile
 * gave for it.
 */
const requested = () => request.mock.calls.map(([address]) => address);
/**
 * Primary keys come in key order, not in the order of the downloads, so expected lists have to be
 * sorted.
 */
const stored = () => cachedImages().toCollection().primaryKeys();

test("only pictures that are not there are downloaded, and one failure stays one", async () => {
  await Imag_cacheImage("https://host/b", true, deps);
  request.mockClear();
  const missing = "https://host/missing";
  await Imag_cacheImages([missing, "https://host/b", "https://host/c", "https://host/c"], deps);
  expect(requested()).toEqual([missing, "https://host/c"]);
  expect(reportError).toHaveBeenCalledWith(expect.any(HttpError), { extra: { imageUrl: missing } });
  expect(await stored()).toEqual(["https://host/b", "https://host/c"]);
});

test("what a broken line keeps back comes with a later sync, but for what the server refuses", async () => {
  isLineUp = false;
  await Imag_cacheImages(["https://host/a", "https://host/missing", "https://host/b"], deps);
  // All three were noted as missing before the first request. That one fails, online() says no,
  // and the run ends without counting a failure.
  expect(requested()).toEqual(["https://host/a"]);
  isLineUp = true;
  await tryAgain();
  expect(await stored()).toEqual(["https://host/a", "https://host/b"]);
  request.mockClear();
  await tryAgain();
  expect(requested()).toEqual([]);
});

test("a picture that fails time after time is given up until the next start, and holds up no other", async () => {
  await Imag_cacheImages(["https://host/dead", "https://host/a"], deps);
  expect(await stored()).toEqual(["https://host/a"]);
  // The first run counts one failure and four syncs bring it to five. The last two syncs leave the
  // picture out, though it stays on the list.
  for (let sync = 0; sync < 6; sync++) await tryAgain();
  expect(requested().filter((address) => address === "https://host/dead")).toHaveLength(5);
  expect(await missingImages.get()).toEqual(["https://host/dead"]);
});

test("a picture at which the server has failed comes with a later sync", async () => {
  const picture = "https://host/failed-once";
  // Unlike the 404, a 500 does not settle the picture: it stays on the list with one failure.
  request.mockResolvedValueOnce(new Response(null, { status: 500 }));
  await Imag_cacheImages([picture], deps);
  expect(await stored()).toEqual([]);
  await tryAgain();
  expect(await stored()).toEqual([picture]);
});

test("after five failures in a row only the pictures of that server wait for the next sync", async () => {
  const six = (address: string) => Array.from("123456", (name) => address + name);
  const broken = six("https://broken/dead");
  const files = six("https://server/api/files/dead");
  // The logo shares its host with the failing files but counts as another server, because serverOf
  // keeps "/api/files/" as part of the name. It must come although that storage is away.
  const fine = [...six("https://host/fine"), "https://server/logo"];
  await Imag_cacheImages(
    [...broken.flatMap((address, at) => [address, files[at]!, fine[at]!]), fine[6]!],
    deps,
  );
  expect(await stored()).toEqual(fine);
  // Which one is left over depends on Math.random: from the third failure in a row on, the waiting
  // list is turned by a random amount.
  const untried = broken.filter((address) => !requested().includes(address));
  expect(untried).toHaveLength(1);
  expect(requested().filter((address) => address.startsWith("https://files"))).toHaveLength(5);
  request.mockClear();
  await Imag_cacheImages(broken, deps); // a sign-in may wait for many runs
  expect(requested()).toEqual([]);
  await tryAgain();
  // A sync starts with no server away. Each of the two failing servers has one untried picture
  // with no failures, and these two sort ahead of the ten that have failed once.
  expect(requested().slice(0, 2)).toContain(untried[0]);
});

const some = (count: number, name: string) =>
  Array.from({ length: count }, (_, at) => `https://host/${name}${at}`);

test.each([
  ["before", [...some(30, "dead"), ...some(20, "fine")]],
  ["around", [...some(30, "dead"), ...some(20, "fine"), ...some(30, "dead too ")]],
  ["between", some(20, "fine").flatMap((fine, at) => [`https://host/dead${at}`, fine])],
])("lost pictures %s others keep none of them away, nor those of the next run", async (_, pictures) => {
  // Turns the waiting list by half at each random jump. In the first row dead0 and dead1 fail, the
  // list is reversed, and fine19 to fine0 come next; only then do five failures in a row put the
  // server away.
  vi.spyOn(Math, "random").mockReturnValue(0.5);
  await Imag_cacheImages(pictures, deps);
  expect(await stored()).toHaveLength(20);
  expect(new Set(requested()).size).toBe(requested().length);
  // The run before ended with the server away. As it had also answered and left no request
  // hanging, it was forgiven, and this picture is tried.
  await Imag_cacheImages(["https://host/next"], deps);
  expect(await stored()).toContain("https://host/next");
});

test("one request without an answer does not make lost pictures keep those of the next run away", async () => {
  // Counts 2.5 at once and marks the server as silent. The list is reversed, so b comes next, and
  // its answer clears both the count and the mark. The lost pictures then put the server away, but
  // the run's end forgives it.
  request.mockRejectedValueOnce(new DOMException("No answer", "AbortError"));
  const lost = Array.from("12345", (name) => `https://weak/dead${name}`);
  await Imag_cacheImages(["https://weak/a", ...lost, "https://weak/b"], deps);
  await Imag_cacheImages(["https://weak/next"], deps);
  expect(await stored()).toEqual(["https://weak/b", "https://weak/next"]);
});

test("a silent server holds up a run for less than a minute, and a slow one has all its time", async () => {
  // Only these two are faked, so that the database and promises go on in real time while the time
  // limits of a request follow pass().
  vi.useFakeTimers({ toFake: ["setTimeout", "clearTimeout"] });
  let seconds = 0;
  const pass = (time: number) => {
    seconds += time;
    vi.advanceTimersByTime(1000 * time);
  };
  vi.spyOn(globalThis, "fetch").mockImplementation(async (address, { signal } = {}) => {
    // Moves the clock on second by second until the request is given up, so the loop ends only if
    // a time limit aborts the signal.
    while (String(address).includes("silent") && !signal!.aborted) pass(1);
    signal!.throwIfAborted();
    // The slow picture takes 140 seconds: 10 for the answer, 120 for twelve pieces and 10 for the
    // end. No single wait is longer than 10.
    let pieces = 12;
    const pull = (body: ReadableStreamDefaultController) => {
      pass(10);
      if (signal!.aborted) body.error(signal!.reason);
      else if (pieces-- > 0) body.enqueue(new Uint8Array(1));
      else body.close();
    };
    pass(10);
    // With a mark of 0 a piece is pulled only when somebody reads, so the clock moves while the
    // reader waits and not ahead of it.
    return new Response(new ReadableStream({ pull }, { highWaterMark: 0 }));
  });
  const silent = Array.from({ length: 200 }, (_, name) => `https://silent/${name}`);
  // An undefined request brings in the default one, which ends at the mocked fetch. Two silent
  // pictures count 2.5 each, which makes five, and the other 198 are not tried.
  await Imag_cacheImages(silent, { ...deps, request: undefined });
  expect(seconds).toBeLessThan(60);
  await Imag_cacheImages(["https://host/slow"], { ...deps, request: undefined });
  expect(await stored()).toEqual(["https://host/slow"]);
  seconds = 0;
  // In the first run the slow picture comes, then two silent ones put the server away. Its silence
  // keeps it from being forgiven, so the second and third run ask it for nothing.
  for (const run of "123") {
    const pictures = ["slow", "silent1", "silent2", "silent3"].map((name) => `https://half/${name}-${run}`);
    await Imag_cacheImages(pictures, { ...deps, request: undefined });
  }
  expect(seconds).toBeLessThan(200); // one slow picture, and two that never came
});

test("a run does not wait for a picture that a page is waiting for", async () => {
  const [shown, next] = ["https://host/shown", "https://host/next"] as const;
  request.mockReturnValueOnce(new Promise(() => {}));
  // Not awaited, since it never ends. Its entry among the running downloads stays for good, so no
  // later test can load this address.
  Imag_cacheImage(shown, true, deps);
  await expect.poll(requested).toEqual([shown]);
  await Imag_cacheImages([shown, next], deps);
  expect(await stored()).toEqual([next]);
});

test("a picture that a page is waiting for does not lead back to lost ones", async () => {
  vi.spyOn(Math, "random").mockReturnValue(0);
  const shown = "https://host/seen";
  request.mockReturnValueOnce(new Promise(() => {}));
  Imag_cacheImage(shown, true, deps);
  await expect.poll(requested).toEqual([shown]);
  // Two failures reverse the list, and the picture under way is skipped with the count still at 2.
  // Were that taken for another failure, the list would turn back, and three more lost ones would
  // put the server away before "next" had its turn.
  await Imag_cacheImages([...some(5, "dead again "), "https://host/next", shown], deps);
  expect(await stored()).toEqual(["https://host/next"]);
});

test("a full device tries no second picture, and none again until the next start", async () => {
  // Taken before the spy replaces it: the other stores, among them the list of missing pictures,
  // must still be written.
  const { put } = IDBObjectStore.prototype;
  vi.spyOn(IDBObjectStore.prototype, "put").mockImplementation(function (this: any, ...row) {
    if (this.name === "cachedImages") throw new DOMException("no room", "QuotaExceededError");
    return put.apply(this, row);
  });
  const pictures = ["https://host/large", "https://host/larger"];
  await Imag_cacheImages(pictures, deps);
  await tryAgain();
  // The error gives both pictures the full five failures, so neither the rest of the run nor the
  // sync asks again. The counts are only in memory, while the list keeps both for the next start.
  expect(requested()).toEqual(["https://host/large"]);
  expect(await missingImages.get()).toEqual(pictures);
});

test("two tabs that have the same pictures to bring fetch each once", async () => {
  const pictures = Array.from({ length: 20 }, (_, index) => `https://host/${index}`);
  // The query makes the browser load the module a second time, with its own map of running
  // downloads. Only the lock for each picture can then keep the two from fetching it twice.
  const otherTab: typeof import("./image-cache.ts") = await import(
    /* @vite-ignore */ `./image-cache.ts?${"other-tab"}`
  );
  await missingImages.add(pictures);
  await Promise.all([Imag_cacheImages(pictures, deps), otherTab.missingImagesTask(deps)()]);
  expect(requested()).toEqual(pictures);
});

test("nothing more is fetched for somebody who has left", async () => {
  setSignIn({ status: "complete" }, { accessToken: "Ann's" });
  // The person changes in the middle of the first download. That one is finished, but the check
  // ahead of the next picture ends the run.
  request.mockImplementationOnce(async () => {
    setSignIn({ status: "complete" }, { accessToken: "Ben's" });
    return new Response("picture");
  });
  await Imag_cacheImages(["https://host/a", "https://host/b"], deps);
  expect(requested()).toEqual(["https://host/a"]);
});

test("who signs in next need not do without the pictures of a server that was away before", async () => {
  setSignIn({ status: "complete" }, { accessToken: "Ann's" });
  // Five failures and no answer leave this server away for the rest of Ann's session. Ben's run
  // finds that session over and starts with a fresh record.
  await Imag_cacheImages(
    Array.from("12345", (name) => `https://back/dead${name}`),
    deps,
  );
  setSignIn({ status: "syncing" }, { accessToken: "Ben's" });
  await Imag_cacheImages(["https://back/a"], deps);
  expect(await stored()).toEqual(["https://back/a"]);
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
  // The key is the record's address with its query, not the one that was fetched, so a page finds
  // the picture by what its record says.
  expect(await (await cachedImages().get(address))?.data.text()).toBe("picture of https://files/f1");
});

test("callers that ask for one picture share its download, and each gets it", async () => {
  const address = "https://host/a";
  const pictures = await Promise.all(Array.from({ length: 20 }, () => Imag_cacheImage(address, true, deps)));
  expect(requested()).toEqual([address]);
  for (const picture of pictures) expect(picture).toBeInstanceOf(Blob);
  // Undefined means that there was nothing to do: the picture is there already, or the address is
  // empty. Passing false, as below, downloads it again all the same.
  expect(await Imag_cacheImage(address, true, deps)).toBeUndefined();
  expect(await Imag_cacheImage("", true, deps)).toBeUndefined();
  expect(requested()).toEqual([address]);
  await Imag_cacheImage(address, false, deps);
  expect(requested()).toEqual([address, address]);
});

test("the pictures of units, process flows and flows are found", () => {
  expect(Imag_unitImageUrls([{ data: { image: "a" } }, { data: {} }, {}])).toEqual(["a"]);

  // Only "a" has a slug, so it is replaced while "b" stays as it is. The sources of the video
  // question are the same but must not be listed.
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
  // The flow is given twice and holds "a" twice: each address comes once, without the link and the
  // choice that has no url.
  expect(Imag_workflowImageUrls([flow, flow])).toEqual(["a", "b"]);

  expect(
    [Imag_unitImageUrls, Imag_processFlowImageUrls, Imag_workflowImageUrls].map((urls) => urls(null)),
  ).toEqual([[], [], []]);
  expect(["shared/images/a.svg", "https://host/shared/images/a.svg"].map(Imag_isAppImage)).toEqual([
    true,
    false,
  ]);
});
