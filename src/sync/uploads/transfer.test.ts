/*
 * Runs the two upload steps against fakes for the server, the file, the storage and the queue.
 * Every fake adds to one shared list, so the order between requests, reads, sent parts and queue
 * reports can be compared as plain text. The full run checks the whole list, the slow disk checks
 * only its progress lines, and the table of failures checks only its end.
 */
import { expect, test } from "vitest";
import { HttpError } from "../../api/http-error.ts";
import type { Answer, ServerRequest, UploadRequest } from "../../api/upload-client.ts";
import { QuietClientLogger } from "../../base/log/logger.ts";
import { Util_sleep } from "../../base/util/async.ts";
import { Uplo_makeFileUploadData } from "./file-description.ts";
import { Uplo_sendFileMeta, Uplo_uploadFile } from "./transfer.ts";

const mebibyte = 1024 * 1024;
const logger = new QuietClientLogger();

/**
 * With nothing set, every request and every part succeeds.
 */
type Failures = {
  /**
   * Compared with the end of the route, so "start" matches multipartUpload/start.
   */
  refusedRoute?: string;
  /**
   * The matching route answers with status 200 and an empty body, which lacks the field that the
   * transfer requires.
   */
  emptyRoute?: string;
  status?: number;
  /**
   * Laid over the good answer field by field: `{ headers: {} }` replaces all the headers, and so
   * takes the tag away.
   */
  part?: (url: string) => Partial<Answer>;
  /**
   * Makes each write of the progress last 50 ms.
   */
  isDiskSlow?: boolean;
};

/** Sends a file of 25 MiB, and lists in order what happened. */
async function send(
  step: typeof Uplo_uploadFile,
  failCount: number,
  { refusedRoute, emptyRoute, status = 500, part, isDiskSlow }: Failures = {},
) {
  // The caller gets this very array, so events that come after the step has resolved still show up
  // in it.
  const events: string[] = [];
  const request = async ({ route, body }: ServerRequest): Promise<Answer> => {
    // This `part` is the number in the request. It hides the outer `part`, which alters the
    // storage's answers.
    const { part, eTags } = body as { part?: number; eTags?: string[] };
    // Noted before any refusal, so a refused request is listed too. Missing values drop out, and
    // the tags are joined by commas: "multipartUpload/generatePartUrl 2", say.
    events.push([route.replace("/api/files/", ""), part, eTags].filter(Boolean).join(" "));
    if (route.endsWith(refusedRoute ?? "nothing")) throw new HttpError("refused", status);
    if (route.endsWith(emptyRoute ?? "nothing")) return { headers: {}, status: 200, body: "" };
    // One body serves both the start, which needs uploadId, and the part address, which needs
    // uploadUrl.
    return { headers: {}, status: 200, body: { uploadId: "upload", uploadUrl: `part ${part}` } };
  };
  const sendPart = async ({ url, body, headers }: UploadRequest, onProgress?: (sent: number) => void) => {
    const size = (body as ArrayBuffer).byteLength;
    events.push(`${url}: ${size / mebibyte} MiB, ${Object.keys(headers).length} headers`);
    // Reports half of the part before it answers: 5 MiB for the first, and 20 + 2.5 = 22.5 MiB for
    // the third.
    onProgress?.(size / 2);
    return { headers: { etag: `"${url}"` }, body: "", status: 200, ...part?.(url) };
  };
  const readChunk = async (index: number) => {
    events.push(`read ${index}`);
    // 10 + 10 + 5 MiB, which must add up to the 25 MiB of the description below.
    return new ArrayBuffer(index < 2 ? 10 * mebibyte : 5 * mebibyte);
  };
  const note =
    (name: string) =>
    async (_fileId: string, value: unknown): Promise<void> => {
      // The second argument is shown only if it is a number, as the count of failures is. Loggers
      // and uploads leave just the name.
      events.push(typeof value === "number" ? `${name} ${value}` : name);
    };
  const queue = {
    startingUploadFileMeta: note("startingUploadFileMeta"),
    sendingFileMetaFailed: note("sendingFileMetaFailed"),
    startingFileUpload: note("startingFileUpload"),
    uploadComplete: note("uploadComplete"),
    uploadFailed: note("uploadFailed"),
    uploadUnanswered: note("uploadUnanswered"),
    fileMetaLost: note("fileMetaLost"),
    updateProgress: async (_fileId: string, bytes: number) => {
      events.push(`${bytes / mebibyte} MiB`);
      // The event is listed before the wait, so it marks the beginning of a write, not its end.
      if (isDiskSlow) await Util_sleep(50);
    },
  };
  const fileUploadData = Uplo_makeFileUploadData("id", "a.pdf", 25 * mebibyte, "application/pdf");
  await step({ request }, readChunk, { fileUploadData, failCount }, queue, logger, { sendPart });
  return events;
}

test("sends the description, then the parts one after the other, each read while the one before is sent", async () => {
  // "25 MiB" comes after the request to complete: the write of 22.5 MiB is not over when the total
  // is reported, so the total waits its turn while the transfer goes on.
  expect(await send(Uplo_sendFileMeta, 7)).toEqual([
    "startingUploadFileMeta",
    "meta",
    "startingFileUpload",
    "multipartUpload/start",
    "read 0",
    "multipartUpload/generatePartUrl 1",
    "part 1: 10 MiB, 0 headers",
    "5 MiB",
    "read 1",
    "10 MiB",
    "multipartUpload/generatePartUrl 2",
    "part 2: 10 MiB, 0 headers",
    "15 MiB",
    "read 2",
    "20 MiB",
    "multipartUpload/generatePartUrl 3",
    "part 3: 5 MiB, 0 headers",
    "22.5 MiB",
    'multipartUpload/complete "part 1","part 2","part 3"',
    "25 MiB",
    "uploadComplete",
  ]);
});

test("writes only the newest progress once the disk is ready for it", async () => {
  // While "5 MiB" is being written, 10, 15, 20 and 22.5 each replace the value that waits, until
  // only 25 is left.
  const events = await send(Uplo_uploadFile, 0, { isDiskSlow: true });
  // The pattern spans the whole event, which leaves out lines such as "part 1: 10 MiB, 0 headers".
  const written = () => events.filter((event) => /^[\d.]+ MiB$/.test(event));
  // Polled, because the transfer does not wait for its progress reports and resolves before the
  // last one is written.
  await expect.poll(written).toEqual(["5 MiB", "25 MiB"]);
});

// Each row holds a name, the step, what goes wrong and the last events expected. All start from 7
// failures: 8 means that the count went on, 1 that it began anew, and uploadUnanswered shows no
// count.
test.each<[string, typeof Uplo_uploadFile, Failures, string[]]>([
  [
    "a refused description is followed by no transfer",
    Uplo_sendFileMeta,
    { refusedRoute: "meta" },
    ["startingUploadFileMeta", "meta", "sendingFileMetaFailed 8"],
  ],
  [
    "a transfer after an accepted description counts its failures anew",
    Uplo_sendFileMeta,
    { refusedRoute: "start" },
    ["multipartUpload/start", "uploadFailed 1"],
  ],
  [
    "a server that is down has refused no description",
    Uplo_sendFileMeta,
    { refusedRoute: "meta", status: 503 },
    ["startingUploadFileMeta", "meta", "uploadUnanswered"],
  ],
  [
    "a server that is down has refused no file",
    Uplo_uploadFile,
    { refusedRoute: "complete", status: 503 },
    ["25 MiB", "uploadUnanswered"],
  ],
  [
    "an empty page is no address for a part",
    Uplo_uploadFile,
    { emptyRoute: "generatePartUrl" },
    ["multipartUpload/generatePartUrl 1", "uploadUnanswered"],
  ],
  [
    "a file that the server has forgotten is described again",
    Uplo_uploadFile,
    { refusedRoute: "start", status: 404 },
    ["multipartUpload/start", "fileMetaLost 8"],
  ],
  [
    "a part without a tag has failed",
    Uplo_uploadFile,
    { part: () => ({ headers: {} }) },
    ["part 1: 10 MiB, 0 headers", "5 MiB", "read 1", "uploadFailed 8"],
  ],
])("%s", async (_name, step, failures, lastEvents) => {
  const events = await send(step, 7, failures);
  // Only as many events as the row lists are compared, counted from the end.
  expect(events.slice(-lastEvents.length)).toEqual(lastEvents);
});
