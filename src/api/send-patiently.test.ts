/*
 * Drives a hand-made request through fake time to show that each movement, up or down, starts the
 * five minutes anew.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { Util_minute } from "../base/util/time.ts";
import { sendPatiently } from "./send-patiently.ts";

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

/** A request that is on its way until it is aborted. */
function openRequest() {
  // Aborting must call `onabort`, as a browser does: that is what rejects the promise.
  const request = { upload: {}, send() {}, abort: () => request.onabort() } as any;
  return request;
}

test("a request lasts as long as something moves, and five minutes more", async () => {
  const request = openRequest();
  const ended = vi.fn();
  const onProgress = vi.fn();
  sendPatiently(request, "body", onProgress).catch(ended);
  await vi.advanceTimersByTimeAsync(4 * Util_minute);
  request.upload.onprogress({ lengthComputable: true, loaded: 3 });
  await vi.advanceTimersByTimeAsync(4 * Util_minute);
  request.onprogress();
  await vi.advanceTimersByTimeAsync(4 * Util_minute);
  expect(ended).not.toHaveBeenCalled();
  expect(onProgress.mock.calls).toEqual([[3]]);

  // The last movement came at minute 8, so minute 12 is still in time and minute 13 ends it.
  await vi.advanceTimersByTimeAsync(Util_minute);
  expect(ended).toHaveBeenCalledWith(expect.objectContaining({ name: "HttpError", status: undefined }));
});
