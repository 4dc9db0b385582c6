import { afterEach, beforeAll, beforeEach, expect, test, vi } from "vitest";
import { describeFile, openDevice, store } from "../../../test/uploading-device.ts";
import { Util_minute } from "../../base/util/time.ts";
import { DeviceDB_clearUploads, fileChunks, uploads } from "../../storage/device-db/device-db.ts";
import { Uplo_processUploads, Uplo_sendNext } from "./pass.ts";
import { uploadQueue } from "./queue.ts";

beforeAll(openDevice);
beforeEach(async () => {
  await DeviceDB_clearUploads();
  vi.useFakeTimers({ toFake: ["setTimeout", "clearTimeout", "setInterval", "clearInterval", "Date"] });
  vi.stubGlobal("XMLHttpRequest", LineRequest);
  uploadQueue.subscribeToAll(Uplo_sendNext);
});
afterEach(() => {
  uploadQueue.unsubscribeToAll(Uplo_sendNext);
  vi.unstubAllGlobals();
  vi.useRealTimers();
});

const bytesPerSecond = 250_000;
const underWay = new Set<LineRequest>();

/** A request on a line that all share. The server at its end takes everything. */
class LineRequest {
  upload = {};
  status = 200;
  responseText = JSON.stringify({ uploadId: "upload", uploadUrl: "https://storage.example/part" });
  bytesLeft = 0;
  onload = () => {};
  onerror = () => {};
  onloadend = () => {};
  open() {}
  setRequestHeader() {}
  getAllResponseHeaders = () => "ETag: tag";
  send(body?: ArrayBuffer | string) {
    this.bytesLeft = body instanceof ArrayBuffer ? body.byteLength : 500;
    underWay.add(this);
  }
  end(tell: () => void) {
    underWay.delete(this);
    tell();
    this.onloadend();
  }
}

function sendOn(seconds: number): void {
  const share = (bytesPerSecond * seconds) / underWay.size;
  for (const request of [...underWay]) {
    request.bytesLeft -= share;
    if (request.bytesLeft <= 0) request.end(request.onload);
  }
}

function breakLine(): void {
  for (const request of [...underWay]) request.end(request.onerror);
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
    expect(Date.now() - start).toBeLessThan(10 * Util_minute);
    sendOn(1);
    if (second % 60 === 0) breakLine();
    await vi.advanceTimersByTimeAsync(1000);
  }
  clearInterval(passes);
});
