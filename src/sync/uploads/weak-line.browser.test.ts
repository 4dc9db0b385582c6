/*
 * Sends stored files through the real upload passes over a simulated line of fixed speed. The map
 * of requests under way is the shared state: a new request enters it, sendOn takes bytes off and
 * answers those that are through, and breakLine fails whatever is left. Time moves only when a
 * test advances the fake timers, so each test has to move the line and the clock together.
 */
import { afterEach, beforeAll, beforeEach, expect, test, vi } from "vitest";
import { type FakeRequest, fakeRequests } from "../../../test/fake-requests.ts";
import { patiently } from "../../../test/patiently.ts";
import { describeFile, openDevice, store } from "../../../test/uploading-device.ts";
import { hurryOpenRequests } from "../../api/silence.ts";
import { Util_minute } from "../../base/util/time.ts";
import { DeviceDB_clearUploads, fileChunks, uploads } from "../../storage/device-db/device-db.ts";
import { Uplo_processUploads, Uplo_sendNext } from "./pass.ts";
import { uploadQueue } from "./queue.ts";

beforeAll(openDevice);
beforeEach(async () => {
  await DeviceDB_clearUploads();
  vi.useFakeTimers({ toFake: ["setTimeout", "clearTimeout", "setInterval", "clearInterval", "Date"] });
  fakeRequests(beginRequest);
  uploadQueue.subscribeToAll(Uplo_sendNext);
});
// The queue outlives a single test, so the subscription has to be taken back with the same
// function.
afterEach(() => {
  uploadQueue.unsubscribeToAll(Uplo_sendNext);
  vi.unstubAllGlobals();
  vi.useRealTimers();
});

/**
 * A minute carries 15,000,000 bytes. Five videos sent side by side would need 30,000,000 / 250,000
 * = 120 seconds, so each break would cut them all; one alone needs 24.
 */
const bytesPerSecond = 250_000;
/** The bytes that are left of each request on a line that all share. The server at its end takes everything. */
const underWay = new Map<FakeRequest, number>();

function beginRequest(request: FakeRequest, body?: ArrayBuffer | string): void {
  request.responseText = JSON.stringify({ uploadId: "upload", uploadUrl: "https://storage.example/part" });
  request.headers = "ETag: tag";
  // Requests other than parts count as 500 bytes, whatever their length.
  underWay.set(request, body instanceof ArrayBuffer ? body.byteLength : 500);
}

/**
 * The line is split evenly: two requests get 125,000 bytes each in a second. What a finished
 * request leaves of its share is not passed on.
 */
function sendOn(seconds: number): void {
  const share = (bytesPerSecond * seconds) / underWay.size;
  // Goes through a copy, so that a request that begins during an answer gets no share of this
  // round.
  for (const [request, bytesLeft] of [...underWay]) {
    underWay.set(request, bytesLeft - share);
    if (bytesLeft > share) continue;
    underWay.delete(request);
    request.answer();
  }
}

function breakLine(): void {
  const cut = [...underWay.keys()];
  // Emptied before the requests fail, so that one begun in response to a failure stays on the
  // line.
  underWay.clear();
  for (const request of cut) request.fail();
}

async function queueFile(fileId: string, size: number): Promise<void> {
  await store(fileId, { fileUploadData: describeFile(fileId, size) });
  await fileChunks().put({ data: new ArrayBuffer(size) }, `${fileId}-0`);
}

test("five videos and a photo arrive over a slow line that breaks each minute", async () => {
  for (let video = 1; video <= 5; video++) await queueFile(`video ${video}`, 6_000_000);
  await queueFile("photo", 1_000_000);
  const passes = setInterval(Uplo_processUploads, 10_000);
  const missing = () =>
    uploads()
      .filter(({ status }) => status !== "Uploaded")
      .count();
  const start = Date.now();
  for (let second = 1; (await missing()) > 0; second++) {
    // This limit is in simulated time, whereas the 120,000 ms at the end of the test are real.
    expect(Date.now() - start).toBeLessThan(10 * Util_minute);
    sendOn(1);
    if (second % 60 === 0) breakLine();
    await vi.advanceTimersByTimeAsync(1000);
  }
  clearInterval(passes);
}, 120_000);

test("a file that is on its way does not begin anew when somebody signs in", async () => {
  await queueFile("video", 6_000_000);
  // Not awaited, as the pass cannot finish before the line moves.
  void Uplo_processUploads();
  // More than 500 bytes left can only be the body of a part.
  const isPartUnderWay = () => [...underWay.values()].some((bytesLeft) => bytesLeft > 500);
  await patiently(() => {
    // The line moves only until the part has begun, so no byte of the part itself is sent.
    if (!isPartUnderWay()) sendOn(1);
    expect(isPartUnderWay()).toBe(true);
  });
  const [part] = underWay.keys();
  hurryOpenRequests();
  await vi.advanceTimersByTimeAsync(2 * Util_minute);
  // The part has outlasted the hurrying and two minutes of silence.
  expect(part!.isOver).toBe(false);
  // Ends the request that the test has left open.
  breakLine();
});
